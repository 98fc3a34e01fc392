using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Scales its object with the camera's size. The object then looks equally large on the screen under every camera.</summary>
public sealed class ChangeScaleDependsOnAspect : ScreenFit
{
    private const float UsualCameraSize = 768;

    public override void Align()
    {
        if (Camera.Main is { } camera) Scale(camera.Size / UsualCameraSize);
    }
}

/// <summary>Shrinks its object in windows that show less than <see cref="Width"/>.</summary>
public sealed class NarrowWindowFit : ScreenFit
{
    public float Width;

    public override void Align()
    {
        if (Camera.Main is { } camera) Scale(Math.Min(1, 2 * camera.HalfWidth / Width));
    }
}

/// <summary>
/// Scales a menu with the camera's size and by a factor for the screen's shape. Factors are given for four shapes, and blended in between.
/// </summary>
public sealed class MenuScalerOnCameraParameters : ScreenFit
{
    private const float aspect4x3 = 1.3334f, aspect16x10 = 1.6f, aspect16x9 = 1.7778f, aspect19x9 = 2.1111f;

    /// <summary>The camera's size at which the menu was laid out.</summary>
    public float DefaultCameraSize = 768;
    public float Scale4x3 = 1, Scale16x10 = 1, Scale16x9 = 1, Scale19x9 = 1;

    /// <summary>The width of the menu. The menu shrinks when the window is narrower. With 0 it never shrinks and may be cut off.</summary>
    public float Width;

    public override void Align()
    {
        if (Camera.Main is not { } camera) return;
        var scale = camera.Size * Factor(camera.Aspect) / DefaultCameraSize;
        Scale(Width > 0 ? Math.Min(scale, 2 * camera.HalfWidth / Width) : scale);
    }

    private float Factor(float aspect) => aspect switch
    {
        < aspect16x10 => Blend(Scale4x3, Scale16x10, aspect4x3, aspect16x10, aspect),
        < aspect16x9 => Blend(Scale16x10, Scale16x9, aspect16x10, aspect16x9, aspect),
        _ => Blend(Scale16x9, Scale19x9, aspect16x9, aspect19x9, aspect),
    };

    private static float Blend(float first, float second, float from, float to, float aspect) =>
        Mathf.Lerp(first, second, (aspect - from) / (to - from));
}
