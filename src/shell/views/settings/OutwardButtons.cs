using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>Leads out of the game, so it asks for a grown-up first.</summary>
public abstract class OutwardButton : UIButton
{
    protected sealed override void OnClick() => this.AskGrownUp(Leave);

    protected abstract void Leave();
}

/// <summary>The maker's home page.</summary>
public sealed class OpenHomeUrlButton : OutwardButton
{
    public Notice OnURLOpened { get; set; } = new();

    protected override void Leave()
    {
        Device.OpenLink(AppSettings.instance.ui.uriHome);
        OnURLOpened.Raise();
    }
}

/// <summary>A letter to support, with what they need to know.</summary>
public sealed class OpenSupportButton : OutwardButton
{
    public Notice OnSupportOpened { get; set; } = new();

    protected override void Leave()
    {
        SupportEngine.OpenSupport();
        OnSupportOpened.Raise();
    }
}

/// <summary>The store's page, for rating the game.</summary>
public sealed class OpenStoreButton : OutwardButton
{
    protected override void Leave() => ReviewRequestProxy.OpenStore();
}

/// <summary>The form that ends the game. In full screen there is no other way out.</summary>
public sealed class OpenExitFormButton : OutwardButton
{
    protected override void Leave() => MenuViews.Show("UI/exitFormUIView");
}
