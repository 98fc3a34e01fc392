using Kelvo.ToolKit.UI;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Moves its object to the position that is set for the present shape of the window.</summary>
public sealed class PositionCorrection : ScreenFit
{
    public AspectData AspectData = new();

    public override void Align() => Transform.SetPositionDependOnAspect(AspectData);
}
