namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// The condition in an "if" line. The signs "==" and "!=" compare texts, and all other signs compare numbers. Where a number is expected,
/// any other word counts as 0.
/// </summary>
internal static class ScriptCondition
{
    public static bool Holds(string[] args) => args switch
    {
        [var x] => Number(x) != 0,
        [var a, "==", var b] => a == b,
        [var a, "!=", var b] => a != b,
        [var a, var compare, var b] => Compare(Number(a), compare, Number(b)),
        _ => false,
    };

    private static bool Compare(float a, string compare, float b) => compare switch
    {
        "=" => a == b,
        "<>" => a != b,
        "<" => a < b,
        ">" => a > b,
        "<=" => a <= b,
        ">=" => a >= b,
        _ => false,
    };

    private static float Number(string text) => Stage.ParseFloatDefault(text, 0);
}
