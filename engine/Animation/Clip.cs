namespace Kelvo.Engine;

public enum WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 }

/// <summary>
/// Moves values of an object and of those below it over time. Tracks that find nothing are skipped, so one clip serves many objects.
/// </summary>
public sealed class Clip : EngineObject
{
    private float? length;

    public List<ClipCurve> Tracks { get; } = [];
    public List<ClipEvent> Events { get; } = [];
    public WrapMode Wrap { get; set; }

    /// <summary>The length in seconds; when it is not set, the end of the longest track.</summary>
    public float Length
    {
        get => length ??= Tracks.Select(t => t.Curve.Length).DefaultIfEmpty(0).Max();
        set => length = value;
    }

    /// <summary><paramref name="member"/> as in "turn.z", "scale", "active", "AlphaController.alpha" or "material._Color.a".</summary>
    public Clip Track(string path, string member, Curve curve)
    {
        Tracks.Add(new(path, member, curve));
        return this;
    }
}

/// <summary>The path leads from the animated object down; empty is that object itself.</summary>
public sealed record ClipCurve(string Path, string Member, Curve Curve);

/// <summary>Calls a method by name on the animated object. It may take nothing, the text, a number, or this record.</summary>
public sealed record ClipEvent(float At, string Call, string Text = "", int Int = 0, float Float = 0)
{
    internal object? As(Type? parameter)
    {
        if (parameter == typeof(string)) return Text;
        if (parameter == typeof(int)) return Int;
        return parameter == typeof(float) ? Float : this;
    }
}
