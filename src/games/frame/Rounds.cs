using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Tells the frame, the graph around every game, that the round is won. The frame answers with the next "Game/Round", or with the
/// celebration. What the game asked for last is done, so until it asks anew the instruction is the wish again.
/// </summary>
public sealed class RoundWon : InstantAction
{
    protected override void Work()
    {
        Wish.Set(SayInstruction.Line);
        StateMachine.Broadcast("Game/RoundWon");
    }
}

/// <summary>For the frame: says the line of "_INSTRUCTIONS" that is named like the game, when the fader lifts.</summary>
public sealed class SayInstruction : InstantAction
{
    internal static string Line => $"_INSTRUCTIONS/{SceneManager.CurrentName}";

    protected override void Work()
    {
        Wish.Set(Line);
        Narrator.Instruct(Line, () => SceneManager.IsLoading);
    }
}

/// <summary>For the frame: counts the win for the game's own category, from whichever map or page it was opened.</summary>
public sealed class RecordFinish : InstantAction
{
    protected override void Work()
    {
        var game = SceneManager.CurrentName;
        if (GamesOrder.Instance.CategoryOf(game) is { } category) PlayRecord.Add(game, category);
    }
}
