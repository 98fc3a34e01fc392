using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

public sealed partial class FocusOn
{
    private const float LeastFreeShare = 0.05f;

    private Indents banners;

    /// <summary>Without a given camera, this is the camera above the banners, such as the camera of an overlay canvas.</summary>
    private Camera BannerCamera
    {
        get
        {
            if (UICamera) return UICamera;
            List<SceneObject?> all = [.. ObjectsBannerUp, .. ObjectsBannerDown, .. ObjectsBannerLeft, .. ObjectsBannerRight];
            // A canvas that is no longer an overlay still has its camera, but switched off.
            return all.Find(banner => banner)?.GetComponentInParents<Camera>() is { Enabled: true } above ? above : Camera;
        }
    }

    /// <summary>Measures how far the banners reach into the view from each edge.</summary>
    public void CalculateBannersSize()
    {
        var seeing = BannerCamera;
        var view = new Bounds(seeing.Transform.Position, new Vector3(seeing.Aspect, 1) * (2 * seeing.Size));
        var left = FocusBoxes.OfBanners(ObjectsBannerLeft)?.Max.x ?? view.Min.x;
        var right = FocusBoxes.OfBanners(ObjectsBannerRight)?.Min.x ?? view.Max.x;
        var down = FocusBoxes.OfBanners(ObjectsBannerDown)?.Max.y ?? view.Min.y;
        var up = FocusBoxes.OfBanners(ObjectsBannerUp)?.Min.y ?? view.Max.y;
        banners = new(
            Left: (left - view.Min.x) / view.Size.x,
            Right: (view.Max.x - right) / view.Size.x,
            Down: (down - view.Min.y) / view.Size.y,
            Up: (view.Max.y - up) / view.Size.y);
    }

    private CameraState Frame(Bounds? given)
    {
        var share = IsSmallScreen ? ObjectSpaceSmall : ObjectSpace;
        // A scene has to set both shares. A missing share is reported on every screen, also on screens that use the other share.
        if (ObjectSpace == 0 || ObjectSpaceSmall == 0) EngineConsole.Error("FocusOn Error: size = 0", this);
        if (share <= 0) return StayHere();
        if (given == null && ObjectsForFocus.Count == 0) return Refuse("FocusOn Error: objectsFor Focus array is empty");
        var box = given ?? FocusBoxes.OfObjects(ObjectsForFocus, !DontCheckChildInObjects, NeedCutCornersOnRotatedBounds) ?? default;
        var hasExtent = box.extents.x > 0 || box.extents.y > 0;
        if (!hasExtent) return Refuse("FocusOn Error: there is nothing to frame");

        CalculateBannersSize();
        var indents = default(Indents);
        if (UseUISpace) indents = indents.Max(banners);
        if (UseSafeArea) indents = indents.Max(Indents.OfSafeArea);
        var free = Vector2.Max(new(1 - indents.Left - indents.Right, 1 - indents.Up - indents.Down), Vector2.One * LeastFreeShare);
        var sizeForHeight = box.extents.y / free.y;
        var sizeForWidth = box.extents.x / Camera.Aspect / free.x;
        var size = MathF.Max(sizeForHeight, sizeForWidth) / share;
        Vector2 offset = IsSmallScreen ? new(HorizontalOffsetSmall, VerticalOffsetSmall) : new(HorizontalOffset, VerticalOffset);
        // The objects appear further left when the camera moves right. So the camera moves towards the wider indent, and against the
        // offset.
        var shift = new Vector2(indents.Right - indents.Left, indents.Up - indents.Down) - offset;
        var centre = box.center.To2D() + shift.Mul(new Vector2(Camera.Aspect, 1)) * size;
        return new(centre.To3D(Transform.Position.z), size);
    }

    private CameraState Refuse(string why)
    {
        EngineConsole.Error(why, this);
        return StayHere();
    }

    /// <summary>With its present state as the goal, the camera does not move.</summary>
    private CameraState StayHere() => SaveCamera();

    /// <summary>How far the view is covered from each edge, as a share of its width or height.</summary>
    private readonly record struct Indents(float Left, float Right, float Down, float Up)
    {
        public static Indents OfSafeArea => new(Screen.SafeArea.XMin / Screen.Width, 1 - Screen.SafeArea.XMax / Screen.Width,
            Screen.SafeArea.YMin / Screen.Height, 1 - Screen.SafeArea.YMax / Screen.Height);

        public Indents Max(Indents other) =>
            new(MathF.Max(Left, other.Left), MathF.Max(Right, other.Right), MathF.Max(Down, other.Down), MathF.Max(Up, other.Up));
    }
}
