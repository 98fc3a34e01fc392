using System.Text.RegularExpressions;
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>
/// Shows a remote text in the current language: "(en)[Hello](de)[Hallo]", also without the round brackets. Without a text in this language,
/// the authored text stays.
/// </summary>
public sealed partial class Omnix_RemoteTextControl : Script
{
    public string variableName = "";

    private readonly Dictionary<string, string> textsByLanguage = new(StringComparer.OrdinalIgnoreCase);

    protected override void OnStart()
    {
        // A remote text that names a language twice counts as malformed, so the authored text stays.
        foreach (Match pair in Pairs().Matches(RemoteValues.Text(variableName) ?? ""))
            if (!textsByLanguage.TryAdd(pair.Groups[1].Value, pair.Groups[2].Value)) return;
        if (textsByLanguage.TryGetValue(Localization.CurrentCode, out var text) && GetComponent<IText>() is { } label) label.Text = text;
    }

    [GeneratedRegex(@"\(?([^()\[\]\s]*)\)?\s*\[([^\[\]]*)\]")]
    private static partial Regex Pairs();
}

/// <summary>Holds two references that graphs read.</summary>
public sealed class Omnix_SetRemoteTerm : Script
{
    public SceneObject? first, second;
}
