using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>A menu for grown-ups that has several designs. <see cref="Show"/> returns whether the menu is shown.</summary>
public interface IMenuDesign
{
    bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed);
}

/// <summary>
/// The small puzzle in front of everything that is for grown-ups. The success callback runs when the puzzle is solved, or at once if the
/// settings switch the gate off. The methods that create a view return whether the gate is shown.
/// </summary>
public interface IParentalGateService : IMenuDesign
{
    /// <summary>Shows the gate even if the settings switch it off.</summary>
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
