using Kelvo.ToolKit.App;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Lets the rating flow show the app's gate in the same way as its menus.</summary>
public sealed class ParentalGate : IMenuDesign
{
    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        if (AppState.instance.parentalGateSvc is not { } gate) return false;
        return gate.Show(design, _ => success?.Invoke(EventArgs.Empty), _ => closed?.Invoke(EventArgs.Empty));
    }
}
