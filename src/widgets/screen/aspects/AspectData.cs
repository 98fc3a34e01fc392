using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.UI;

/// <summary>
/// Holds a position or a scale for four shapes of the screen. For a shape between two of them, <see cref="TransformExtension"/> blends the
/// two values. For a shape that is left out, the object keeps its own position or scale.
/// </summary>
public sealed class AspectData
{
    public Vector3? Aspect4x3, Aspect16x10, Aspect16x9, Aspect19x9;

    /// <summary>The width of the main camera's view, divided by its height.</summary>
    public float Aspect => TransformExtension.ScreenAspect;
}
