using Kelvo.Engine;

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

    /// <summary>
    /// The dirt sticks to the food's head, which is the first grandchild of the food. The head's other children are parts of its face,
    /// which must not be washed off.
    /// </summary>
    public static IEnumerable<Transform> DirtOn(SceneObject? food) => food.Descend(0, 0)?.Children.Where(IsDirt) ?? [];

    private static bool IsDirt(Transform part) => part.Name.Contains("_GRYAZ", StringComparison.Ordinal);

    protected abstract void CountHit();

    protected void OnParticleHit(SceneObject hit)
    {
        if (hit.Name == "Plane") return;
        coll = hit;
        CountHit();
    }
}

/// <summary>
/// Washes the pieces of dirt off a food one by one, beginning with the last. The machine of <see cref="water"/> is told when washing
/// stops and when it goes on.
/// </summary>
[AlsoNamed("WashingDrops")]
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
        if (DirtOn(coll).LastOrDefault() is { } dirt) Wash(dirt);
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
