using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>How a button passes the parental gate, when it has to.</summary>
internal static class ParentalPassage
{
    /// <summary>
    /// Runs one of the two, once. A gate that was closed, could not be shown or is not there counts as refused; one that is switched off
    /// lets pass at once.
    /// </summary>
    public static void PassGate(this ButtonWidget button, Action passed, Action? refused = null)
    {
        if (!button.widgetSettings.parentalGate)
        {
            passed();
            return;
        }
        var answered = false;
        Action<Component?> pass = _ => Answer(passed), refuse = _ => Answer(refused);
        if (AppState.instance.parentalGateSvc?.CreateUIView(pass, refuse, refuse) != true) refuse(null);

        void Answer(Action? next)
        {
            if (answered) return;
            answered = true;
            // The gate may outlive the scene of its button, and then there is nothing left to do.
            if (button) next?.Invoke();
        }
    }
}
