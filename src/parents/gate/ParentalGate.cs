using Kelvo.ToolKit.App;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The app's parental gate in the form of a menu, because the rating flow can only show menus.</summary>
public sealed class ParentalGate : IMenuDesign
{
    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        if (AppState.instance.parentalGateSvc is not { } gate) return false;
        return gate.Show(design, _ => success?.Invoke(EventArgs.Empty), _ => closed?.Invoke(EventArgs.Empty));
    }
}
