namespace Kelvo.Legacy.ToolKit;

/// <summary>The inherited field Action is "show", "touch", "close" or "openMenu".</summary>
public sealed class ShareMenuEventArgs : MenuEventArgs;

/// <summary>The view that offers to tell others about the app.</summary>
public interface IShareMenuUI
{
    event EventHandler<ShareMenuEventArgs>? Closed;
    event EventHandler<ShareMenuEventArgs>? Shared;
    void SetDesignType(string design);
}

public sealed class ShareMenu() : CustomizableMenu<IShareMenuUI>("UI/shareUIView", MenuDesigns.Share)
{
    protected override void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        ShareEngine.SendAnalytics(new ShareMenuEventArgs { Action = "show", MenuType = design });
        // ShareEngine.Share reads the design from here when the grown-up shares the app.
        ShareEngine.Analytics["menuType"] = design;
        View!.SetDesignType(design);
        View.Closed += (_, told) => closed?.Invoke(told);
        View.Shared += (_, told) => success?.Invoke(told);
    }
}
