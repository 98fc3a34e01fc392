using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Stores the scene of the next open game in the current game's category. When the current game is not among the open games of the category
/// map, stores the scene of the category map.
/// </summary>
public sealed class Omnix_GetNextGame : MachineAction
{
    public const string LoadedKey = "Omnix/LoadedGameList";
    private const string CategoryMap = "ICONS";

    public Var<string> nextSceneName = new();
    public string? nextGamePlayEvent, nextGameLockedEvent;

    public override void Enter()
    {
        (nextSceneName.Value, var icon, var locked) = Choose(IconsPool.Order);
        if (icon != "") NoteOpened(icon);
        StateMachine.Broadcast(locked ? nextGameLockedEvent : nextGamePlayEvent);
        Finish();
    }

    /// <summary>
    /// Chooses the next open game of the category. When the category has no other open game, the result is the current game, and locked is
    /// true. The icon is empty when the result is no other game.
    /// </summary>
    public static (string scene, string icon, bool locked) Choose(GamesOrder order)
    {
        // The list has the open games of the category map. A game that was started from another place may be missing.
        var open = IconNames.Split(IconsPool.FreeGamesOrder);
        if (!open.Contains(IconsPool.CurrentGame)) return (CategoryMap, "", false);

        var current = GameIndexData.Parse(IconsPool.CurrentGame);
        // Categories are numbered from 1.
        var category = order.category.ElementAtOrDefault(current.CategoryIndex - 1);
        if (category == null) return (CategoryMap, "", false);

        // order.vs has the scene for each game index. A stored layout may name games that order.vs does not have.
        var group = Array.FindAll(IconNames.GamesOf(category), name => IconNames.GameIndex(name) < order.vs.Count);
        var at = Array.FindIndex(group, name => IconNames.GameIndex(name) == current.GameIndex);
        if (at < 0) return (CategoryMap, "", false);

        for (var step = 1; step < group.Length; step++)
        {
            var icon = group[(at + step) % group.Length];
            // An icon has a name such as "12S", but the list of open games has "3>12" for game 12 of category 3.
            var next = current with { GameIndex = IconNames.GameIndex(icon) };
            if (!open.Contains(next.ToString())) continue;
            return (order.vs[next.GameIndex], icon, false);
        }
        return (order.vs[current.GameIndex], "", true);
    }

    /// <summary>Notes that a game was opened, for the markers of new games and for the favourites.</summary>
    public static void NoteOpened(string icon)
    {
        var opened = PlayerPrefs.GetString(LoadedKey);
        var index = IconNames.GameIndex(icon);
        // Each name in the list has a "_" before it, as in "_7H_12S". An old list may also end with "_".
        if (!IconNames.Split(opened).Any(name => IconNames.GameIndex(name) == index))
            PlayerPrefs.SetString(LoadedKey, $"{opened.TrimEnd('_')}_{icon}");
        FavouritesVariables.CountPlay(index);
    }
}

/// <summary>Tells that the game is about to reload its own scene.</summary>
public sealed class OnReloadSceneWithPipe : MachineAction
{
    static OnReloadSceneWithPipe() => Statics.OnReset(() => OnReloadScene = null);

    public static event Action? OnReloadScene;

    public override void Enter()
    {
        OnReloadScene.Raise();
        Finish();
    }
}
