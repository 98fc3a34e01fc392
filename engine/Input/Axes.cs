namespace Kelvo.Engine;

/// <summary>Pairs of keys as values from −1 to 1, and buttons as sets of keys.</summary>
internal static class Axes
{
    private const float Speed = 3;
    private static readonly Dictionary<string, float> Values = new() { ["Horizontal"] = 0, ["Vertical"] = 0 };

    static Axes() => Statics.OnReset(() => { foreach (var name in Values.Keys) Values[name] = 0; });

    public static float Smoothed(string name) => Values.GetValueOrDefault(name);

    public static float Raw(string name) => name switch
    {
        "Horizontal" => Side(Key.Right, Key.D) - Side(Key.Left, Key.A),
        "Vertical" => Side(Key.Up, Key.W) - Side(Key.Down, Key.S),
        _ => 0,
    };

    public static Key[] KeysOf(string button) => button switch
    {
        "Submit" => [Key.Enter, Key.KeypadEnter, Key.Space],
        "Cancel" => [Key.Escape],
        _ => [],
    };

    public static void NextFrame()
    {
        foreach (var (name, value) in Values)
        {
            var raw = Raw(name);
            // Turning round starts from the middle, so that a change of direction answers at once.
            Values[name] = Mathf.MoveTowards(raw * value < 0 ? 0 : value, raw, Speed * Time.FrameLength);
        }
    }

    private static float Side(Key a, Key b) => InputState.Keys.Held(a) || InputState.Keys.Held(b) ? 1 : 0;
}
