using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Fades a food's dirt away over 130 drops, and switches between the sounds of the tap and of washing.</summary>
public sealed class JD1_AddKaplya : WaterDrops
{
    private const float DropsToClean = 130;

    /// <summary>
    /// The sound of washing ends when no drop has hit for this many seconds. A thin stream does not hit in every frame, and must not make
    /// the sound begin again with each drop.
    /// </summary>
    private const float LongestPause = 0.25f;

    public SceneObject? ventil, MoetGO;

    /// <summary>
    /// Usually the same object as <see cref="WaterDrops.counter"/>. It is found by its tag, because a scene can leave that field empty.
    /// </summary>
    private SceneObject? taggedCounter;

    /// <summary>The seconds since the last drop hit.</summary>
    private float pause = LongestPause;

    protected override void OnStart() => VentilSource = ventil ? ventil.GetComponent<AudioSource>() : null;

    protected override void CountHit()
    {
        if (!taggedCounter) taggedCounter = Search.ByTag("counter");
        if (BeginsAgain(taggedCounter)) Counter = 0;
        Counter++;
        pause = 0;
        SwitchSounds(washing: true);
        taggedCounter?.Name = $"{Counter}";
    }

    protected override void OnUpdate()
    {
        pause += Time.Delta;
        if (pause > LongestPause) SwitchSounds(washing: false);
        prevCounter = Counter;
        if (!coll) return;
        // A graph can also begin the count again here, before the dirt is faded.
        if (BeginsAgain(counter)) Counter = 0;
        if (DirtOn(coll).FirstOrDefault() is { } dirt) Wash(dirt);
        coll = null;
    }

    /// <summary>Nothing is washed by a tap that is turned off.</summary>
    protected override void OnDisable()
    {
        if (MoetGO) MoetGO.GetComponent<AudioSource>()?.Enabled = false;
    }

    private void Wash(Transform dirt)
    {
        gryaz = dirt.SceneObject;
        if (dirt.GetComponent<Renderer>() is { } look) Fading.SetColorAlpha(look, 1 - Counter / DropsToClean);
    }

    private static bool BeginsAgain(SceneObject? numbered) => numbered && numbered.Name == "-1";

    private void SwitchSounds(bool washing)
    {
        if (VentilSource) VentilSource.Enabled = !washing;
        if (MoetGO) MoetGO.GetComponent<AudioSource>()?.Enabled = washing;
    }
}
