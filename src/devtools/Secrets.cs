using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.DevTools;

/// <summary>What must not leave the machine in a report or on the clipboard.</summary>
public static partial class Secrets
{
    /// <summary>Tells whether a key names a secret.</summary>
    public static bool Names(string key) => SecretWord().IsMatch(key);

    [GeneratedRegex("token|password|secret", RegexOptions.IgnoreCase)]
    private static partial Regex SecretWord();
}
