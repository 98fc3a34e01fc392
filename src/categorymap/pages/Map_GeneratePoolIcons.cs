using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Makes a place for every icon that the pages may show, and lists the games that are open to the child.</summary>
[AlsoNamed("GameIconMaker")]
public sealed class Map_GeneratePoolIcons : NewIconController1, IFavouriteIcons
{
    public string IconsContainerPath = IconsPool.IconsContainerPath, PlacesContainerPath = IconsPool.PlacesContainerPath;
    /// <summary>The list of games. Null stands for the shared list.</summary>
    public GamesOrder? GamesOrder;
    /// <summary>The parent of the pages that are not shown.</summary>
    public SceneObject? CategoriesContainer;
    /// <summary>The parent of the strip's tiles.</summary>
    public SceneObject? CategoriesButtons;

    private readonly List<string> favouriteIconsQueue = [];

    public void AddNewFavouriteIcon(string key)
    {
        favouriteIconsQueue.Add(key);
        // During a game, the new icon has to wait.
        if (Scenes.Active?.Name == QJ_SceneLoader.MapSceneName) UpdateFavouritesQueue();
    }

    public static bool GetGameIcon(Transform parent, string name, string picturesPath, string framesPath, out SceneObject? place)
    {
        place = IconsPool.CreatePlace(name, parent, picturesPath, framesPath);
        return place != null;
    }

    protected override void OnWake() => Globals.Set(FavouritesVariables.PoolGlobal, SceneObject);

    protected override void OnStart()
    {
        // The base class reads which games the child has opened.
        Init();
        IconsPool.PoolSceneObject = Transform;
        if (GamesOrder) IconsPool.Order = GamesOrder;
        IconsPool.IconsList.RemoveAll(place => !place);
        PageLayouts.Store();
        var categories = IconsPool.Order.category.Prepend(IconNames.Favourites).Distinct();
        LoadIcons(categories.SelectMany(IconNames.GamesOf));
        Scenes.Loaded += OnLoaded;
        StartRoutine(ListOpenGames());
        StartRoutine(AnnounceIcons());
    }

    protected override void OnDestroy() => Scenes.Loaded -= OnLoaded;

    /// <summary>Tells the state machines that the map has all its icons.</summary>
    private static IEnumerator AnnounceIcons()
    {
        // The state machines start later in this frame than the pool.
        yield return null;
        StateMachine.Broadcast("Omnix/UnFaded");
    }

    private void OnLoaded(Scene scene, LoadMode mode)
    {
        if (scene.Name != QJ_SceneLoader.MapSceneName) return;
        UpdateFavouritesQueue();
        StartRoutine(ListOpenGames());
    }

    private void UpdateFavouritesQueue()
    {
        LoadIcons(favouriteIconsQueue);
        favouriteIconsQueue.Clear();
    }

    private void LoadIcons(IEnumerable<string> names)
    {
        foreach (var name in names)
            if (GetGameIcon(Transform, name, IconsContainerPath, PlacesContainerPath, out var place)) IconsPool.IconsList.Add(place!);
    }

    private IEnumerator ListOpenGames()
    {
        // A map may show its strip and its pages only after an intro.
        while (!ArePagesShown()) yield return null;
        // They start later in this frame.
        yield return null;
        // A category's tile and its page have the same name. The page on show is beside the container, so all pages are searched from the
        // container's parent.
        var allPages = CategoriesContainer!.Transform.Parent;
        var order = IconsPool.Order;
        var openGames =
            from tile in CategoriesButtons!.Transform.Children
            from place in allPages?.FindDescendant(tile.Name)?.Children ?? []
            let game = IconNames.GameIndex(place.Name)
            where game >= 0 && game < order.vs.Count
            select new GameIndexData(order.CategoryNumber(tile.Name), game);
        IconsPool.FreeGamesOrder = string.Join('_', openGames);
        EngineConsole.Log(IconsPool.FreeGamesOrder);
    }

    private bool ArePagesShown()
    {
        if (!CategoriesContainer) CategoriesContainer = Search.Find("ICONS_PLACES/CONTAINER");
        if (!CategoriesButtons) CategoriesButtons = Search.Find("CATEGORY/SCROLL_BAR/SCROLL_CONTROL");
        return CategoriesContainer is { ActiveInHierarchy: true } && CategoriesButtons is { ActiveInHierarchy: true };
    }
}
