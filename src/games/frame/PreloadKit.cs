using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>Begins to read, on other threads, what any game may ask for in the middle of a frame.</summary>
public sealed class PreloadKit : InstantAction
{
    protected override void Work()
    {
        Assets.Preload(Hints.Template, Sparkles.Template);
        Characters.Preload();
    }
}
