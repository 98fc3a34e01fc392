/*
 * Stands in for the parental gate and shows nothing. A request stores its callbacks and counts
 * itself, and the test then answers by calling Pass, Refuse or Close. All overloads for creating a
 * view end in the one with three callbacks, so Off, Broken and the count hold for each of them.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests;

/// <summary>A gate that a test answers.</summary>
internal sealed class Gate : IParentalGateService
{
    /// <summary>
    /// These belong to the latest request. They stay after an answer, so a second Pass calls the
    /// same callback again.
    /// </summary>
    private Action<Component?>? pass, refuse, close;

    public int Asked { get; private set; }

    /// <summary>Lets everybody pass at once, and then says that nothing is shown.</summary>
    public bool Off { get; init; }

    /// <summary>Cannot be shown.</summary>
    public bool Broken { get; init; }

    public void Pass() => pass?.Invoke(null);
    public void Refuse() => refuse?.Invoke(null);
    public void Close() => close?.Invoke(null);

    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Action<Component?>? close)
    {
        // Requests count even when the gate is off or broken.
        Asked++;
        pass = success;
        refuse = reject;
        this.close = close;
        // The callback runs before the method returns false, so a caller sees success first and
        // "not shown" afterwards.
        if (Off) success(null);
        return !Off && !Broken;
    }

    /// <summary>
    /// The shorter overloads drop position, scale and parent, and a callback they lack stays null,
    /// which makes Refuse or Close do nothing.
    /// </summary>
    public bool ForceCreateUIView(Action<Component?> success) => CreateUIView(success);
    public bool CreateUIView(Action<Component?> success) => CreateUIView(success, null, null);
    public bool CreateUIView(Action<Component?> success, Vector3 position) => CreateUIView(success);
    public bool CreateUIView(Action<Component?> success, Vector3 position, Vector3 localScale) => CreateUIView(success);
    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject) => CreateUIView(success, reject, null);
    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Vector3 position, Vector3 localScale) =>
        CreateUIView(success, reject, null);
    public bool CreateUIView2(Action<Component?> success, SceneObject? parentView, Action<Component?>? reject) =>
        CreateUIView(success, reject, null);
    public bool CloseUIView() => false;
    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed) => false;
}
