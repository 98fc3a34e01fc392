using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.Scenarios;

// How commands read their arguments. An argument that is missing, or that should be a number and is none, gives the default.
public partial class Stage
{
    public static string ArgAt(string[]? args, int i, string dflt) => args != null && i < args.Length ? args[i] : dflt;
    public static int IntArgAt(string[]? args, int i, int dflt) => ParseIntDefault(ArgAt(args, i, ""), dflt);
    public static float FloatArgAt(string[]? args, int i, float dflt) => ParseFloatDefault(ArgAt(args, i, ""), dflt);

    /// <summary>Reads the value of the first word "name=…".</summary>
    public static string FindArg(string[]? args, string name, string dflt)
    {
        var start = name + "=";
        var found = args?.FirstOrDefault(arg => arg.StartsWith(start, StringComparison.Ordinal));
        return found == null ? dflt : found[start.Length..];
    }

    public static int FindIntArg(string[]? args, string name, int dflt) => ParseIntDefault(FindArg(args, name, ""), dflt);
    public static float FindFloatArg(string[]? args, string name, float dflt) => ParseFloatDefault(FindArg(args, name, ""), dflt);

    public static bool ArgsContain(string[]? args, string key, int start = 0) =>
        args != null && start >= 0 && start < args.Length && Array.IndexOf(args, key, start) >= 0;

    public static int ParseIntDefault(string text, int dflt) => ScriptNumbers.ParseInt(text, out var value) ? value : dflt;
    public static float ParseFloatDefault(string text, float dflt) => ScriptNumbers.ParseFloat(text, out var value) ? value : dflt;

    /// <summary>Removes the text in parentheses if the player has <see cref="ScenarioPlayer.UseBracketComments"/>.</summary>
    protected string RemoveComments(string text) => scenario_player.UseBracketComments ? Comment().Replace(text, " ").Trim() : text;

    [GeneratedRegex(@"\([^()]*\)")]
    protected static partial Regex Comment();
}
