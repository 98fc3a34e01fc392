using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Opens a web page or a store after the parental gate, unless the gate is switched off for this button. Subclasses give the address.
/// </summary>
public class BaseOpenUrlButton : ButtonWidget
{
    /// <summary>If true, the button also works while the interface is locked.</summary>
    public bool ignoreLockWidget;

    public virtual string GetUri() => "";

    protected override bool DoBreakTouch()
    {
        var isLocked = AppState.instance.lockWidgets && !ignoreLockWidget;
        return isLocked || base.DoBreakTouch();
    }

    protected override void DoTouch()
    {
        var uri = GetUri();
        if (!string.IsNullOrEmpty(uri)) this.LeaveThroughGate(() => VnCommonUtils.OpenUriWithAudit(this, uri));
    }
}

/// <summary>Opens the home page of the app's maker.</summary>
public sealed class UrlHomeButton : BaseOpenUrlButton
{
    public override string GetUri() => AppSettings.instance.ui.uriHome;
}
