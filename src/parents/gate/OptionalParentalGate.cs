using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Zibzab.Parental;

/// <summary>
/// A gate that a remote setting can switch off. When the gate is off, each request succeeds at once and returns false, because no view is
/// shown.
/// </summary>
public sealed class OptionalParentalGate : IParentalGateService
{
    private readonly bool parentalEnabled = RemotesData.Parental.ParentalGate.Value;
    private ParentalGateService? parentalGateService;

    private ParentalGateService Gate => parentalGateService ??= new();

    /// <summary>Shows the gate even when it is switched off.</summary>
    public bool ForceCreateUIView(Action<Component?> success) => Gate.CreateUIView(success);
    public bool CloseUIView() => Gate.CloseUIView();

    public bool CreateUIView(Action<Component?> success) =>
        parentalEnabled ? Gate.CreateUIView(success) : Pass(success);

    public bool CreateUIView(Action<Component?> success, Vector3 position) =>
        parentalEnabled ? Gate.CreateUIView(success, position) : Pass(success);

    public bool CreateUIView(Action<Component?> success, Vector3 position, Vector3 localScale) =>
        parentalEnabled ? Gate.CreateUIView(success, position, localScale) : Pass(success);

    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject) =>
        parentalEnabled ? Gate.CreateUIView(success, reject) : Pass(success);

    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Vector3 position, Vector3 localScale) =>
        parentalEnabled ? Gate.CreateUIView(success, reject, position, localScale) : Pass(success);

    public bool CreateUIView2(Action<Component?> success, SceneObject? parentView, Action<Component?>? reject) =>
        parentalEnabled ? Gate.CreateUIView2(success, parentView, reject) : Pass(success);

    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Action<Component?>? close) =>
        parentalEnabled ? Gate.CreateUIView(success, reject, close) : Pass(success);

    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed) =>
        parentalEnabled ? Gate.Show(design, success, closed) : Pass(success, EventArgs.Empty);

    private static bool Pass(Action<Component?> success) => Pass(success, null);

    /// <summary>While the gate is off, a request only calls its success callback. A request without this callback is an error.</summary>
    private static bool Pass<T>(Action<T>? success, T argument)
    {
        ArgumentNullException.ThrowIfNull(success);
        success(argument);
        return false;
    }
}
