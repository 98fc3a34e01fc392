using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Shell;

/// <summary>How the shell's buttons pass the parental gate.</summary>
internal static class GrownUps
{
    public static void AskGrownUp(this Component button, Action passed) => AppState.instance.parentalGateSvc?.CreateUIView(_ =>
    {
        // The gate may outlive the view of its button.
        if (button) passed();
    });
}
