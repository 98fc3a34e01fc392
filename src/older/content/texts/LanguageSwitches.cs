using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>At its start shows only the child that is named after the language. If there is no such child, shows the child "en".</summary>
public sealed class Omnix_SwitchLangOnObject : Script
{
    /// <summary>
    /// When on, the language comes from the global variable "JD2/GameLang". When off, it comes from <see cref="AppState"/>.
    /// </summary>
    public bool isTakeFromAppLangVariable;

    /// <summary>The child that is shown. The script sets this field itself.</summary>
    public SceneObject? needLangObj;

    protected override void OnStart()
    {
        var language = isTakeFromAppLangVariable ? Globals.Get<string>("JD2/GameLang") : AppState.instance.currentLangStr;
        needLangObj = Child(language) ?? Child("en");
        foreach (var child in Transform.Children) child.SceneObject.SetActive(child.SceneObject == needLangObj);
        Destroy(this);
    }

    private SceneObject? Child(string name) =>
        Transform.Children.FirstOrDefault(child => child.Name.Equals(name, StringComparison.OrdinalIgnoreCase))?.SceneObject;
}

/// <summary>At its start shows the object that the table has for the language, and hides all other objects of the table.</summary>
public sealed class Omnix_LetterSwitch : Script
{
    public SerializableDictionaryBase<VornAppUILang, SceneObject?> langLetters = [];

    protected override void OnStart()
    {
        var shown = langLetters.GetValueOrDefault(AppState.instance.currentLang);
        foreach (var letter in langLetters.Values)
            if (letter) letter.SetActive(letter == shown);
    }
}

/// <summary>At its start gives the caption another size in languages with large letters.</summary>
public sealed class Omnix_CKJgameName : Script
{
    public int fontSize = 30;
    public VornAppUILang[] vornAppUILangs = [VornAppUILang.zh, VornAppUILang.zhTW, VornAppUILang.ko, VornAppUILang.ja, VornAppUILang.hi];

    protected override void OnStart()
    {
        if (!vornAppUILangs.Contains(AppState.instance.currentLang)) return;
        if (GetComponent<RichTextBase>() is { } caption) caption.FontSize = fontSize;
        else EngineConsole.Error("No TextComponent on Game Object", this);
    }
}
