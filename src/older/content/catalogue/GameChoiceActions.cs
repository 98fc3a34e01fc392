using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Content;

/// <summary>Runs on a map icon. Stores the name of the icon's scene and counts the play.</summary>
public sealed class QV_GetGameName : MachineAction
{
    public Var<string> sceneName = new();
    public GamesOrder? gamesOrder;

    public override void Enter()
    {
        // The icon's first child holds the picture, and the picture's name is the game index.
        var thisSceneIndex = IconNames.Number(Owner.Transform.GetChild(0).GetChild(0).Name);
        sceneName.Value = (gamesOrder ?? IconsPool.Order).vs[thisSceneIndex];
        FavouritesVariables.CountPlay(thisSceneIndex);
        Finish();
    }
}

/// <summary>Stores the name of the scene with a game index, counts the play and makes the game's category the current one.</summary>
public sealed class ZX_GetFreeGameName : MachineAction
{
    public Var<string> sceneName = new(), freeGameName = "";
    public GamesOrder? gamesOrder;

    public override void Enter()
    {
        var order = gamesOrder ?? IconsPool.Order;
        var gameIndex = IconNames.Number(freeGameName.Value);
        var scene = order.vs[gameIndex];
        sceneName.Value = scene;
        FavouritesVariables.CountPlay(gameIndex);
        // HelperData knows the category page that shows the game. It may not have read the stored pages yet. The game's own category is
        // then used.
        var category = ZX_AnalyticsController.instance.HelperData?.GetMiniGameCategory(scene) ?? order.CategoryOf(scene);
        PlayerPrefs.SetString("Omnix/curCategory", category);
        // Other code looks the category number up in the shared list. The number must therefore not come from this action's own list.
        IconsPool.CurrentCategory = FormattableString.Invariant($"{IconsPool.Order.CategoryNumber(category)}");
        Finish();
    }
}
