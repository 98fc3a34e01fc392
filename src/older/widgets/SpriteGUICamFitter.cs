using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The sprite menus cover the edges of the screen. This component moves and zooms its camera so that the target fills the rest of the
/// screen.
/// </summary>
public sealed class SpriteGUICamFitter : Script
{
    /// <summary>Menus at the four edges.</summary>
    public SpriteGUIWidget? AnchorUp, AnchorDown, AnchorLeft, AnchorRight;

    /// <summary>
    /// How far the menus cover the screen. With 1 a menu covers it up to the menu's inner edge, with 0 only up to the menu's middle.
    /// </summary>
    public float MarginUp = 1, MarginDown = 1, MarginLeft = 1, MarginRight = 1;

    /// <summary>The camera that shows the menus.</summary>
    public Camera? GUI_Camera;

    /// <summary>The part of the world to show.</summary>
    public Rect TargetRect;

    private Camera? cam;

    protected override void OnWake() => cam = GetComponent<Camera>();

    protected override void OnBeforeCull(Camera camera)
    {
        if (!cam || !GUI_Camera || TargetRect.Size == Vector2.Zero) return;
        var view = cam.Viewport;
        var free = FreeArea();
        // Menus that cover everything leave nothing to fit into.
        if (free.width <= 0 || free.height <= 0) return;
        // This is where the target lies in the view now.
        var target = OnViewport(cam, TargetRect.ToBounds(), Matrix4.Identity);
        // If the target is now half as large as the free area, the next view shows half as much as this view.
        var zoom = target.Size.Div(free.Size);
        var roomForMenus = Vector2.Scale(free.Min - view.Min, zoom);
        var nextView = new Rect(target.Min - roomForMenus, Vector2.Scale(view.Size, zoom));
        const float distanceInFront = 0;
        var bottom = cam.ViewportToWorld(new(nextView.Center.x, nextView.YMin, distanceInFront));
        var top = cam.ViewportToWorld(new(nextView.Center.x, nextView.YMax, distanceInFront));
        var height = (top - bottom).Magnitude;
        if (height <= 0 || !float.IsFinite(height)) return;
        // Both points have the distance 0 in front of the camera, so it moves neither nearer nor farther.
        cam.Transform.Position = (bottom + top) / 2;
        // Only the height decides the zoom, so a wide target can reach under the menus at the sides.
        cam.Size = height / 2;
    }

    private Rect FreeArea()
    {
        var free = cam!.Viewport;
        if (AnchorUp) free.YMax = MathF.Min(free.YMax, Edge(AnchorUp, -MarginUp).y);
        if (AnchorDown) free.YMin = MathF.Max(free.YMin, Edge(AnchorDown, MarginDown).y);
        if (AnchorRight) free.XMax = MathF.Min(free.XMax, Edge(AnchorRight, -MarginRight).x);
        if (AnchorLeft) free.XMin = MathF.Max(free.XMin, Edge(AnchorLeft, MarginLeft).x);
        return free;
    }

    private Vector2 Edge(SpriteGUIWidget anchor, float margin)
    {
        var box = OnViewport(GUI_Camera!, anchor.GetBounds(), anchor.Transform.LocalToWorld);
        return box.Center + box.Size / 2 * margin;
    }

    /// <summary>The rectangle around a box as the camera sees it.</summary>
    private static Rect OnViewport(Camera camera, Bounds box, in Matrix4 toWorld)
    {
        Vector2 low = Vector2.One * float.PositiveInfinity, high = -low;
        // Each bit of a corner's number chooses a side on one axis.
        for (var corner = 0; corner < 8; corner++)
        {
            var local = box.vertex(corner & 1, corner >> 1 & 1, corner >> 2);
            Vector2 point = camera.WorldToViewport(toWorld.MultiplyPoint3x4(local));
            low = Vector2.Min(low, point);
            high = Vector2.Max(high, point);
        }
        return new(low, high - low);
    }
}
