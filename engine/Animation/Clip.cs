namespace Kelvo.Engine;

public enum WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 }

/// <summary>
/// Changes values of an object and of the objects below it over time. A track whose object or member is missing is skipped.
/// </summary>
public sealed class Clip : EngineObject
{
    private float? length;

    public List<ClipCurve> Tracks { get; } = [];
    public List<ClipEvent> Events { get; } = [];
    public WrapMode Wrap { get; set; }

    /// <summary>When true, the clip runs at its usual speed even while game time is slowed or stopped. Menus need that.</summary>
    public bool RealTime { get; set; }

    /// <summary>
    /// The length in seconds. Without a length of its own, the clip is as long as its longest track. The tracks are measured only once,
    /// when the length is first read.
    /// </summary>
    public float Length
    {
        get => length ??= Tracks.Select(t => t.Curve.Length).DefaultIfEmpty(0).Max();
        set => length = value;
    }

    /// <summary>
    /// Adds a track. The member is written as in "turn.z", "scale", "active", "AlphaController.alpha" or "material._Color.a".
    /// </summary>
    public Clip Track(string path, string member, Curve curve)
    {
        Tracks.Add(new(path, member, curve));
        return this;
    }
}

/// <summary>The path starts at the animated object. An empty path is the animated object itself.</summary>
public sealed record ClipCurve(string Path, string Member, Curve Curve)
{
    /// <summary>The track's name in its file. Only the check of all files keeps it.</summary>
    internal YamlNode? Written { get; init; }
}

/// <summary>
/// Calls a method by name on the animated object. The method may take no argument, a string, an int, a float, or the whole event.
/// </summary>
public sealed record ClipEvent(float At, string Call, string Text = "", int Int = 0, float Float = 0)
{
    internal bool HasArgument => Text != "" || Int != 0 || Float != 0;

    internal object? ArgumentFor(Type? parameter)
    {
        if (parameter == null) return null;
        if (parameter == typeof(string)) return Text;
        if (parameter == typeof(int)) return Int;
        return parameter == typeof(float) ? Float : this;
    }
}
