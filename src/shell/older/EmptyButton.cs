namespace Kelvo.ToolKit.Shell;

/// <summary>A button that does nothing itself: its listeners act.</summary>
public sealed class EmptyButton : UIButton
{
    protected override void OnClick() { }
}
