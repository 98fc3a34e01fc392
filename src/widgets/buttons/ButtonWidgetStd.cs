using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// A second kind of touch button. It accepts touches even while a <see cref="ButtonWidget"/> handles a touch, and does not block any
/// <see cref="ButtonWidget"/> either.
/// </summary>
public class ButtonWidgetStd : TouchButton
{
    private static readonly HashSet<TouchButton> inProcess = [];

    static ButtonWidgetStd() => Statics.OnReset(inProcess.Clear);

    public static int countTouchInProcess => inProcess.Count;

    private protected override HashSet<TouchButton> InProcess => inProcess;

    /// <summary>Zero means that the button rests at the widget's own scale.</summary>
    private protected override Vector3 AuthoredScale => Vector3.Zero;

    public static void ResetTouchInProcess() => inProcess.Clear();
}
