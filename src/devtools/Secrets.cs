using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.DevTools;

/// <summary>What must not leave the machine in a report or on the clipboard.</summary>
public static partial class Secrets
{
    /// <summary>Whether a key names one.</summary>
    public static bool Names(string key) => SecretWord().IsMatch(key);

    [GeneratedRegex("token|password|secret", RegexOptions.IgnoreCase)]
    private static partial Regex SecretWord();
}
