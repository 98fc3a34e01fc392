using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>A button that leads out of the game. It asks for a grown-up first.</summary>
public abstract class OutwardButton : UIButton
{
    protected sealed override void OnClick() => this.AskGrownUp(Leave);

    protected abstract void Leave();
}

public sealed class OpenHomeUrlButton : OutwardButton
{
    public Notice OnURLOpened { get; set; } = new();

    protected override void Leave()
    {
        Device.OpenLink(AppSettings.instance.ui.uriHome);
        OnURLOpened.Raise();
    }
}

/// <summary>Opens an e-mail to the support team.</summary>
public sealed class OpenSupportButton : OutwardButton
{
    public Notice OnSupportOpened { get; set; } = new();

    protected override void Leave()
    {
        SupportEngine.OpenSupport();
        OnSupportOpened.Raise();
    }
}

/// <summary>Opens the game's page in the store, where grown-ups can rate the game.</summary>
public sealed class OpenStoreButton : OutwardButton
{
    protected override void Leave() => ReviewRequestProxy.OpenStore();
}

/// <summary>Opens the form that ends the game. Players need it in full screen, where the window has no close button.</summary>
public sealed class OpenExitFormButton : OutwardButton
{
    protected override void Leave() => MenuViews.Show("UI/exitFormUIView");
}
