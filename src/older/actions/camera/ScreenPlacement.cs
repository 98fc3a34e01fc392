using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>Keeps a page's content at the x of the object that scrolls.</summary>
public sealed class ZJ_SetPosByGo : Script
{
    // A window with an aspect above 1.8 counts as a view with an aspect of only 1.7.
    private const float VeryWideFrom = 1.8f, VeryWideViewHeight = 1364, VeryWideViewWidth = 1.7f * VeryWideViewHeight;

    public SceneObject? scroll, content;

    /// <summary>Has no effect.</summary>
    public float mult;
    public float Zpos = 100;

    /// <summary>In spite of the name, moves the parent of the scrolling object to x = 0 and to the depth <see cref="Zpos"/>.</summary>
    public bool setPosbyWorldAspect;

    /// <summary>Where the scrolling object was when the content last moved.</summary>
    private Vector3 followed;

    /// <summary>
    /// The size of the main camera's view in world units. For a very wide window, and without a main camera, the result is always the same
    /// size.
    /// </summary>
    public static (float height, float width) GetAspect()
    {
        if (Camera.Main is { Aspect: <= VeryWideFrom } camera) return (2 * camera.Size, 2 * camera.HalfWidth);
        return (VeryWideViewHeight, VeryWideViewWidth);
    }

    protected override void OnEnable()
    {
        if (setPosbyWorldAspect && scroll && scroll.Transform.Parent is { } page) page.LocalPosition = new(0, page.LocalPosition.y, Zpos);
    }

    protected override void OnUpdate()
    {
        if (!scroll || !content || scroll.Transform.LocalPosition == followed) return;
        followed = scroll.Transform.LocalPosition;
        content.Transform.LocalPosition = new(followed.x, content.Transform.LocalPosition.y, Zpos);
    }
}

/// <summary>Makes rectangles as large as the main camera's view.</summary>
public sealed class ZJ_SetRectFullScreen : Script
{
    public List<SceneObject?> arrGo = [];
    public bool Width = true, Height = true;

    protected override void OnStart()
    {
        Fit();
        Screen.Refitted += Fit;
    }

    protected override void OnDestroy() => Screen.Refitted -= Fit;

    private void Fit()
    {
        if (Camera.Main is not { } camera) return;
        foreach (var o in arrGo)
        {
            if (!o || o.Transform is not Rectangle rectangle) continue;
            if (Width) rectangle.SetSize(axis: 0, 2 * camera.HalfWidth);
            if (Height) rectangle.SetSize(axis: 1, 2 * camera.Size);
        }
    }
}

/// <summary>Holds the screen's diagonal in inches for graphs to read.</summary>
public sealed class ZJ_VOD_ScreenSize : Script
{
    public float screenSize;

    // A graph may read the value in its first state, before this object starts.
    protected override void OnWake() => screenSize = SysUtilsProxy.screenSize;
}

/// <summary>Keeps a rectangle at the same distance from its anchor however its parent is scaled.</summary>
public sealed class ZX_SetPositionEveryFrame : Script
{
    public Vector3 TargetLocalPosition;

    protected override void OnStart() => OnUpdate();

    protected override void OnUpdate()
    {
        // Only the scale of a parent that is a rectangle counts.
        var scale = Transform.Parent is Rectangle parent ? parent.LocalScale : Vector3.One;
        var place = TargetLocalPosition;
        for (var axis = 0; axis < 3; axis++)
            if (scale[axis] != 0) place[axis] /= scale[axis];

        // For a rectangle, At is the position from the anchor.
        Transform.At = place;
    }
}
