using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

internal static class ParentalPassage
{
    /// <summary>
    /// Shows the parental gate, and runs <paramref name="passed"/> when a grown-up has solved it. If the gate is closed unsolved, or cannot
    /// be shown, <paramref name="refused"/> runs instead. If the button needs no gate, <paramref name="passed"/> runs at once.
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
        if (AppState.instance.parentalGateSvc?.CreateUIView(pass, reject: refuse, close: refuse) != true) refuse(null);

        void Answer(Action? next)
        {
            // A gate that was solved may also report that it closes.
            if (answered) return;
            answered = true;
            // If the button was destroyed while the gate was open, there is nothing left to do.
            if (button) next?.Invoke();
        }
    }

    /// <summary>
    /// Opens a web page or a store when a grown-up has solved the parental gate, or at once if the button needs no gate. The button's view
    /// may close while the gate is open. Then the page opens all the same.
    /// </summary>
    public static void LeaveThroughGate(this ButtonWidget button, Action leave)
    {
        if (button.widgetSettings.parentalGate) AppState.instance.parentalGateSvc?.CreateUIView(success: _ => leave());
        else leave();
    }
}
