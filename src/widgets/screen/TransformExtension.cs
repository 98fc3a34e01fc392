using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Sets single coordinates of a position, and scales objects for the screen.</summary>
public static partial class TransformExtension
{
    static TransformExtension() => Statics.OnReset(() => ScaleFitted = null);

    /// <summary>Raised when an object was scaled for the screen. The new scale is its scale at rest.</summary>
    public static event Action<Transform>? ScaleFitted;

    public static void SetLocalX(this Transform transform, float x) => transform.LocalPosition = transform.LocalPosition with { x = x };
    public static void SetLocalZ(this Transform transform, float z) => transform.LocalPosition = transform.LocalPosition with { z = z };
    public static void SetLocalXY(this Transform transform, float x, float y) =>
        transform.LocalPosition = transform.LocalPosition with { x = x, y = y };
    public static void SetLocalXY(this Transform transform, Vector2 xy) => transform.SetLocalXY(xy.x, xy.y);

    public static void SetWorldX(this Transform transform, float x) => transform.Position = transform.Position with { x = x };
    public static void SetWorldY(this Transform transform, float y) => transform.Position = transform.Position with { y = y };
    public static void SetWorldZ(this Transform transform, float z) => transform.Position = transform.Position with { z = z };
    public static void SetWorldXY(this Transform transform, float x, float y) =>
        transform.Position = transform.Position with { x = x, y = y };
    public static void SetWorldXY(this Transform transform, Vector2 xy) => transform.SetWorldXY(xy.x, xy.y);

    /// <summary>Returns the local scale. For an object that still grows in, this is the scale at the end of its growth.</summary>
    public static Vector3 FullScale(this Transform transform) => transform.GetComponent<IGrowsIn>()?.FullScale ?? transform.LocalScale;

    /// <summary>Scales an object for the screen. Components that change the scale for a while return to this scale.</summary>
    public static void FitScale(this Transform transform, Vector3 scale)
    {
        transform.LocalScale = scale;
        ScaleFitted.Raise(transform);
    }
}
