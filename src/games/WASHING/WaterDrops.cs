using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Sits beside the particles of a tap and counts the drops that hit something other than the object "Plane".</summary>
public abstract class WaterDrops : Script
{
    public int Counter, prevCounter;

    /// <summary>The object that a drop has hit since the last frame.</summary>
    public SceneObject? coll;

    /// <summary>The dirt that was faded last.</summary>
    public SceneObject? gryaz;

    /// <summary>Has no effect.</summary>
    public AudioClip? moet;

    /// <summary>The sound of the tap.</summary>
    public AudioSource? VentilSource;

    /// <summary>The object whose name is the number of drops. A graph names it "-1" to begin the count again.</summary>
    public SceneObject? counter;

    public static bool IsDirt(Transform part) => part.Name.Contains("_GRYAZ", StringComparison.Ordinal);

    protected abstract void CountHit();

    protected void OnParticleHit(SceneObject hit)
    {
        if (hit.Name == "Plane") return;
        coll = hit;
        CountHit();
    }
}

/// <summary>Fades a food's dirt away over 130 drops, and switches between the sounds of the tap and of washing.</summary>
public sealed class JD1_AddKaplya : WaterDrops
{
    private const float DropsToClean = 130;

    public SceneObject? ventil, MoetGO;

    /// <summary>
    /// Usually the same object as <see cref="WaterDrops.counter"/>. It is found by its tag, because a scene can leave that field empty.
    /// </summary>
    private SceneObject? taggedCounter;

    protected override void OnStart() => VentilSource = ventil ? ventil.GetComponent<AudioSource>() : null;

    protected override void CountHit()
    {
        if (!taggedCounter) taggedCounter = Search.ByTag("counter");
        if (BeginsAgain(taggedCounter)) Counter = 0;
        Counter++;
        SwitchSounds(washing: true);
        taggedCounter?.Name = $"{Counter}";
    }

    protected override void OnUpdate()
    {
        if (Counter == prevCounter) SwitchSounds(washing: false);
        prevCounter = Counter;
        if (!coll) return;
        // Old scenes expect that a graph can also begin the count again here, before the dirt is faded.
        if (BeginsAgain(counter)) Counter = 0;
        gryaz = coll.Descend(0, 0, 0)?.SceneObject;
        if (gryaz?.GetComponent<Renderer>() is { } dirt) Fading.SetColorAlpha(dirt, 1 - Counter / DropsToClean);
        coll = null;
    }

    private static bool BeginsAgain(SceneObject? numbered) => numbered && numbered.Name == "-1";

    private void SwitchSounds(bool washing)
    {
        if (VentilSource) VentilSource.Enabled = !washing;
        if (MoetGO) MoetGO.GetComponent<AudioSource>()?.Enabled = washing;
    }
}

/// <summary>
/// Washes the pieces of dirt off a food one by one, beginning with the last child. The machine of <see cref="water"/> is told when washing
/// stops and when it goes on.
/// </summary>
public sealed class JD2_AddKaplya : WaterDrops
{
    /// <summary>The alpha that dirt loses in each frame, and the alpha at which the dirt counts as washed off.</summary>
    private const float FadePerFrame = 0.01f, WashedOffAlpha = 0.2f;

    /// <summary>Set while drops hit the food.</summary>
    public bool isEventSend1;

    /// <summary>Set once the drops have stopped hitting the food.</summary>
    public bool isEventSend2;
    public SceneObject? water;

    protected override void CountHit()
    {
        if (isEventSend2) StateMachine.Send(water, "JW/WSH/playWaterMoet");
        isEventSend1 = true;
        isEventSend2 = false;
        Counter++;
    }

    protected override void OnUpdate()
    {
        if (isEventSend1 && Counter == prevCounter)
        {
            StateMachine.Send(water, "JW/WSH/playOnlyWater");
            isEventSend1 = false;
            isEventSend2 = true;
            return;
        }
        prevCounter = Counter;
        // On a clean food the last child is its face, which must not be washed off.
        if (coll.Descend(0, 0, -1) is { } dirt && IsDirt(dirt)) Wash(dirt);
        coll = null;
    }

    private void Wash(Transform dirt)
    {
        gryaz = dirt.SceneObject;
        if (dirt.GetComponent<Renderer>()?.Material is not { } material) return;
        material.Color = material.Color.WithAlpha(material.Color.a - FadePerFrame);
        if (material.Color.a > WashedOffAlpha) return;
        dirt.Discard();
        // Graphs expect both events for each piece of dirt, and not only for the last piece.
        StateMachine.Send(coll.Descend(0)?.SceneObject, "JW/WSH/POMIVKAFINISH");
        StateMachine.Broadcast("JW/WSH/CLEAN");
    }
}
