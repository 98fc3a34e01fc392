using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Tells listeners at once that the view is closed, but destroys the view some seconds later. The seconds also pass while the game is
/// paused.
/// </summary>
public sealed class CloseUIViewWithDelay : CloseUIView
{
    public float delay = 0.5f;

    public override void OnAction() => StartRoutine(CloseLater());

    private IEnumerator CloseLater()
    {
        // This must not happen before the routine starts. The routine of a hidden view never starts, so the button would stay blocked.
        widgetSettings.canExecute = false;
        try { yield return Wait.RealSeconds(delay); }
        // Hiding the view ends the routine early. The button must then work again, so that the view can still be closed later.
        finally { widgetSettings.canExecute = true; }
        base.OnAction();
    }
}
