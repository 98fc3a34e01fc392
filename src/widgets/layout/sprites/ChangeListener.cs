namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Runs an action when a value has changed since the last call of <see cref="Update"/>. The first call always runs the action, unless the
/// constructor was given a value to compare with.
/// </summary>
public sealed class ChangeListener<T>(Action on_change)
{
    public ChangeListener(Action on_change, T saved) : this(on_change)
    {
        this.saved = saved;
        initialized = true;
    }

    /// <summary>
    /// The value of the last update. While the action runs, this is still the old value. Only in the first update there is no old value, so
    /// the action finds the new one.
    /// </summary>
    public T? saved { get; private set; }

    /// <summary>True when the next update has a value to compare with.</summary>
    public bool initialized { get; private set; }

    /// <summary>
    /// True if the last update found a changed value. The first update has nothing to compare with, and leaves this false.
    /// </summary>
    public bool changed { get; private set; }

    public void Update(T value)
    {
        changed = false;
        if (!initialized)
        {
            saved = value;
            on_change();
            initialized = true;
            return;
        }
        if (EqualityComparer<T>.Default.Equals(value, saved)) return;
        changed = true;
        on_change();
        saved = value;
    }
}
