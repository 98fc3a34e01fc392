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
    private const float SwipeDistance = 100;

    private Vector2 pressedAt;

    /// <summary>
    /// An icon that has moved further than this does not open its game. The distance is short, because a page that is pulled past its end
    /// moves only a little.
    /// </summary>
    protected override float DragDistance => ScrollMenuControll.ShortestFlick;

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
    }

    protected override void OnTouch()
    {
        // A finger that was put down while the pages slid does not move the page, so the icon may still be below the finger after a swipe.
        if (Vector2.Distance(pressedAt, Finger.Point) <= SwipeDistance) base.OnTouch();
    }

    protected override void OnChosen()
    {
        Omnix_GetNextGame.NoteOpened(Name);
        ReportTap(ZX_NotifyAnalyticsWithMinigameTapArgs.Describe(Transform));
    }
}

/// <summary>
/// After a game from the category map comes the next open game of the same page. When there is no other, the next page follows.
/// </summary>
public sealed class CategoryRoute : Script, IGameRoute
{
    public string? NextAfter(string game)
    {
        if (CurrentMapName.Get() != QJ_SceneLoader.MapSceneName) return null;
        var order = IconsPool.Order;
        // The list is made when the map opens. It has an entry for each icon on each page, so a favourite game has two entries.
        var openGames = IconNames.Split(IconsPool.FreeGamesOrder);
        var page = order.CategoryNumber(CategoryOrder.Current);
        var current = new GameIndexData(page, order.vs.IndexOf(game)).ToString();
        var at = openGames.IndexOf(current);
        if (at < 0) return null;
        IconsPool.CurrentGame = current;

        // Each play changes the order of the favourites, so NextOnPage could skip one. openGames still has the old order.
        var isFavourite = CategoryOrder.Current == IconNames.Favourites;
        if (!isFavourite && NextOnPage(order) is { } scene) return scene;
        var next = GameIndexData.Parse(openGames[(at + 1) % openGames.Length]);
        // Categories are numbered from 1, games from 0.
        CategoryOrder.Current = order.category[next.CategoryIndex - 1];
        // NoteOpened expects an icon's name, which is the game's index and a letter for the icon's size. Any size will do.
        Omnix_GetNextGame.NoteOpened(FormattableString.Invariant($"{next.GameIndex}S"));
        return order.vs[next.GameIndex];
    }

    /// <summary>
    /// Returns the open game that follows <see cref="IconsPool.CurrentGame"/> on its page, or null when the page has no other open game.
    /// </summary>
    private static string? NextOnPage(GamesOrder order)
    {
        var (scene, isOnlyOne) = Omnix_GetNextGame.ChooseAndNote(order);
        return isOnlyOne ? null : scene;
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
