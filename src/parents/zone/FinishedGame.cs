using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

/// <summary>The scene of the game that was just finished. The name is empty when that scene was not a game.</summary>
public static class QJ_ParentZoneCurrentGame
{
    static QJ_ParentZoneCurrentGame() => Statics.OnReset(() => CurrentSceneName = "");

    public static string CurrentSceneName { get; internal set; } = "";

    public static void GetActiveScene()
    {
        var scene = Scenes.Active?.Name ?? "";
        var isGame = IconsPool.Order.vs.Contains(scene);
        CurrentSceneName = isGame ? scene : "";
    }
}

/// <summary>The category for which the finished game counts.</summary>
public static class QJ_ParentZoneCurrentCategory
{
    static QJ_ParentZoneCurrentCategory() => Statics.OnReset(() => CurrentCategoryName = "");

    public static string CurrentCategoryName { get; internal set; } = "";

    public static void GetActiveCategory() => CurrentCategoryName = PlayerPrefs.GetString("Omnix/curCategory");
}
