using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Leaves a trail of particles behind a moving object, each turned like the object when it was there.</summary>
public sealed class StrimingRotation : Script
{
    // Only one particle leaves in each physics step, so the queue of a fast object would grow without end.
    private const int MostWaiting = 1000;

    /// <summary>The moving object, and the one that carries the particles.</summary>
    public Transform? planeTr, rainbowTr;

    /// <summary>The world units between two particles.</summary>
    public float stepEmit;

    private readonly Queue<(Vector3 place, float angle)> waiting = new();
    private (Vector3 place, float angle) last;
    private Particles? rainbow;
    private Vector3 offset;

    protected override void OnEnable()
    {
        if (!planeTr || !rainbowTr) return;
        offset = Transform.Position - planeTr.Position;
        rainbow = rainbowTr.GetComponent<Particles>();
        last = Sample(planeTr);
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
        var now = Sample(planeTr);
        var count = stepEmit > 0 ? (int)(Vector3.Distance(last.place, now.place) / stepEmit) : 0;
        for (var i = 0; i < count && waiting.Count < MostWaiting; i++)
        {
            var share = (float)i / count;
            waiting.Enqueue((Vector3.Lerp(last.place, now.place, share), Mathf.LerpAngle(last.angle, now.angle, share)));
        }
        last = now;
    }

    protected override void OnDisable()
    {
        if (rainbowTr) rainbowTr.SceneObject.SetActive(false);
    }

    private (Vector3 place, float angle) Sample(Transform plane) => (plane.Position + offset, -plane.EulerAngles.z);
}
