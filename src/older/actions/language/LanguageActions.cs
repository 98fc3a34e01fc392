using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches on whether the first two letters of the device language's English name ("ge" for German) are in a list.</summary>
public sealed class CheckSystemLanguage : InstantAction
{
    public List<Var<string>> languages = [];
    public string? trueEvent, falseEvent;
    public Var<bool> storeValue = new();

    protected override void Work()
    {
        var code = string.Concat(Device.Language.Take(2)).ToLowerInvariant();
        var listed = languages.Exists(language => language.Value == code);
        storeValue.Value = listed;
        Send(listed ? trueEvent : falseEvent);
    }
}

/// <summary>
/// Stores the language's name in upper case. The action never finishes, so another action has to send the event that ends the state.
/// </summary>
public sealed class ZJ_GetLang : MachineAction
{
    public Var<string> stringVariable = new();

    public override void Enter() => stringVariable.Value = GameLanguage.Name.ToUpperInvariant();
}

/// <summary>Branches on whether the language has grammatical gender.</summary>
public sealed class WJ_CheckSpecificLanguage : InstantAction
{
    public string? specificLanguage, nonSpecificLanguage;

    protected override void Work()
    {
        var hasGender = Enum.GetNames<SpecificLanguages>().Contains(GameLanguage.Name.ToLowerInvariant());
        Send(hasGender ? specificLanguage : nonSpecificLanguage);
    }
}

/// <summary>
/// Writes the language's name into several variables. For zhTW the name is "zh_tw", as in <see cref="ReadyLanguages"/>.
/// </summary>
public sealed class SetToGlobalsLangLocalizer : InstantAction
{
    public List<Var<string>> array = [];

    protected override void Work()
    {
        var name = GameLanguage.Current == VornAppUILang.zhTW ? "zh_tw" : GameLanguage.Name;
        foreach (var variable in array) variable.Value = name;
    }
}
