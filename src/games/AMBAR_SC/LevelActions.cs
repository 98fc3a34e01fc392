using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Applies the level with the number in "QZ/AMB/LevelNum". After the last level, the levels start again with number 1. If the level needs
/// fog or light and the scene has none, no level is applied. The action does not finish, so its state lasts until an event ends it.
/// </summary>
[AlsoNamed("LoadBarnLevel")]
public sealed class QZ_AMBAR_LevelChooser : MachineAction
{
    public Var<SceneObject?> fogger = new(), bonusGenerator = new(), light = new();

    public override void Enter()
    {
        var number = Globals.Get<int>(BarnGlobals.Level);
        if (number > BarnLevel.Last) number = 1;
        Globals.Set(BarnGlobals.Level, number);
        Log.Info($"{Time.LocalNow}: Now playing - {number}");
        var level = BarnLevel.Of(number);
        if (level.Fog && !fogger.Value) return;
        if (level.Light && !light.Value) return;
        level.Publish();
        Globals.Set(BarnGlobals.Light, level.Light);
        fogger.Value?.SetActive(level.Fog);
        bonusGenerator.Value?.SetActive(level.Bonus);
        light.Value?.SetActive(level.Light);
    }
}

/// <summary>Applies a level that is described by the fields of this action. The light and the bonuses do not change.</summary>
[AlsoNamed("SetBarnLevel")]
public sealed class QZ_AMBAR_SettingLevels : InstantAction
{
    public Var<int> rightFoodTypesCount = 1, rightFoodCopiesFrom = 0, rightFoodCopiesTo = 0;
    public Var<bool> isSameColorForRightFood = false;
    public Var<int> secondaryFoodTypesCount = 1, wrongFoodCopiesFrom = 0, wrongFoodCopiesTo = 0;
    public Var<bool> isSimilarColorForSecondaryFood = false;
    public Var<SceneObject?> fogger = new();
    public Var<bool> foggerIsActive = false, isChangePositionAfterHide = false;
    public Var<float> waitingBeforeHide = 1.5f, waitingBeforeLookOutFROM = 3f, waitingBeforeLookOutTO = 4.5f, lookHideAnimSpeed = 0.85f;

    protected override void Work()
    {
        var level = new BarnLevel(
            new(rightFoodTypesCount.Value, rightFoodCopiesFrom.Value, rightFoodCopiesTo.Value),
            new(secondaryFoodTypesCount.Value, wrongFoodCopiesFrom.Value, wrongFoodCopiesTo.Value),
            new(waitingBeforeHide.Value, waitingBeforeLookOutFROM.Value, waitingBeforeLookOutTO.Value, lookHideAnimSpeed.Value),
            isSameColorForRightFood.Value, isSimilarColorForSecondaryFood.Value, isChangePositionAfterHide.Value);
        level.Publish();
        fogger.Value?.SetActive(foggerIsActive.Value);
    }
}
