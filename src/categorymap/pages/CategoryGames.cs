using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// An icon on a page. A tap opens the icon's game, and counts the game for the favourites and for the markers of new games. The icon's name
/// tells the game's index.
/// </summary>
public sealed class CategoryIcon : LoadLevelButton
{
    /// <summary>If the finger has moved further than this, it was a swipe and not a tap.</summary>
    internal const float SwipeDistance = 100;

    private Vector2 pressedAt;

    /// <summary>True once the finger has made a swipe since the press, even when it has come back.</summary>
    private bool wasSwiped;

    /// <summary>
    /// An icon that has moved further than this does not open its game. The distance is short, because a page that is pulled past its end
    /// moves only a little.
    /// </summary>
    protected override float DragDistance => 25;

    /// <summary>The icon may be pressed while it hops, and then its present scale is not the resting scale.</summary>
    protected override Vector3 RestingScale => InitialScale;

    protected override void DoStart()
    {
        levelName = IconsPool.Order.vs.ElementAtOrDefault(IconNames.GameIndex(Name)) ?? "";
        soundName = levelName;
        base.DoStart();
    }

    protected override void OnMouseDownUI()
    {
        base.OnMouseDownUI();
        pressedAt = Finger.Point;
        wasSwiped = false;
    }

    protected override void OnTouch()
    {
        WatchFinger();
        // A finger that was put down while the pages slid does not move the page, so the icon may still be below the finger after a swipe.
        if (!wasSwiped) base.OnTouch();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        WatchFinger();
    }

    protected override void OnChosen()
    {
        Omnix_GetNextGame.NoteOpened(Name);
        ReportTap(ZX_NotifyAnalyticsWithMinigameTapArgs.Describe(Transform));
    }

    private void WatchFinger() => wasSwiped |= Vector2.Distance(pressedAt, Finger.Point) > SwipeDistance;
}

/// <summary>
/// After a game from the category map comes the next open game of the same page. When there is no other, the next page follows.
/// </summary>
public sealed class CategoryRoute : Script, IGameRoute
{
    /// <summary>The answer of <see cref="ChooseNext"/>. The child may still go back to the map before this game opens.</summary>
    private (string scene, string icon, string category)? next;

    public string? ChooseNext()
    {
        next = null;
        if (CurrentMapName.Get() != QJ_SceneLoader.MapSceneName) return null;
        var order = IconsPool.Order;
        // The list is made when the map opens. It has an entry for each icon on each page, so a favourite game has two entries.
        var openGames = IconNames.Split(IconsPool.FreeGamesOrder);
        var at = openGames.IndexOf(IconsPool.CurrentGame);
        if (at < 0) return null;

        var (scene, icon, _) = Omnix_GetNextGame.Choose(order);
        var isAlone = icon == "";
        // Each play changes the order of the favourites, so the choice could skip one. openGames still has the old order.
        var isFavourite = CategoryOrder.Current == IconNames.Favourites;
        next = isAlone || isFavourite
            ? Read(order, openGames[(at + 1) % openGames.Length])
            : (scene, icon, CategoryOrder.Current);
        return next?.scene;
    }

    protected override void OnWake()
    {
        Scenes.Opening += NoteOpened;
        Scenes.Loaded += NoteLoaded;
    }

    protected override void OnDestroy()
    {
        Scenes.Opening -= NoteOpened;
        Scenes.Loaded -= NoteLoaded;
    }

    private static (string scene, string icon, string category) Read(GamesOrder order, string openGame)
    {
        var game = GameIndexData.Parse(openGame);
        // An icon's name is the game's index and a letter for the icon's size. Any size will do.
        var icon = FormattableString.Invariant($"{game.GameIndex}S");
        // Categories are numbered from 1, games from 0.
        return (order.vs[game.GameIndex], icon, order.category[game.CategoryIndex - 1]);
    }

    private static void NoteLoaded(Scene scene, LoadMode mode) => IconsPool.NoteGame(IconsPool.Order, scene.Name);

    private void NoteOpened(string scene)
    {
        if (next is { } game && game.scene == scene)
        {
            CategoryOrder.Current = game.category;
            Omnix_GetNextGame.NoteOpened(game.icon);
        }
        next = null;
    }
}

/// <summary>
/// Puts its object's two children, which are figures, on both sides of a short page. A long page pushes the figures out of view.
/// </summary>
public sealed class PageGuests : Script
{
    /// <summary>In each frame, a figure goes this share of the way that is left to its place.</summary>
    private const float ShareOfWay = 0.15f;

    public ScrollMenuControll pages = null!;

    /// <summary>The distance from the page's icons to the middle of a figure.</summary>
    public float gap = 300;

    protected override void OnUpdate()
    {
        if (pages.Page is not { } page || Camera.Main is not { } camera) return;
        var edge = camera.HalfView().x;
        var x = page.IconsWidth / 2 + gap;
        // A figure has room if half a gap is left between its middle and the edge of the screen.
        var hasRoom = x + gap / 2 <= edge;
        if (!hasRoom) x = edge + 2 * gap;
        for (var i = 0; i < 2; i++)
        {
            var guest = Transform.GetChild(i);
            var place = i == 0 ? -x : x;
            guest.LocalPosition = guest.LocalPosition with { x = Mathf.Lerp(guest.LocalPosition.x, place, ShareOfWay) };
        }
    }
}
