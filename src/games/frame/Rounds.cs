using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Parents;

namespace Kelvo.ToolKit.Games;

/// <summary>Tells the frame that the round is won. It answers with the next "Game/Round", or with the celebration.</summary>
public sealed class RoundWon : InstantAction
{
    protected override void Work() => StateMachine.Broadcast("Game/RoundWon");
}

/// <summary>For the frame: says the line of "_INSTRUCTIONS" that is named like the game, when the fader lifts.</summary>
public sealed class SayInstruction : InstantAction
{
    protected override void Work()
    {
        var line = $"_INSTRUCTIONS/{SceneManager.CurrentName}";
        Wish.Set(line);
        Narrator.Instruct(line, () => SceneManager.IsLoading);
    }
}

/// <summary>For the frame: counts the won game for the parents' zone.</summary>
public sealed class RecordFinish : InstantAction
{
    private const string CurrentCategory = "Omnix/curCategory";

    protected override void Work()
    {
        // A game counts for its own category: the food map has no pages, and the page of the favourites has no medal.
        var page = PlayerPrefs.GetString(CurrentCategory);
        PlayerPrefs.SetString(CurrentCategory, GamesOrder.Instance.CategoryOf(SceneManager.CurrentName) ?? "");
        QJ_ParentZoneController.ListenerFinishGame();
        if (CurrentMapName.Get() != CurrentMapName.Default) PlayerPrefs.SetString(CurrentCategory, page);
    }
}
