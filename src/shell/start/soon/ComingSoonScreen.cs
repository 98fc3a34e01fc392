using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public sealed class WantAppEventArgs(StartScreenCategory type, ComingSoonAction action) : EventArgs
{
    public StartScreenCategory Type => type;
    public ComingSoonAction Action => action;
}

/// <summary>The card of a category that does not exist yet.</summary>
public sealed class ComingSoonScreen : ClickableSwiperButton
{
    public StartScreenCategory Category;
    public SViewType PopUpType;
    public SceneObject? WantCloud;
    public ComingSoonsData data = null!;
    [Inject] private IUIViewInstantiater? instantiater;

    public event EventHandler<WantAppEventArgs>? OnClicked;

    public ComingSoonSettings? Settings => data.Settings.GetValueOrDefault(Category);

    public override void DoTouch()
    {
        TryCreatePopUp();
        OnClicked.Raise(this, new(Category, ComingSoonAction.Touch));
    }

    /// <summary>
    /// Opens the popup that asks whether the user wants the category. A category that asks with a cloud gives null. The popup's OnOpen is
    /// not called, so the popup does not raise OnViewOpened.
    /// </summary>
    public IView? TryCreatePopUp() => Settings!.WantType == WantType.PopUp ? instantiater?.InstantiateView(PopUpType) : null;

    protected override void OnStart()
    {
        if (WantCloud) WantCloud.SetActive(Settings!.WantType == WantType.Cloud);
    }
}
