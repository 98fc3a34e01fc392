using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches on whether the first two letters of the device language's English name ("ge" for German) are in a list.</summary>
public sealed class CheckSystemLanguage : MachineAction
{
    public List<Var<string>> languages = [];
    public string? trueEvent, falseEvent;
    public Var<bool> storeValue = new();

    public override void Enter()
    {
        var code = string.Concat(Device.Language.Take(2)).ToLowerInvariant();
        var listed = languages.Exists(language => language.Value == code);
        storeValue.Value = listed;
        Send(listed ? trueEvent : falseEvent);
        Finish();
    }
}

/// <summary>Stores the language's name in upper case. It never finishes.</summary>
public sealed class ZJ_GetLang : MachineAction
{
    public Var<string> stringVariable = new();

    public override void Enter() => stringVariable.Value = GameLanguage.Name.ToUpperInvariant();
}

/// <summary>Sets the app's language by its name in any case; any other text changes nothing.</summary>
public sealed class QZ_SetAppLang : MachineAction
{
    public Var<string> needLang = "";

    /// <summary>Graphs store these three, but nothing reads them.</summary>
    public Var<string> activeLang = new(), activeLangForSound = new();
    public RichTextBase? textComponent;

    public override void Enter()
    {
        if (GameLanguage.Parse(needLang.Value) is { } language) GameLanguage.Set(language);
        Finish();
    }
}

/// <summary>Branches on whether the language has grammatical gender.</summary>
public sealed class WJ_CheckSpecificLanguage : MachineAction
{
    public string? specificLanguage, nonSpecificLanguage;

    public override void Enter()
    {
        var hasGender = Enum.GetNames<SpecificLanguages>().Contains(GameLanguage.Name.ToLowerInvariant());
        Send(hasGender ? specificLanguage : nonSpecificLanguage);
        Finish();
    }
}

/// <summary>
/// Writes the language's name into several variables. They get "zh_tw" for zhTW, as <see cref="ReadyLanguages"/> spells it.
/// </summary>
public sealed class SetToGlobalsLangLocalizer : MachineAction
{
    public List<Var<string>> array = [];

    public override void Enter()
    {
        var name = GameLanguage.Current == VornAppUILang.zhTW ? "zh_tw" : GameLanguage.Name;
        foreach (var variable in array) variable.Value = name;
        Finish();
    }
}
