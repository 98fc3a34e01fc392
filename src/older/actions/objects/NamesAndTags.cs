using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stores the grammatical gender of a food's name: "HE", "SHE" or "IT". In languages without genders, and for an object without a
/// <see cref="JD1_SexTagger"/>, it stores "HE".
/// </summary>
public sealed class WJ_SpecificTagAnalyzer : InstantAction
{
    public OwnerVar goWithSex = new();
    public Var<string> storeTag = new();

    protected override void Work()
    {
        var table = JD1_LanguageData.Instance.GetFoodSex(AppState.instance.currentLangStr.ToLowerInvariant());
        storeTag.Value = table != null && goWithSex.Get<JD1_SexTagger>() is { } food
            ? table.GetValueOrDefault(food.thisGameElement).ToString()
            : "HE";
    }
}

/// <summary>
/// Branches on whether two objects have the same name. The variables are read only on entering the state, even when the action repeats.
/// </summary>
[AlsoNamed("QZ_SceneObjectCompareName")]
public sealed class WJ_SceneObjectCompareName : RepeatableAction
{
    public OwnerVar object1 = new(), object2 = new();
    public string? ifFalse, ifTrue;
    public Var<bool> storeResult = new();

    private SceneObject? first, second;

    public override void Enter()
    {
        first = object1.Value;
        second = object2.Value;
        base.Enter();
    }

    protected override void Work()
    {
        var same = first && second && first!.Name == second!.Name;
        storeResult.Value = same;
        Send(same ? ifTrue : ifFalse);
    }
}

/// <summary>
/// Numbers the slots of three groups from 1 to 9. For example, the slot below "P_2" in "SlotGrp_3" is renamed "P8", and its first child is
/// renamed "8_PERS". The action never finishes.
/// </summary>
public sealed class Ebbot_Halloween_NameForScenario : MachineAction
{
    private const int SlotsInGroup = 3;

    public override void Enter()
    {
        var parent = Owner.Transform.Parent;
        var slot = DigitAt("P_".Length, parent?.Name);

        // There is one more object between "P_2" and "SlotGrp_3".
        var group = DigitAt("SlotGrp_".Length, parent?.Parent?.Parent?.Name);
        if (slot == null || group is not (>= 1 and <= 3) || Children.At(Owner, 0) is not { } figure) return;
        var number = slot + (group - 1) * SlotsInGroup;
        Owner.Name = $"P{number}";
        figure.Name = $"{number}_PERS";
    }

    private static int? DigitAt(int index, string? name)
    {
        if (name == null || name.Length <= index || !char.IsAsciiDigit(name[index])) return null;
        return name[index] - '0';
    }
}
