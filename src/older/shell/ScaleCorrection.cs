using Kelvo.Engine;
using Kelvo.ToolKit.UI;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Gives its object one of four scales, by the shape of the screen.</summary>
public sealed class ScaleCorrection : ScreenFit
{
    public AspectData AspectData = new();

    public override void Align() => Transform.SetScaleDependOnAspect(AspectData);
}
