using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// While the fader still covers the scene, loads and draws everything that the game may need later.
/// The characters are chosen at random, so all of them are loaded.
/// </summary>
public sealed class PreloadKit : InstantAction
{
    protected override void Work()
    {
        Assets.PreloadNow([.. Characters.Files, .. Assets.PathsIn(PipeFigure.WaterFrames), Hints.Template, Sparkles.Template]);
        var hand = Assets.Load<SceneObject>(Hints.Template)?.GetComponentsInChildren<Picture>(includeInactive: true) ?? [];
        // Sharpen draws a picture at its present size.
        foreach (var picture in Search.All<Picture>(includeInactive: true).Concat(hand)) picture.Sharpen();
        Font.Default.Prepare("0123456789");
        // The first letter that is asked for loads the strokes of all letters.
        _ = LetterStrokes.CentreLines("A");
        LSController.Rehearse();
    }
}
