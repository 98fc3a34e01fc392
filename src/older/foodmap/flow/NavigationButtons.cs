namespace Kelvo.ToolKit.FoodMap;

/// <summary>Each game chooses how far to the left or right this button is, so SetStartPosition must not move it.</summary>
public sealed class NavigationButtonLevelComplete : NavigationButton
{
    public override void SetStartPosition() { }

    protected override void OnTouch() => Manager?.OnLevelCompleteButtonPressed();
}

public sealed class LoadMapButton : Button
{
    protected override void OnTouch() => NavigationButtonsManager.Instance?.OnMapButtonPressed();
    protected override void PlayTouchSound() => PlayEffect("CvetokChast");
}
