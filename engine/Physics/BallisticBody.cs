namespace Kelvo.Engine;

/// <summary>Flies by its velocity and the ballistic gravity; it tells whom it meets and bounces off nobody.</summary>
[OnePerObject]
public sealed class BallisticBody : Component
{
    private static readonly List<BallisticBody> All = [];
    private readonly HashSet<Collider> touched = [];

    static BallisticBody() => Statics.OnReset(All.Clear);

    public Vector3 Velocity { get; set; }
    public bool IsKinematic { get; set; }
    public bool UseGravity { get; set; } = true;

    /// <summary>Axes along which it never moves: 1 on an axis freezes it.</summary>
    public Vector3 FrozenPosition { get; set; }
    public Vector3 FrozenRotation { get; set; }
    public float Mass { get; set; } = 1;

    /// <summary>Units a second, whatever the mass.</summary>
    public void ChangeVelocity(Vector3 change) => Velocity += change;

    protected override void OnEnable() => All.Add(this);

    protected override void OnDisable()
    {
        All.Remove(this);
        touched.Clear();
    }

    internal static void StepAll(float seconds)
    {
        for (var i = 0; i < All.Count; i++)
        {
            All[i].Step(seconds);
            if (i < All.Count) All[i].TellContacts();
        }
    }

    private void Step(float seconds)
    {
        if (IsKinematic) return;
        if (UseGravity) Velocity += Physics.BallisticGravity * seconds;
        for (var axis = 0; axis < 3; axis++)
            if (FrozenPosition[axis] != 0) Velocity = With(Velocity, axis, 0);
        Transform.Position += Velocity * seconds;
    }

    private void TellContacts()
    {
        var own = SceneObject.GetComponentsInChildren<Collider>();
        if (own.Length == 0) return;
        foreach (var other in Physics.Colliders.ToArray())
        {
            if (other.Transform.IsChildOf(Transform) || !other || other.Doomed) continue;
            var mine = Array.Find(own, c => c.Bounds.Intersects(other.Bounds));
            if (mine == null) touched.Remove(other);
            else if (touched.Add(other))
            {
                var message = mine.IsTrigger || other.IsTrigger ? "OnTriggerEnter" : "OnCollisionEnter";
                SceneObject.SendMessage(message, other);
                other.SceneObject.SendMessage(message, mine);
            }
        }
    }

    private static Vector3 With(Vector3 v, int axis, float value)
    {
        v[axis] = value;
        return v;
    }
}
