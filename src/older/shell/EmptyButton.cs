namespace Kelvo.ToolKit.Shell;

/// <summary>A button that only tells its listeners.</summary>
public sealed class EmptyButton : UIButton
{
    protected override void OnClick() { }
}
