namespace Kelvo.Engine;

/// <summary>Pairs of keys as values from −1 to 1, and buttons as sets of keys.</summary>
internal static class Axes
{
    private const float Speed = 3;
    private static readonly Keys[] SubmitKeys = [Keys.Enter, Keys.KeypadEnter, Keys.Space];
    private static readonly Keys[] CancelKeys = [Keys.Escape];
    private static readonly Dictionary<string, float> Values = new() { ["Horizontal"] = 0, ["Vertical"] = 0 };

    static Axes() => Statics.OnReset(() => { foreach (var name in Values.Keys) Values[name] = 0; });

    public static float Smoothed(string name) => Values.GetValueOrDefault(name);

    public static float Raw(string name) => name switch
    {
        "Horizontal" => Side(Keys.Right, Keys.D) - Side(Keys.Left, Keys.A),
        "Vertical" => Side(Keys.Up, Keys.W) - Side(Keys.Down, Keys.S),
        _ => 0,
    };

    public static Keys[] KeysOf(string button) => button switch
    {
        "Submit" => SubmitKeys,
        "Cancel" => CancelKeys,
        _ => [],
    };

    public static void NextFrame()
    {
        // Replacing a value does not disturb the enumeration; only a new name would.
        foreach (var (name, value) in Values)
        {
            var raw = Raw(name);
            // Reversing starts from 0, so that a change of direction responds at once.
            var from = raw * value < 0 ? 0 : value;
            Values[name] = Mathf.MoveTowards(from, raw, Speed * Time.FrameLength);
        }
    }

    private static float Side(Keys arrow, Keys letter) =>
        InputState.Keyboard.Held(arrow) || InputState.Keyboard.Held(letter) ? 1 : 0;
}
