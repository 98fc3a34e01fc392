using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Recognises values that must not appear in a report or on the clipboard.</summary>
public static partial class Secrets
{
    /// <summary>Whether the key is the name of a secret value.</summary>
    public static bool Names(string key) => SecretWord().IsMatch(key);

    [GeneratedRegex("token|password|secret", RegexOptions.IgnoreCase)]
    private static partial Regex SecretWord();
}
