using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Loads everything that a game may need in the middle of a round while the fader still covers the scene, so that the game never stutters.
/// The characters are chosen at random, so all of them are loaded.
/// </summary>
public sealed class PreloadKit : InstantAction
{
    protected override void Work()
    {
        Assets.PreloadNow([.. Characters.Files, .. Assets.PathsIn(PipeFigure.WaterFrames), Hints.Template, Sparkles.Template]);
        var hand = Assets.Load<SceneObject>(Hints.Template)?.GetComponentsInChildren<Picture>(includeInactive: true) ?? [];
        foreach (var picture in Search.All<Picture>(includeInactive: true).Concat(hand)) picture.Sharpen();
        Font.Default.Prepare("0123456789");
        // The first letter that is asked for loads the strokes of all letters.
        _ = LetterStrokes.CentreLines("A");
        LSController.Rehearse();
    }
}
