using Kelvo.ToolKit.App;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The app's gate as one of the menus that the rating flow shows by design.</summary>
public sealed class ParentalGate : IMenuDesign
{
    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        if (AppState.instance.parentalGateSvc is not { } gate) return false;
        return gate.Show(design, _ => success?.Invoke(EventArgs.Empty), _ => closed?.Invoke(EventArgs.Empty));
    }
}
