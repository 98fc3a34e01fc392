using Kelvo.ToolKit.UI;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Stands where the window's shape wants it.</summary>
public sealed class PositionCorrection : ScreenFit
{
    public AspectData AspectData = new();

    public override void Align() => Transform.SetPositionDependOnAspect(AspectData);
}
