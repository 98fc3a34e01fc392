namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Remembers a number of an object that an action changes, such as its scale. When the action comes to the object again, it starts from the
/// object's own number. Otherwise the object would grow or move a little further each time.
/// </summary>
public abstract class OwnNumber
{
    private float own, given;

    /// <summary>
    /// Returns the number from before the action's change. If something else has set the number since then, the present number is returned.
    /// </summary>
    public float Before(float present) => present == given ? own : present;

    public void Replace(float present, float replacement)
    {
        own = Before(present);
        given = replacement;
    }
}
