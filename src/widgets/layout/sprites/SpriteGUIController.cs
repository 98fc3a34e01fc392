using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Runs the sprite menus of a scene. The menus have a camera of their own, and hang in a container in which one unit is one pixel. The
/// controller lays out the widgets of the menus, and finds the widget under the pointer.
/// </summary>
public sealed class SpriteGUIController : SceneSingleton<SpriteGUIController>
{
    private const string CameraName = "GUI Camera", ContainerName = "RootContainer";
    private const int MostPasses = 10;

    public Camera? cam;
    public SceneObject? root_container;
    public SpriteGUIWidget? root_widget;

    private bool isDirty = true;

    /// <summary>Up to this frame, the widget under the pointer is known and not searched again.</summary>
    private int knownUntilFrame = -1;
    private SpriteGUIWidget? widgetUnderMouse, prevWidgetUnderMouse, lastWidgetUnderMouse;

    public SpriteGUIWidget? WidgetUnderMouse => UpToDate().widgetUnderMouse;

    /// <summary>The widget that was under the pointer in the frame before, or null if there was none.</summary>
    public SpriteGUIWidget? PrevWidgetUnderMouse => UpToDate().prevWidgetUnderMouse;

    /// <summary>
    /// The widget that was under the pointer in the latest earlier frame that had one. So a frame without a widget does not make this null.
    /// </summary>
    public SpriteGUIWidget? LastWidgetUnderMouse => UpToDate().lastWidgetUnderMouse;

    /// <summary>
    /// The widget that was pressed in this frame. It is found at the end of the frame, so the updates of other components see it in the
    /// next frame.
    /// </summary>
    [NotCopied] public SpriteGUIWidget? ClickedWidget { get; set; }

    public void SetDirty() => isDirty = true;

    /// <summary>
    /// Laying out a widget can change others, so the layout is repeated until nothing changes. If 10 passes are not enough, it goes on in
    /// the next frame.
    /// </summary>
    public void UpdateLayout()
    {
        for (var i = 0; isDirty && i < MostPasses; i++)
        {
            isDirty = false;
            if (root_widget) root_widget.UpdateLayout();
        }
    }

    /// <summary>
    /// In this frame and in the given number of frames after it, the widget counts as the widget under the pointer, wherever the pointer
    /// is.
    /// </summary>
    public void EmulateMouseCollision(SpriteGUIWidget? widget, int frames)
    {
        SetUnderMouse(widget);
        knownUntilFrame = Time.FrameCount + frames;
    }

    protected override void OnWake()
    {
        base.OnWake();
        MakeMissingParts();
        UpdateScreen();
        UpdateLayout();
    }

    protected override void OnUpdate()
    {
        MakeMissingParts();
        UpdateScreen();
    }

    protected override void OnLateUpdate()
    {
        if (root_widget) root_widget.ListenRecursive();
        UpdateLayout();
        ClickedWidget = null;
        DetectMouseCollision();
        if (InputMT.GetMouseButtonDown(0)) ClickedWidget = widgetUnderMouse;
    }

    private void MakeMissingParts()
    {
        if (!cam)
        {
            cam = GetComponentInChildren<Camera>() ?? new SceneObject(CameraName).AddComponent<Camera>();
            Prepare(cam);
        }
        if (!root_container)
        {
            root_container = Transform.Find(ContainerName)?.SceneObject ?? new SceneObject(ContainerName);
            Adopt(root_container);
        }
        if (!root_widget) root_widget = root_container.GetOrAddComponent<SpriteGUIWidget>();
    }

    private void Prepare(Camera camera)
    {
        Adopt(camera.SceneObject);
        camera.Clear = ClearMode.Nothing;
        camera.Background = Color.Clear;
        camera.Depth = 1;
        camera.Near = 1;
        camera.Far = 1000;
        camera.CullingMask = 1 << SceneObject.Layer;
    }

    private void Adopt(SceneObject child)
    {
        // The camera may sit on this object itself, which cannot become its own child.
        if (child != SceneObject) ObjectUtils.ResetToParent(child.Transform, Transform);
        child.Layer = SceneObject.Layer;
    }

    /// <summary>
    /// Adapts the camera and the root widget to the present window: one unit of the container is one pixel, and the root widget's box is as
    /// large as the window.
    /// </summary>
    private void UpdateScreen()
    {
        var scale = Transform.LocalScale.y;
        var evenScale = new Vector3(scale, scale, 1);
        if (!Transform.LocalScale.Equals(evenScale))
        {
            Transform.LocalScale = evenScale;
            SetDirty();
        }
        var size = Screen.Height * 0.5f * scale;
        if (cam!.Size != size)
        {
            cam.Size = size;
            SetDirty();
        }
        // The box begins at the container and ends a little before the camera's far end.
        var containerZ = 2 * cam.Near;
        var depth = cam.Far - cam.Near - containerZ;
        var center = new Vector3(0, 0, depth / 2);
        var view = cam.Viewport;
        // The width of the box depends on the view's height, and its height on the view's width, for old scenes.
        var width = Screen.Width / view.height;
        var height = Screen.Height / view.width;
        var box = new Bounds(center, new(width, height, depth));
        if (!root_widget!.GetBounds().Equals(box)) root_widget.SetBounds(box);
        if (root_container!.Transform.LocalPosition.z == containerZ) return;
        root_container.Transform.SetLocalZ(containerZ);
        SetDirty();
    }

    /// <summary>Finds the widget under the pointer, unless that was already done in this frame.</summary>
    private SpriteGUIController UpToDate()
    {
        DetectMouseCollision();
        return this;
    }

    private void DetectMouseCollision()
    {
        if (knownUntilFrame >= Time.FrameCount || !cam || !root_container) return;
        SpriteGUIWidget? best = null;
        var nearest = float.PositiveInfinity;
        FindUnder(root_container.Transform, cam.ScreenRay(InputMT.mousePosition), ref best, ref nearest);
        SetUnderMouse(best);
        knownUntilFrame = Time.FrameCount;
    }

    /// <summary>Finds the widget that is nearest to the camera. Among equally near widgets, the last one in the tree is taken.</summary>
    private void FindUnder(Transform at, Ray ray, ref SpriteGUIWidget? best, ref float nearest)
    {
        if (at.GetComponent<SpriteGUIWidget>() is { } widget && widget.DetectCollision(ray, cam!.Far - cam.Near))
        {
            var distance = cam.WorldToScreen(at.Position).z;
            if (distance <= nearest)
            {
                best = widget;
                nearest = distance;
            }
        }
        for (var i = 0; i < at.ChildCount; i++) FindUnder(at.GetChild(i), ray, ref best, ref nearest);
    }

    private void SetUnderMouse(SpriteGUIWidget? widget)
    {
        if (widgetUnderMouse) lastWidgetUnderMouse = widgetUnderMouse;
        prevWidgetUnderMouse = widgetUnderMouse;
        widgetUnderMouse = widget;
    }
}
