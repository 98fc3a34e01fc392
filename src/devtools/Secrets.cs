using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Recognises values that must not appear in a report or on the clipboard.</summary>
public static partial class Secrets
{
    /// <summary>Whether the text, such as the key of a value, contains a word that stands for a secret.</summary>
    public static bool MentionedIn(string text) => SecretWord().IsMatch(text);

    // The reader of JSON files reports an empty file as one without "JSON tokens", which are no secrets.
    [GeneratedRegex("(?<!JSON )token|password|secret", RegexOptions.IgnoreCase)]
    private static partial Regex SecretWord();
}
