using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Parents;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Tells the frame, the graph around every game, that the round is won. The frame answers with the next "Game/Round", or with the
/// celebration.
/// </summary>
public sealed class RoundWon : InstantAction
{
    protected override void Work()
    {
        Wish.Forget();
        StateMachine.Broadcast("Game/RoundWon");
    }
}

/// <summary>
/// For the frame: says the instruction of the game as soon as the fader lifts. The sounds in the folder "_INSTRUCTIONS" are named after the
/// scenes of the games.
/// </summary>
public sealed class SayInstruction : InstantAction
{
    internal static string Line => $"_INSTRUCTIONS/{SceneManager.CurrentName}";

    protected override void Work() => Narrator.Instruct(Line, covered: () => SceneManager.IsLoading);
}

/// <summary>
/// For the frame: makes the instruction the wish of a new round. Until the game has a wish of its own, a child who waits hears the
/// instruction again.
/// </summary>
public sealed class KeepInstruction : InstantAction
{
    protected override void Work() => Wish.Set(SayInstruction.Line);
}

/// <summary>For the frame: records the win in the game's own category, no matter from which map or page the game was opened.</summary>
public sealed class RecordFinish : InstantAction
{
    protected override void Work()
    {
        var game = SceneManager.CurrentName;
        if (GamesOrder.Instance.CategoryOf(game) is { } category) QJ_ParentZoneController.NoteFinish(game, category);
    }
}
