using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Makes the row of platforms as large as the window allows. The row grows downwards, away from the saucer.</summary>
public sealed class StandsFit : ScreenFit
{
    private const float HalfWidth = 1024, Roof = -180, RoofToMiddle = 196, Height = 400, Largest = 1.32f;

    public override void Align()
    {
        if (Camera.Main?.HalfView() is not { } view) return;
        var scale = Math.Clamp(MathF.Min(view.x / HalfWidth, (view.y + Roof) / Height), 1, Largest);
        Scale(scale);
        Transform.Position = Transform.Position with { y = Roof - RoofToMiddle * scale };
    }
}
