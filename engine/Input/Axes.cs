namespace Kelvo.Engine;

/// <summary>An axis turns two opposite keys into a value from −1 to 1. A button stands for one or more keys.</summary>
internal static class Axes
{
    /// <summary>The change of a value in one second, so a value goes from 0 to 1 in a third of a second.</summary>
    private const float Speed = 3;
    private static readonly Keys[] SubmitKeys = [Keys.Enter, Keys.KeypadEnter, Keys.Space];
    private static readonly Keys[] CancelKeys = [Keys.Escape];
    private static readonly Dictionary<string, float> Values = [];

    static Axes() => Statics.Begin(() =>
    {
        Values["Horizontal"] = 0;
        Values["Vertical"] = 0;
    });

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
        // A dictionary allows new values for its keys during the enumeration, but no new keys.
        foreach (var (name, value) in Values)
        {
            var raw = Raw(name);
            // When the player presses the opposite key, the value starts from 0, so that the game responds at once.
            var from = raw * value < 0 ? 0 : value;
            Values[name] = Mathf.MoveTowards(from, raw, Speed * Time.FrameLength);
        }
    }

    private static float Side(Keys arrow, Keys letter) =>
        InputState.GameKeys.Held(arrow) || InputState.GameKeys.Held(letter) ? 1 : 0;
}
