using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Shell;

/// <summary>Lets the shell's buttons ask for a grown-up.</summary>
internal static class GrownUps
{
    public static void AskGrownUp(this Component button, Action passed) => AppState.instance.parentalGateSvc?.CreateUIView(success: _ =>
    {
        // The button may have been destroyed while the parental gate was open.
        if (button) passed();
    });
}
