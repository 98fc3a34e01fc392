using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sets the app's language by its name, in upper or lower case. A text that names no language changes nothing.</summary>
[AlsoNamed("SetLanguage")]
public sealed class QZ_SetAppLang : InstantAction
{
    public Var<string> needLang = "";

    /// <summary>Has no effect.</summary>
    public Var<string> activeLang = new(), activeLangForSound = new();

    /// <summary>Has no effect.</summary>
    public RichTextBase? textComponent;

    protected override void Work()
    {
        if (GameLanguage.Parse(needLang.Value) is { } language) GameLanguage.Set(language);
    }
}
