namespace Kelvo.Engine;

/// <summary>Moves an object by its velocity and the ballistic gravity. The body reports contacts but never bounces.</summary>
[OnePerObject]
public sealed class BallisticBody : Component
{
    private static readonly List<BallisticBody> All = [], InStep = [];

    /// <summary>These two lists are refilled for each body. All bodies share them, so that a step allocates nothing.</summary>
    private static readonly List<Collider> Own = [], Others = [];

    private readonly HashSet<Collider> touched = [];

    static BallisticBody() => Statics.OnReset(All.Clear);

    public Vector3 Velocity { get; set; }
    public bool IsKinematic { get; set; }
    public bool UseGravity { get; set; } = true;

    /// <summary>The body never moves along an axis whose value here is not 0.</summary>
    public Vector3 FrozenPosition { get; set; }

    // These two values are stored and have no effect: the body never turns, and nothing pushes it.
    public Vector3 FrozenRotation { get; set; }
    public float Mass { get; set; } = 1;

    /// <summary>The change is in units a second. The mass makes no difference.</summary>
    public void ChangeVelocity(Vector3 change) => Velocity += change;

    protected override void OnEnable() => All.Add(this);

    protected override void OnDisable()
    {
        All.Remove(this);
        touched.Clear();
    }

    internal static void StepAll(float seconds)
    {
        // Listeners to a contact may add and remove bodies, so the loop goes over a copy of the list.
        InStep.Clear();
        InStep.AddRange(All);
        foreach (var body in InStep)
        {
            if (!body.Running) continue;
            body.Step(seconds);
            body.TellContacts();
        }
    }

    private void Step(float seconds)
    {
        if (IsKinematic) return;
        var next = UseGravity ? Velocity + Physics.BallisticGravity * seconds : Velocity;
        for (var axis = 0; axis < 3; axis++)
            if (FrozenPosition[axis] != 0) next[axis] = 0;
        Velocity = next;
        Transform.Position += next * seconds;
    }

    private void TellContacts()
    {
        // A collider that is switched off ends its contact. After it is switched on again, a new contact is told.
        touched.RemoveWhere(static c => !c.Running);
        Own.Clear();
        SceneObject.CollectComponents(Own, includeInactive: false);
        if (Own.Count == 0) return;
        // Listeners to a contact may add and remove colliders, so the loop goes over a copy of the list.
        Others.Clear();
        Others.AddRange(Physics.Colliders);
        foreach (var other in Others)
        {
            // A listener may have switched the collider off or destroyed it since the loop began.
            if (!other.Running || other.IsMarked || other.Transform.IsChildOf(Transform)) continue;
            if (Touching(other) is not { } mine) touched.Remove(other);
            else if (touched.Add(other)) TellContact(mine, other);
        }
    }

    private void TellContact(Collider mine, Collider other)
    {
        // If the other object is a ballistic body too, it must not tell the same contact a second time.
        if (other.GetComponentInParents<BallisticBody>() is { Running: true } body) body.touched.Add(mine);
        var message = mine.IsTrigger || other.IsTrigger ? "OnTriggerEnter" : "OnCollisionEnter";
        SceneObject.SendMessage(message, other);
        other.SceneObject.SendMessage(message, mine);
    }

    private static Collider? Touching(Collider other)
    {
        var box = other.Bounds;
        foreach (var mine in Own)
            if (mine.Running && mine.Bounds.Intersects(box)) return mine;
        return null;
    }
}
