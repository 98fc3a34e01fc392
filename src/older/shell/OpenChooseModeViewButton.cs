using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens the view in which parents choose a reading mode.</summary>
public sealed class OpenChooseModeViewButton : UIButton
{
    [Authored] private SettingsAnimator? animator;
    [Inject] private IUIViewInstantiater? instantiater;
    [Inject] private IViewState? state;

    /// <summary>Raised when the view has opened. The event OnClicked of UIButton is raised earlier, when the button is released.</summary>
    public new Notice OnClicked { get; set; } = new();

    protected override void OnClick()
    {
        // The chooser becomes the current view as soon as it is made, so the current view is read first.
        var isInSettings = state!.CurrentView is SettingsView;
        var chooser = instantiater!.InstantiateView(SViewType.ChooseModeView);
        if (isInSettings && animator) chooser?.OnViewClosed.Add(animator.ResetToDefaultState);
        OnClicked.Raise();
    }
}
