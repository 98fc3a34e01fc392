using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Spreads the boards anew when the window changes in the middle of a round, so that no letter is cut off.</summary>
public sealed class BoardsFit : ScreenFit
{
    /// <summary>The first board hangs in the middle, and the boards are a sixth of the view's width apart.</summary>
    public static float PlaceOf(int board, float halfWidth) => halfWidth / 3 * board;

    /// <summary>In a narrow view the boards hang closer together, so they are smaller.</summary>
    public static float ScaleFor(float aspect) => aspect >= 1.5f ? 0.8f : 0.6f;

    public override void Align()
    {
        if (Camera.Main is not { } view) return;
        // The camera may be zoomed in, because the hero is flying.
        var halfWidth = new WholeView(view).Size * view.Aspect;
        var scale = ScaleFor(view.Aspect);
        foreach (var (index, board) in Transform.Children.Index())
        {
            board.SetLocalX(PlaceOf(index, halfWidth));
            board.LocalScale = new(scale, scale, 1);
        }
    }
}
