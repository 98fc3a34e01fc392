using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens the choice of reading modes over the settings, whose character goes back to its meal when they close.</summary>
public sealed class OpenChooseModeViewButton : UIButton
{
    [Authored] private SettingsAnimator? animator;
    [Inject] private IUIViewInstantiater? instantiater;
    [Inject] private IViewState? state;

    /// <summary>Tells that the choice was opened; the base's event of this name comes earlier, at the release.</summary>
    public new Notice OnClicked { get; set; } = new();

    protected override void OnClick()
    {
        var before = state!.CurrentView;
        if (instantiater!.InstantiateView(SViewType.ChooseModeView) is { } chooser && before is SettingsView && animator)
            chooser.OnViewClosed.Add(animator.ResetToDefaultState);
        OnClicked.Raise();
    }
}
