namespace Kelvo.Engine;

/// <summary>A 2D touch and contact area. Ray casts and point tests see every change at once, without waiting for a physics step.</summary>
public abstract class Collider2D : TouchArea
{
    private WorldShape? shape;

    /// <summary>The version of the transform when the shape was last placed.</summary>
    private int shapeVersion = -1;
    private Vector2 offset;
    private bool isTrigger;
    private SurfaceMaterial? surface;
    private float friction = 0.4f, bounce;

    [Authored] public Vector2 Offset { get => offset; set => Set(ref offset, value); }

    /// <summary>A trigger reports its contacts, but bodies pass through it.</summary>
    [Authored] public bool IsTrigger { get => isTrigger; set => Set(ref isTrigger, value); }

    /// <summary>The friction and bounce. Without a surface, the surface of the body is used.</summary>
    [Authored] public SurfaceMaterial? Surface { get => surface; set => Set(ref surface, value); }

    /// <summary>Friction and bounce are used when neither the collider nor its body has a surface.</summary>
    [Authored] public float Friction { get => friction; set => Set(ref friction, value); }
    [Authored] public float Bounce { get => bounce; set => Set(ref bounce, value); }

    /// <summary>When true, this collider becomes a part of the composite collider on its object or the nearest parent with one.</summary>
    public bool UsedByComposite { get; set; }

    // These two have no effect, but old scenes set them.
    public bool UsedByEffector { get; set; }
    public bool AutoTiling { get; set; }

    /// <summary>
    /// How far the picture of a jumping figure is away from the collider, in world units. A finger touches the collider in both places.
    /// </summary>
    [NotCopied] public Vector2 Leap { get; set; }

    /// <summary>
    /// "Entered" tells that a contact begins and "Left" that it has ended. "Stays" is raised in every physics step between.
    /// </summary>
    public event Action<Collider2D>? Entered, Stays, Left;

    public Bounds Bounds
    {
        get
        {
            var (min, max) = Shape.Box;
            var z = Transform.Position.z;
            return Bounds.MinMax(new(min.x, min.y, z), new(max.x, max.y, z));
        }
    }

    /// <summary>The nearest body on the object or above it.</summary>
    public Body? Body => SceneObject.GetComponentInParents<Body>(includeInactive: true);

    /// <summary>Tells whether a point in world space lies inside the collider.</summary>
    public bool Contains(Vector2 point) => Shape.Contains(point);

    /// <summary>The collider is hit at the z of its object.</summary>
    public sealed override bool Raycast(Ray ray, float length, out RayHit hit)
    {
        hit = default;
        if (ray.direction.z == 0) return false;
        var distance = (Transform.Position.z - ray.origin.z) / ray.direction.z;
        if (distance < 0 || distance > length) return false;
        var point = ray.GetPoint(distance);
        if (!IsTouchedAt(point)) return false;
        hit = new(Collider: null, this, point, distance, Uv: default);
        return true;
    }

    public bool Raycast(Vector2 origin, Vector2 direction, float length, out RayHit2D hit)
    {
        hit = default;
        if (!Shape.Raycast(origin, direction.Normalized, length, out var distance, out var normal)) return false;
        hit = new(this, origin + direction.Normalized * distance, normal, distance);
        return true;
    }

    /// <summary>The composite that this collider is a part of, or null. A disabled composite disables its parts, too.</summary>
    internal CompositeCollider2D? Composite
    {
        get
        {
            var isPart = UsedByComposite && this is not CompositeCollider2D;
            return isPart ? SceneObject.GetComponentInParents<CompositeCollider2D>() : null;
        }
    }

    internal WorldShape Shape
    {
        get
        {
            if (shape != null && shapeVersion == Transform.Version) return shape;
            shapeVersion = Transform.Version;
            shape ??= BuildShape();
            shape.Place(Transform.LocalToWorld);
            return shape;
        }
    }

    /// <summary>Counts the calls of <see cref="Changed"/>.</summary>
    internal int Revision { get; private set; }

    internal void Tell(ContactPhase phase, Collider2D other)
    {
        var message = (IsTrigger || other.IsTrigger, phase) switch
        {
            (true, ContactPhase.Enter) => "OnTriggerEnter2D",
            (true, ContactPhase.Stay) => "OnTriggerStay2D",
            (true, _) => "OnTriggerExit2D",
            (false, ContactPhase.Enter) => "OnCollisionEnter2D",
            (false, ContactPhase.Stay) => "OnCollisionStay2D",
            _ => "OnCollisionExit2D",
        };
        SceneObject.SendMessage(message, other);
        if (Body is { } body && body.SceneObject != SceneObject) body.SceneObject.SendMessage(message, other);
        var listeners = phase switch { ContactPhase.Enter => Entered, ContactPhase.Stay => Stays, _ => Left };
        listeners.Raise(other);
    }

    protected abstract WorldShape BuildShape();

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    protected internal void Changed()
    {
        shape = null;
        Revision++;
    }

    protected override void OnEnable() => Physics.Colliders2D.Add(this);
    protected override void OnDisable() => Physics.Colliders2D.Remove(this);

    private bool IsTouchedAt(Vector2 point) => Contains(point) || (Leap != Vector2.Zero && Contains(point - Leap));
}

internal enum ContactPhase { Enter, Stay, Exit }

/// <summary>Friction and bounce that several colliders share.</summary>
public sealed class SurfaceMaterial : DataAsset
{
    public float Friction = 0.4f, Bounce;
}
