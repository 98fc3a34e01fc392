using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Makes a view from its template, and puts the view into the container. The button does nothing while another view is open.
/// </summary>
public class OpenUIView : ViewButton
{
    public SceneObject? UIContainer;

    /// <summary>If <see cref="UIContainer"/> is null, the button looks for an object named "UIContainer" in the scene.</summary>
    public bool autoBindUIContainer = true;
    public VornAppUIViewMode modeUIView;
    public string uriUIView = "UI/infoUIView";
    public Vector3 positionUIView, scaleUIView = Vector3.One;
    public Quaternion rotationUIView = Quaternion.Identity;
    public bool fading;
    public float fadingOutTime = 0.5f, fadingInTime = 0.5f;

    private SceneObject? loadedTemplate;

    public bool isUIContainer => UIContainer || autoBindUIContainer;

    protected override VornAppUIViewMode ViewMode => modeUIView;

    public void OnAction()
    {
        if (fading) SwitchBehindFade(fadingOutTime, fadingInTime, DoAction);
        else DoAction();
    }

    /// <summary>Listeners are told whether the view could be made.</summary>
    public void DoAction()
    {
        var view = GetHandleUIView() is { } template ? Place(template) : null;
        if (view) MarkViewOpen(view);
        Messenger.Dispatch(AMEvents.showUIView, modeUIView, view != null);
        if (!view) MarkViewClosed();
    }

    public SceneObject? GetHandleUIView()
    {
        if (!loadedTemplate) loadedTemplate = Assets.Load<SceneObject>(uriUIView);
        return loadedTemplate;
    }

    protected override void DoAwake()
    {
        base.DoAwake();
        if (!UIContainer && autoBindUIContainer) UIContainer = Search.Find(AppConfig.UIContainerName);
    }

    protected override void DoTouch()
    {
        // Another view may have opened while the button wobbled.
        if (IsLocked || State.isShowUIView) return;
        MarkViewOpen();
        Messenger.Dispatch(AMEvents.beforeCreateUIView, modeUIView);
        this.PassGate(OnAction, Cancel);
    }

    private SceneObject Place(SceneObject template)
    {
        // positionUIView is a place in the container. Without a container, the view stands where its template stands.
        if (!UIContainer) return Clone(template);
        var view = Clone(template, UIContainer);
        view.Transform.LocalPosition = positionUIView;
        view.Transform.LocalRotation = rotationUIView;
        view.Transform.LocalScale = scaleUIView;
        return view;
    }
}
