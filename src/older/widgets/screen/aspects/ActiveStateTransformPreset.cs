using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Changes objects depending on which other objects are active. Only the first rule whose conditions all hold is applied.
/// </summary>
public sealed class ActiveStateTransformPreset : Script
{
    public List<TransformPresetRules> Rules = [];

    /// <summary>The rule that was applied last.</summary>
    public int ChosenRuleIndex;

    public void Setup() => ApplyPreset(FindMatches());

    public int? FindMatches()
    {
        for (var i = 0; i < Rules.Count; i++)
            if (AllHold(Rules[i].Conditions)) return i;
        return null;
    }

    public void ApplyPreset(int? index)
    {
        if (index is not { } chosen) return;
        ChosenRuleIndex = chosen;
        foreach (var change in Rules[chosen].Transformations) SetupTransformsByRule(change);
    }

    private static bool AllHold(List<TransformActiveStateRule> conditions)
    {
        foreach (var condition in conditions)
            if (IsViolated(condition)) return false;
        return true;
    }

    /// <summary>A condition without an object always holds.</summary>
    private static bool IsViolated(TransformActiveStateRule condition) =>
        condition.Transform && condition.Transform.SceneObject.ActiveSelf != condition.Active;

    private static void SetupTransformsByRule(TransformRule rule)
    {
        if (rule.Transform is not { Alive: true } target) return;
        if (rule.Active.UseRule) target.SceneObject.SetActive(rule.Active.Value);
        if (rule.Position.UseRule) target.LocalPosition = rule.Position.Value;
        if (rule.Rotation.UseRule) target.LocalEulerAngles = rule.Rotation.Value;
        if (rule.Scale.UseRule) target.LocalScale = rule.Scale.Value;
    }
}
