using Kelvo.Engine;
using Kelvo.ToolKit.UI;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Gives its object one of four scales, by the shape of the screen.</summary>
public sealed class ScaleCorrection : ScreenFit
{
    public AspectData AspectData =
        new() { Aspect4x3 = Vector3.One, Aspect16x10 = Vector3.One, Aspect16x9 = Vector3.One, Aspect19x9 = Vector3.One };

    public override void Align() => Transform.SetScaleDependOnAspect(AspectData);
}
