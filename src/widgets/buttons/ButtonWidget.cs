using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The touch button of the sprite menus, and the base class of most other buttons. A touch raises <see cref="Touched"/>, unless a subclass
/// overrides <see cref="DoTouch"/>.
/// </summary>
public class ButtonWidget : TouchButton
{
    private static readonly HashSet<TouchButton> inProcess = [];

    static ButtonWidget()
    {
        Statics.OnReset(ResetTouchInProcess);
        AppState.StateReset += ResetTouchInProcess;
    }

    public event Action<ButtonWidget>? Touched;

    public static int countTouchInProcess => inProcess.Count;

    private protected override HashSet<TouchButton> InProcess => inProcess;
    private protected override Vector3 AuthoredScale => widgetSettings.touchEffect.initialScale;

    public static void ResetTouchInProcess() => inProcess.Clear();

    public void UpdateWidgetScale(Vector3 widgetLocalScale, Vector3 effectInitialScale)
    {
        widgetSettings.touchEffect.initialScale = effectInitialScale;
        UpdateWidgetScale(widgetLocalScale);
    }

    protected override void DoTouch() => Touched.Raise(this);
}
