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

    /// <summary>
    /// Null if the data has no entry for the category. Each card needs an entry. Without it, the card throws an exception when it starts,
    /// and at each tap.
    /// </summary>
    public ComingSoonSettings? Settings => data.Settings.GetValueOrDefault(Category);

    public override void DoTouch()
    {
        TryCreatePopUp();
        OnClicked.Raise(this, new(Category, ComingSoonAction.Touch));
    }

    /// <summary>A card without a popup asks with the cloud, even if the settings want a popup.</summary>
    private bool AsksWithPopUp => Settings!.WantType == WantType.PopUp && PopUpType != SViewType.Undefined;

    /// <summary>
    /// Shows the popup that asks whether the user wants the category. Returns null if the category asks with a cloud, or if the game is
    /// loading.
    /// </summary>
    public IView? TryCreatePopUp()
    {
        // After a touch on the play button, the popup would be gone again with the scene.
        if (StartScreenLoader.SceneLoading) return null;
        return AsksWithPopUp ? instantiater?.InstantiateView(PopUpType) : null;
    }

    protected override void OnStart()
    {
        if (WantCloud) WantCloud.SetActive(!AsksWithPopUp);
    }
}
