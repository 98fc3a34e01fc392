using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// A touch button apart from the others: neither kind blocks the other, and its scale at rest is always the widget's own.
/// </summary>
public class ButtonWidgetStd : TouchButton
{
    private static readonly HashSet<TouchButton> inProcess = [];

    static ButtonWidgetStd() => Statics.OnReset(inProcess.Clear);

    /// <summary>The number of buttons whose touch is in progress.</summary>
    public static int countTouchInProcess => inProcess.Count;

    private protected override HashSet<TouchButton> InProcess => inProcess;

    /// <summary>Zero stands for the widget's own scale.</summary>
    private protected override Vector3 AuthoredScale => Vector3.Zero;

    public static void ResetTouchInProcess() => inProcess.Clear();
}
