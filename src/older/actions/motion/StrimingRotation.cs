using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Leaves a trail of particles behind a moving object. Each particle is turned as the object was turned at that place.</summary>
public sealed class StrimingRotation : Script
{
    // A physics step emits one particle at most, and the others wait in a queue. Without a limit, the queue of a fast object would grow
    // without end.
    private const int MostWaiting = 1000;

    /// <summary>The moving object.</summary>
    public Transform? planeTr;

    /// <summary>The object that emits the particles.</summary>
    public Transform? rainbowTr;

    /// <summary>The world units between two particles.</summary>
    public float stepEmit;

    /// <summary>
    /// The particles that are still to be emitted. They stay in the queue while the script is disabled, and are emitted first when it is
    /// enabled again.
    /// </summary>
    private readonly Queue<(Vector3 place, float angle)> waiting = new();
    private (Vector3 place, float angle) previous;
    private Particles? rainbow;

    /// <summary>
    /// The trail keeps this offset from the moving object. It is the offset that this script's own object has when the script is enabled.
    /// </summary>
    private Vector3 offset;

    protected override void OnEnable()
    {
        if (!planeTr || !rainbowTr) return;
        offset = Transform.Position - planeTr.Position;
        rainbow = rainbowTr.GetComponent<Particles>();
        previous = Sample(planeTr);
        rainbowTr.SceneObject.SetActive(true);
    }

    protected override void OnFixedUpdate()
    {
        if (!planeTr || !rainbow) return;
        if (waiting.TryDequeue(out var next))
        {
            rainbow.Transform.Position = next.place;
            rainbow.Emit(new EmitValues { rotation = next.angle });
        }

        // Each physics step counts anew, so an object that moves by less than stepEmit in a step leaves no particles.
        var now = Sample(planeTr);
        var count = stepEmit > 0 ? (int)(Vector3.Distance(previous.place, now.place) / stepEmit) : 0;
        for (var i = 0; i < count && waiting.Count < MostWaiting; i++)
        {
            var share = (float)i / count;
            waiting.Enqueue((Vector3.Lerp(previous.place, now.place, share), Mathf.LerpAngle(previous.angle, now.angle, share)));
        }
        previous = now;
    }

    protected override void OnDisable()
    {
        if (rainbowTr) rainbowTr.SceneObject.SetActive(false);
    }

    private (Vector3 place, float angle) Sample(Transform plane) => (plane.Position + offset, plane.EulerAngles.z);
}
