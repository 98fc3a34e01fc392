using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.UI;

/// <summary>A place or scale for four shapes of the screen; those between are blended.</summary>
public sealed class AspectData
{
    public Vector3 Aspect4x3, Aspect16x10, Aspect16x9, Aspect19x9;

    /// <summary>The main camera's width by its height.</summary>
    public float Aspect => TransformExtension.ScreenAspect;
}
