namespace Kelvo.Engine;

/// <summary>The machine's own object, unless the graph or code names another.</summary>
public sealed class OwnerVar
{
    internal SceneObject? Owner;
    private readonly Var<SceneObject?>? other;

    /// <summary>Means the machine's own object.</summary>
    public OwnerVar() { }
    public OwnerVar(SceneObject? other) : this(new Var<SceneObject?>(other)) { }
    public OwnerVar(Var<SceneObject?> other) => this.other = other;

    /// <summary>Means no object, for fields that must not fall back on the machine's own object.</summary>
    public static OwnerVar Nothing => new(new Var<SceneObject?>());

    public bool IsOwner => other == null;

    /// <summary>The variable with the other object; null when the machine's own object is meant.</summary>
    public Var<SceneObject?>? Other => other;

    /// <summary>The object that is meant; null when it is missing or destroyed.</summary>
    public SceneObject? Value => ValueFor(Owner);

    /// <summary>Returns a component of the object; null when the object or the component is missing.</summary>
    public T? Get<T>() where T : class => Value?.GetComponent<T>();

    /// <summary>The object that is meant in a machine whose own object is <paramref name="owner"/>.</summary>
    internal SceneObject? ValueFor(SceneObject? owner)
    {
        // The variable itself gives null for a destroyed object.
        if (other != null) return other.Value;
        return owner is { Alive: true } ? owner : null;
    }

    public static implicit operator OwnerVar(SceneObject? other) => new(other);
    public override string ToString() => Variable.TextOf(Value);
}
