using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens the choice of reading modes. When the choice closes, the character of the settings goes back to its meal.</summary>
public sealed class OpenChooseModeViewButton : UIButton
{
    [Authored] private SettingsAnimator? animator;
    [Inject] private IUIViewInstantiater? instantiater;
    [Inject] private IViewState? state;

    /// <summary>Tells that the choice was opened; the base's event of this name comes earlier, at the release.</summary>
    public new Notice OnClicked { get; set; } = new();

    protected override void OnClick()
    {
        var isInSettings = state!.CurrentView is SettingsView;
        // Nothing waits for the chooser's opening, so its OnOpen is not called.
        var chooser = instantiater!.InstantiateView(SViewType.ChooseModeView);
        if (isInSettings && animator) chooser?.OnViewClosed.Add(animator.ResetToDefaultState);
        OnClicked.Raise();
    }
}
