using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDishes;

/// <summary>
/// Shows a remote text in the current language: "(en)[Hello](de)[Hallo]", also without the round brackets. Without a text in this language,
/// the authored text stays.
/// </summary>
public sealed class Omnix_RemoteTextControl : Script
{
    public string variableName = "";

    private readonly Dictionary<string, string> textsByLanguage = [];

    protected override void OnStart()
    {
        // The parts are languages and texts in turn.
        var parts = (RemoteValues.Text(variableName) ?? "").Split('[', ']');
        for (var i = 0; i < parts.Length - 1; i += 2)
        {
            var language = parts[i].Trim().Trim('(', ')');
            // A remote text that names a language twice counts as malformed, so the authored text stays.
            if (!textsByLanguage.TryAdd(language, parts[i + 1])) return;
        }
        // The app has names of its own for some languages: the code "zh-CN" is its "zh".
        string[] names = [Localization.CurrentCode, TextLanguage.Current.ToString()];
        var current = Array.Find(names, textsByLanguage.ContainsKey);
        if (current != null && GetComponent<IText>() is { } label) label.Text = textsByLanguage[current];
    }
}

/// <summary>Holds two references that graphs read.</summary>
public sealed class Omnix_SetRemoteTerm : Script
{
    public SceneObject? first, second;
}
