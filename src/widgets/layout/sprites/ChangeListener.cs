namespace Kelvo.ToolKit.Widgets;

/// <summary>Acts when a value differs from the one that it saw last. Without a first value the first update acts too.</summary>
public sealed class ChangeListener<T>(Action on_change)
{
    public ChangeListener(Action on_change, T saved) : this(on_change)
    {
        this.saved = saved;
        initialized = true;
    }

    /// <summary>The last value seen. While the action runs it is still the old one, if there was any.</summary>
    public T? saved { get; private set; }
    public bool initialized { get; private set; }

    /// <summary>The last update saw another value than the one before.</summary>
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
