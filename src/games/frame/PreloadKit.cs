using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Reads, behind the fader, what a game may ask for in the middle of a round (its cast is drawn by chance), and has its hidden
/// pictures drawn.
/// </summary>
public sealed class PreloadKit : InstantAction
{
    protected override void Work()
    {
        Assets.PreloadNow([.. Characters.Files, .. Assets.PathsIn(PipeFigure.WaterFrames), Hints.Template, Sparkles.Template]);
        foreach (var picture in Search.All<Picture>(includeInactive: true)) picture.Sharpen();
    }
}
