using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.FoodMap;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>The endless strip of category tiles. The tile in the middle is the current category, and the pages show its games.</summary>
public sealed partial class PaginationControl : Script
{
    private const float SlowSnapSeconds = 1, SnapFromRestSeconds = 0.65f, LongestSnapSeconds = 2;

    /// <summary>The distance from tile to tile.</summary>
    public float distance = 360;
    /// <summary>After the finger has let go, the strip snaps to a tile when the strip is slower than this, in units a frame.</summary>
    public float closer = 25;
    /// <summary>The strip's highest speed, in units a frame.</summary>
    public float speedLimit = float.MaxValue;
    /// <summary>How far the finger moves before the strip follows.</summary>
    public float deltaToScroll;
    /// <summary>The seconds of a move to a chosen category.</summary>
    public float closestPointMoveTime = 1;
    /// <summary>A snap to a tile takes this many times as long as the strip would need at its present speed.</summary>
    public float timeMultCoef = 1.35f;
    public Curve Curve = null!;
    /// <summary>The content of an endless scroll view. The tiles copy the content's movement.</summary>
    public SceneObject scroll = null!;
    /// <summary>
    /// The parent of the tiles, which are named like their categories. Tiles of categories without games stay here, hidden.
    /// </summary>
    public SceneObject categoriesContainer = null!;
    /// <summary>The current tile, its right neighbour and its left neighbour.</summary>
    [NotCopied] public SceneObject? curItem, nextItem, prevItem;
    /// <summary>The tile that was current before <see cref="curItem"/>.</summary>
    [NotCopied] public SceneObject? prevObj;
    /// <summary>False while the pages slide.</summary>
    [NotCopied] public bool canTouch = true;

    private readonly ScrollSwitch scrollSwitch = new();
    private List<Transform> categoriesList = [];
    private Tween? scrollMoving;
    private float scrollPrevPos, scrollDelta;

    /// <summary>The sum of all movements of the scroll view, in both directions, since the strip last rested.</summary>
    private float travel;

    /// <summary>
    /// The number of the tile in the middle, with a fraction while the strip moves. The numbers go on after a whole round: with ten tiles,
    /// the first tile is number 0, 10, 20 and so on.
    /// </summary>
    private float position;
    /// <summary>The number of the current tile, counted like <see cref="position"/>.</summary>
    private int current;

    [NotCopied] public ScrollView ScrollRect => field ??= scroll.Transform.Parent!.GetComponent<ScrollView>()!;
    public bool waitForCloseFinish => scrollMoving is { Done: false };

    /// <summary>True while the strip is still too fast to snap to a tile.</summary>
    private bool IsGliding
    {
        get
        {
            if (scrollDelta != 0) return MathF.Abs(scrollDelta) >= closer;
            // In the frame in which the finger lets go, the strip stands still. The scroll view knows already whether it will glide on.
            return MathF.Abs(ScrollRect.Velocity.x) >= 1;
        }
    }

    /// <summary>False until the finger has moved far enough.</summary>
    private bool FollowsFinger => travel > 0 && travel >= deltaToScroll;

    public void ScrollActivate(bool enable) => scrollSwitch.Set(enable);

    public void AnimationFinished(bool finished) => canTouch = finished;

    /// <summary>
    /// Moves the strip to a category, unless the strip or the pages are moving or a game is opening. With <paramref name="ignore"/> the
    /// strip moves in any case, but the pages are not told.
    /// </summary>
    public void ChangeCategoryToTarget(string name, bool ignore)
    {
        var index = categoriesList.FindIndex(tile => tile.Name == name);
        if (index < 0 || name == curItem?.Name) return;
        var isMoving = !canTouch || !canScrollAnim || FollowsFinger || scrollSwitch.Stopped;
        // A game that opens counts for the current category, and so does the way back from it.
        var isFixed = isMoving || SceneManager.IsLoading;
        if (isFixed && !ignore) return;
        Click();
        var steps = Mathf.RoundToInt(Offset(index, current));
        MoveTo(current + steps, closestPointMoveTime, tellPages: !ignore);
    }

    protected override void OnStart()
    {
        Messenger.Subscribe<bool>(MapEvents.StripScroll, ScrollActivate);
        Messenger.Subscribe<string, bool>(MapEvents.ShowTile, ChangeCategoryToTarget);
        Messenger.Subscribe<bool>(MapEvents.PagesAtRest, AnimationFinished);
        Messenger.Subscribe<VornAppUIViewMode>(AMEvents.uiViewMode, FollowInterests);
        scrollPrevPos = scroll.Transform.LocalPosition.x;
        var goesOn = PlayerPrefs.GetInt("map_isStartPreviousCategory") == 1;
        Arrange(first: goesOn ? CategoryOrder.Current : "");
        if (curItem) ShowAtOnce();
    }

    protected override void OnDestroy()
    {
        Messenger.Unsubscribe<bool>(MapEvents.StripScroll, ScrollActivate);
        Messenger.Unsubscribe<string, bool>(MapEvents.ShowTile, ChangeCategoryToTarget);
        Messenger.Unsubscribe<bool>(MapEvents.PagesAtRest, AnimationFinished);
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.uiViewMode, FollowInterests);
    }

    protected override void OnUpdate()
    {
        // The tile that was touched would stay enlarged until the next touch, although the strip may carry the tile away.
        if (InputMT.GetMouseButtonUp() && !AppState.instance.isShowUIView) InputMT.LeaveObject();
        scrollSwitch.Apply(ScrollRect, busy: waitForCloseFinish || categoriesList.Count < 2);
        var x = scroll.Transform.LocalPosition.x;
        scrollDelta = Math.Clamp(x - scrollPrevPos, -speedLimit, speedLimit);
        scrollPrevPos = x;
        if (!waitForCloseFinish && !SceneManager.IsLoading) Follow();
        for (var i = 0; i < categoriesList.Count; i++) Place(i);
    }

    private void Arrange(string first)
    {
        categoriesList = [.. CategoryOrder.Shown().Select(TileOf).OfType<Transform>()];
        foreach (var tile in categoriesList)
        {
            Tint(tile.GetComponentInChildren<Picture>(includeInactive: true), tile.Name);
            tile.SetParent(Transform, keepWorld: false);
            tile.SiblingIndex = Transform.ChildCount - 1;
        }
        if (categoriesList.Count == 0) return;
        SetItems(Math.Max(0, categoriesList.FindIndex(tile => tile.Name == first)));
        position = current;
    }

    private Transform? TileOf(string category) => Transform.Find(category) ?? categoriesContainer.Transform.Find(category);

    /// <summary>Updates the order when a view has closed, because the parents may have answered the poll there.</summary>
    private void FollowInterests(VornAppUIViewMode open)
    {
        var isViewOpen = open != 0;
        if (isViewOpen || !curItem) return;
        // The poll may have stored another current category than the one that the strip shows, even if the order is the same as before.
        var isSameCategory = CategoryOrder.Current == curItem.Name;
        CategoryOrder.Current = curItem.Name;
        var isSameOrder = CategoryOrder.Shown().Select(TileOf).OfType<Transform>().SequenceEqual(categoriesList);
        if (isSameCategory && isSameOrder) return;
        scrollMoving?.Complete();
        Arrange(curItem.Name);
        // The first category is the one that interests the child most.
        ChangeCategoryToTarget(categoriesList[0].Name, ignore: false);
    }

    private void Follow()
    {
        var followedBefore = FollowsFinger;
        travel += MathF.Abs(scrollDelta);
        // While the strip moves, the pages must not scroll. Each message stops the pages only for a moment. The stop ends by itself.
        if (scrollDelta != 0) Messenger.Dispatch(MapEvents.PagesScroll, false);
        if (FollowsFinger) MoveIcons(begins: !followedBefore);
        var isAtRest = travel == 0;
        if (isAtRest || InputMT.GetMouseButton() || IsGliding) return;
        if (FollowsFinger) ChangeCategoryToClosest();
        travel = 0;
    }

    private void MoveIcons(bool begins)
    {
        if (begins) HideTitle(anim1Delay);
        var before = Mathf.RoundToInt(position);
        position -= scrollDelta / distance;
        if (Mathf.RoundToInt(position) != before) Click();
    }

    /// <summary>Moves to the closest tile. If the strip is still gliding, it goes on to the next tile in the same direction.</summary>
    private void ChangeCategoryToClosest()
    {
        var target = Mathf.RoundToInt(position);
        if (scrollDelta < 0) target = Mathf.CeilToInt(position);
        if (scrollDelta > 0) target = Mathf.FloorToInt(position);
        MoveTo(target, SnapSeconds(target), tellPages: true);
    }

    private float SnapSeconds(int target)
    {
        var nearest = Mathf.RoundToInt(position);
        if (nearest == current) return SlowSnapSeconds;
        if (scrollDelta == 0) return SnapFromRestSeconds;
        var framesAtThisSpeed = MathF.Abs((target - position) * distance / scrollDelta);
        return Math.Min(framesAtThisSpeed * Time.Smoothed * timeMultCoef, LongestSnapSeconds);
    }

    private void MoveTo(int target, float seconds, bool tellPages)
    {
        var targetIsOnRight = target > current;
        travel = 0;
        // The scroll switch enables the scroll view again after the move.
        ScrollRect.Enabled = false;
        SetItems(target);
        scrollMoving?.Stop();
        scrollMoving = Tweens.Run(position, target, seconds, value => position = value).With(Curve).For(this);
        ShowChange(comesFromRight: targetIsOnRight);
        // If the strip has only snapped back to its tile, the pages already show this category and ignore the message.
        if (tellPages) Messenger.Dispatch(MapEvents.ShowPage, targetIsOnRight ? 1 : -1, curItem!.Name);
    }

    private void SetItems(int index)
    {
        current = index;
        prevObj = curItem;
        prevItem = At(index - 1);
        curItem = At(index);
        nextItem = At(index + 1);
        CategoryOrder.Current = curItem.Name;

        SceneObject At(int tile) => categoriesList[Mathf.RoundToInt(Mathf.Repeat(tile, categoriesList.Count))].SceneObject;
    }

    /// <summary>The distance from the middle to a tile, counted in tiles along the shorter way round the strip.</summary>
    private float Offset(int index, float middle) => Mathf.Repeat(index - middle + LeftReach, categoriesList.Count) - LeftReach;

    /// <summary>
    /// The distance from the middle to the strip's left end, counted in tiles. Of ten tiles, one is in the middle, four are on the left and
    /// five on the right, so the left end is 4.5 tiles away.
    /// </summary>
    private float LeftReach
    {
        get
        {
            var wholeTilesOnLeft = (categoriesList.Count - 1) / 2;
            return wholeTilesOnLeft + 0.5f;
        }
    }

    /// <summary>
    /// Puts a tile into its place. The tile shrinks to nothing where the strip's two ends meet, and in the middle while the title is shown
    /// there.
    /// </summary>
    private void Place(int index)
    {
        var offset = Offset(index, position);
        var toLeftEnd = offset + LeftReach;
        var toRightEnd = categoriesList.Count - toLeftEnd;
        var nearMiddle = Mathf.Clamp01(1 - MathF.Abs(offset));
        // Button is the title's plate. Its scale is 0 while the title is hidden.
        var titleSize = Mathf.Clamp01(Button.Transform.LocalScale.x);
        // Half a tile away from the nearer end, the tile has its full size.
        var sizeNearEnd = Mathf.Clamp01(2 * Math.Min(toLeftEnd, toRightEnd));
        var scale = sizeNearEnd * (1 - titleSize * nearMiddle);
        var tile = categoriesList[index];
        var x = offset * distance;
        tile.LocalPosition = new(x, 0, 0);
        tile.LocalScale = new(scale, scale, 1);
        // The arrow keys lead only to tiles that can be seen.
        var halfWidth = ((Rectangle)ScrollRect.Transform).Size.x / 2;
        tile.GetComponent<InputMTButton>()?.Selectable = scale > 0 && MathF.Abs(x) < halfWidth;
    }
}
