using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Remembers a value of an object that an action changes, such as its scale. When the action comes to the object again, it starts from the
/// object's own value. Otherwise the object would grow or move a little further each time. Copies of the object have the same own value.
/// </summary>
public abstract class OwnValue<T> : ICloneable where T : struct
{
    private T own, given;

    /// <summary>
    /// Returns the value from before the action's change. If something else has set the value since then, the present value is returned.
    /// </summary>
    public T Before(T present) => IsSame(present, given) ? own : present;

    public void Replace(T present, T replacement)
    {
        own = Before(present);
        given = replacement;
    }

    public object Clone() => MemberwiseClone();

    /// <summary>
    /// Ignores rounding errors. When a child carries an object away and brings it back, its scale has been converted from parent to parent.
    /// </summary>
    protected abstract bool IsSame(T a, T b);
}

public abstract class OwnNumber : OwnValue<float>
{
    protected override bool IsSame(float a, float b) => Mathf.Approximately(a, b);
}

public abstract class OwnVector : OwnValue<Vector3>
{
    protected override bool IsSame(Vector3 a, Vector3 b) => a == b;
}
