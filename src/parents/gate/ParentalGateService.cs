using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Shows the view of the gate over the current screen. Only one gate can be open at a time.</summary>
public sealed class ParentalGateService : IParentalGateService
{
    private const string UriParentalTemplate = "UI/parentalGateUIView";

    private SceneObject? view;

    /// <summary>Does the same as <see cref="CreateUIView(Action{Component?})"/>.</summary>
    public bool ForceCreateUIView(Action<Component?> success) => CreateUIView(success);

    public bool CreateUIView(Action<Component?> success) => Create(InFrontOfCamera, success);

    public bool CreateUIView(Action<Component?> success, Vector3 position) =>
        Create(gate => gate.Transform.Position = position, success);

    public bool CreateUIView(Action<Component?> success, Vector3 position, Vector3 localScale) =>
        CreateUIView(success, reject: null, position, localScale);

    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject) => Create(InFrontOfCamera, success, reject);

    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Vector3 position, Vector3 localScale) =>
        Create(gate =>
        {
            gate.Transform.Position = position;
            gate.Transform.LocalScale = localScale;
        }, success, reject);

    public bool CreateUIView2(Action<Component?> success, SceneObject? parentView, Action<Component?>? reject)
    {
        if (!parentView) return CreateUIView(success, reject);
        return Create(gate =>
        {
            gate.Transform.SetParent(parentView.Transform);
            // The gate stands at this place in the world, wherever the parent is, for old scenes.
            gate.Transform.Position = new(0, 0, -1);
            gate.Transform.LocalScale = Vector3.One;
        }, success, reject);
    }

    public bool CreateUIView(Action<Component?> success, Action<Component?>? reject, Action<Component?>? close) =>
        Create(InFrontOfCamera, success, reject, close);

    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        var shown = MenuDesigns.Checked(design, MenuDesigns.Gate);
        // A gate reports only its first outcome: solved, rejected or closed. So at most one of these callbacks is called, and only once.
        return Create(InFrontOfCamera, Tell(success), reject: Tell(closed), close: Tell(closed), design: shown);

        static Action<Component?> Tell(Action<EventArgs>? callback) => _ => callback?.Invoke(EventArgs.Empty);
    }

    /// <summary>Rejects the open gate. Returns false when no gate is open.</summary>
    public bool CloseUIView()
    {
        if (!view || view.GetComponent<BaseParentalGateController>() is not { } controller) return false;
        controller.RejectParentalGate();
        return true;
    }

    private bool Create(
        Action<SceneObject> place, Action<Component?>? success, Action<Component?>? reject = null, Action<Component?>? close = null,
        string? design = null)
    {
        if (AppState.instance.isShowParentalGate) return false;
        view = Assets.Load<SceneObject>(Uri(UriParentalTemplate, design)) is { } template ? EngineObject.Clone(template) : null;
        if (view && view.GetComponent<BaseParentalGateController>() is { } controller)
        {
            place(view);
            ObjectUtils.RecursiveSetLayer(view.Transform, TopCamera.Layer);
            controller.parentalGateSuccessEvent += success;
            controller.parentalGateRejectEvent += reject;
            controller.parentalGateCloseEvent += close;
        }
        else
        {
            // A view that nobody can answer must not cover the screen.
            EngineObject.Destroy(view);
            view = null;
        }
        Messenger.Dispatch(AMEvents.pgShowUIView, (bool)view);
        return view;
    }

    /// <summary>
    /// For an upright or square screen and the design "standard", the name of the template ends with "_P (standard)".
    /// </summary>
    private static string Uri(string path, string? design)
    {
        var orientation = Screen.Height < Screen.Width ? "" : AppConfig.PortraitOrientationAssetSuffix;
        var ending = design == null ? "" : $" ({design})";
        return path + orientation + ending;
    }

    private static void InFrontOfCamera(SceneObject gate) => gate.AddComponent<ParentalGateFit>();
}
