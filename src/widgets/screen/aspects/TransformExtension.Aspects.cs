using Kelvo.Engine;
using Kelvo.ToolKit.UI;

namespace Kelvo.ToolKit.Widgets;

public static partial class TransformExtension
{
    /// <summary>The width by the height of the main camera, or of the window without one.</summary>
    public static float ScreenAspect => Camera.Main is { } camera ? camera.Aspect : (float)Screen.Width / Screen.Height;

    public static void SetPositionDependOnAspect(this Transform transform, AspectData aspect) => transform.LocalPosition = Blend(aspect);

    /// <summary>The depth stays 1.</summary>
    public static void SetScaleDependOnAspect(this Transform transform, AspectData aspect) =>
        transform.LocalScale = Blend(aspect) with { z = 1 };

    /// <summary>The values go from 4:3 over 3:2 and 16:9 to 19.5:9.</summary>
    public static Vector3 Magic(float aspect, Vector3 pad, Vector3 p4, Vector3 p5, Vector3 iPhX) => aspect switch
    {
        < 1.5f => Vector3.Lerp(pad, p4, (aspect - 1.33f) / 0.17f),
        < 1.778f => Vector3.Lerp(p4, p5, (aspect - 1.5f) / 0.278f),
        _ => Vector3.Lerp(p5, iPhX, (aspect - 1.778f) / 0.388f),
    };

    // The value that is named after 16:10 counts at 3:2.
    private static Vector3 Blend(AspectData a) => Magic(a.Aspect, a.Aspect4x3, a.Aspect16x10, a.Aspect16x9, a.Aspect19x9);
}
