namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Remembers a value of an object that an action changes, such as its scale. When the action comes to the object again, it starts from the
/// object's own value. Otherwise the object would grow or move a little further each time.
/// </summary>
public abstract class OwnValue<T> where T : struct, IEquatable<T>
{
    private T own, given;

    /// <summary>
    /// Returns the value from before the action's change. If something else has set the value since then, the present value is returned.
    /// </summary>
    public T Before(T present) => present.Equals(given) ? own : present;

    public void Replace(T present, T replacement)
    {
        own = Before(present);
        given = replacement;
    }
}

public abstract class OwnNumber : OwnValue<float>;
