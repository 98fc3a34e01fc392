using Kelvo.Engine;
using Kelvo.ToolKit.UI;

namespace Kelvo.ToolKit.Widgets;

public static partial class TransformExtension
{
    /// <summary>The width of the main camera's view, divided by its height. Without a main camera, the window counts.</summary>
    public static float ScreenAspect => Camera.Main is { } camera ? camera.Aspect : (float)Screen.Width / Screen.Height;

    public static void SetPositionDependOnAspect(this Transform transform, AspectData aspect) =>
        transform.LocalPosition = Blend(aspect, transform.LocalPosition);

    /// <summary>Sets the scale along x and y. The scale along z is always 1.</summary>
    public static void SetScaleDependOnAspect(this Transform transform, AspectData aspect) =>
        transform.FitScale(Blend(aspect, transform.LocalScale) with { z = 1 });

    /// <summary>Blends between four values, which are meant for screens of 4:3, 3:2, 16:9 and 19.5:9.</summary>
    public static Vector3 Magic(float aspect, Vector3 pad, Vector3 p4, Vector3 p5, Vector3 iPhX) => aspect switch
    {
        // Each divisor is the difference between two neighbouring aspect ratios.
        < 1.5f => Vector3.Lerp(pad, p4, (aspect - 1.33f) / 0.17f),
        < 1.778f => Vector3.Lerp(p4, p5, (aspect - 1.5f) / 0.278f),
        _ => Vector3.Lerp(p5, iPhX, (aspect - 1.778f) / 0.388f),
    };

    private static Vector3 Blend(AspectData a, Vector3 own)
    {
        // The object's own value is stored, because the object is about to get another one.
        var pad = a.Aspect4x3 ??= own;
        // Despite its name, Aspect16x10 is used as the value for a screen of 3:2.
        var p4 = a.Aspect16x10 ??= own;
        var p5 = a.Aspect16x9 ??= own;
        var iPhX = a.Aspect19x9 ??= own;
        return Magic(a.Aspect, pad, p4, p5, iPhX);
    }
}
