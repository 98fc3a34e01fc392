using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Makes ready, behind the fader, what a game may ask for in the middle of a round: the cast, which is drawn by chance, hidden
/// pictures, digits, strokes and the choice of letters.
/// </summary>
public sealed class PreloadKit : InstantAction
{
    protected override void Work()
    {
        Assets.PreloadNow([.. Characters.Files, .. Assets.PathsIn(PipeFigure.WaterFrames), Hints.Template, Sparkles.Template]);
        var hand = Assets.Load<SceneObject>(Hints.Template)?.GetComponentsInChildren<Picture>(includeInactive: true) ?? [];
        foreach (var picture in Search.All<Picture>(includeInactive: true).Concat(hand)) picture.Sharpen();
        Font.Default.Prepare("0123456789");
        _ = LetterStrokes.CentreLines("A");
        LSController.Rehearse();
    }
}
