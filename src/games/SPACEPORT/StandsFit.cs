using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Makes the row of platforms as large as the window allows. The row grows downwards, away from the saucer.</summary>
public sealed class StandsFit : ScreenFit
{
    /// <summary>The y of the row's upper edge, which stays in place. The middle of the view has the y 0.</summary>
    private const float Roof = -180;

    /// <summary>Measures of the row at scale 1.</summary>
    private const float HalfWidth = 1024, OriginBelowRoof = 196, Height = 400;
    private const float Largest = 1.32f;

    public override void Align()
    {
        if (Camera.Main?.HalfView() is not { } view) return;
        var roomBelowRoof = view.y + Roof;
        var scale = Math.Clamp(MathF.Min(view.x / HalfWidth, roomBelowRoof / Height), 1, Largest);
        Scale(scale);
        Transform.Position = Transform.Position with { y = Roof - OriginBelowRoof * scale };
    }
}
