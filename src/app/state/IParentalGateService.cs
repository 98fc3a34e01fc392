using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>A menu for grown-ups that has several looks. The answer tells whether it is shown.</summary>
public interface IMenuDesign
{
    bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed);
}

/// <summary>
/// The small puzzle in front of everything that is for grown-ups. Success runs only after a pass; a refused request answers false.
/// </summary>
public interface IParentalGateService : IMenuDesign
{
    /// <summary>Shows the gate even when the settings switch it off.</summary>
    bool ForceCreateUIView(Action<Component?> success);
    bool CreateUIView(Action<Component?> success);
    bool CreateUIView(Action<Component?> success, Vector3 position);
    bool CreateUIView(Action<Component?> success, Vector3 position, Vector3 localScale);
    bool CreateUIView(Action<Component?> success, Action<Component?>? reject);
    bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Vector3 position, Vector3 localScale);
    bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Action<Component?>? close);
    bool CreateUIView2(Action<Component?> success, SceneObject? parentView, Action<Component?>? reject);
    bool CloseUIView();
}
