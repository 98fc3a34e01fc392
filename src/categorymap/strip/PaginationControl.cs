using JollyDishes;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>The endless strip of category tiles. The one in the middle is the current category, which the pages follow.</summary>
public sealed partial class PaginationControl : Script
{
    /// <summary>The distance from tile to tile.</summary>
    public float distance;
    /// <summary>
    /// Two speeds in units a frame: below the first a strip that was let go snaps to a tile, and it never moves faster than the second.
    /// </summary>
    public float closer, speedLimit;
    /// <summary>How far the finger goes before the strip follows.</summary>
    public float deltaToScroll;
    /// <summary>The seconds of a move to a named category, and the most that a snap takes.</summary>
    public float closestPointMoveTime = 1;
    /// <summary>A snap takes so many times as long as the strip would need at its present speed.</summary>
    public float timeMultCoef = 1.35f;
    public Curve Curve = null!;
    /// <summary>The content of a scroll view without ends; the tiles take over its movement.</summary>
    public SceneObject scroll = null!;
    /// <summary>Holds a tile for each category, named like it. Those without games stay there, hidden.</summary>
    public SceneObject categoriesContainer = null!;
    /// <summary>The current tile and its right and left neighbours, and the tile that was current before it.</summary>
    [NotCopied] public SceneObject? curItem, nextItem, prevItem, prevObj;
    /// <summary>False while the pages slide.</summary>
    [NotCopied] public bool canTouch = true;

    private readonly ScrollSwitch scrollSwitch = new();
    private List<Transform> categoriesList = [];
    private Tween? scrollMoving;
    private float scrollPrevPos, scrollDelta;

    /// <summary>How far the scroll view has moved, there and back, since the strip last rested.</summary>
    private float travel;

    /// <summary>
    /// The number of the tile in the middle, and of the current one. A strip without ends has no highest number: after a whole round, each
    /// tile is counted again.
    /// </summary>
    private float position;
    private int current;

    [NotCopied] public ScrollView ScrollRect => field ??= scroll.Transform.Parent!.GetComponent<ScrollView>()!;
    public bool waitForCloseFinish => scrollMoving is { Done: false };

    public void ScrollActivate(bool enable) => scrollSwitch.Set(enable);

    public void AnimationFinished(bool finished) => canTouch = finished;

    /// <summary>With <paramref name="ignore"/> it moves whatever else goes on, and does not tell the pages.</summary>
    public void ChangeCategoryToTarget(string name, bool ignore)
    {
        var index = categoriesList.FindIndex(tile => tile.Name == name);
        if (index < 0 || name == curItem?.Name) return;
        var isBusy = !canTouch || !canScrollAnim || travel >= deltaToScroll;
        if (isBusy && !ignore) return;
        Click();
        var steps = Mathf.RoundToInt(Offset(index, current));
        MoveTo(current + steps, closestPointMoveTime, tellPages: !ignore);
    }

    protected override void OnStart()
    {
        Messenger.Subscribe<bool>(MapEvents.StripScroll, ScrollActivate);
        Messenger.Subscribe<string, bool>(MapEvents.ShowTile, ChangeCategoryToTarget);
        Messenger.Subscribe<bool>(MapEvents.SlideEnded, AnimationFinished);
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
        Messenger.Unsubscribe<bool>(MapEvents.SlideEnded, AnimationFinished);
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.uiViewMode, FollowInterests);
    }

    protected override void OnUpdate()
    {
        scrollSwitch.Apply(ScrollRect, busy: waitForCloseFinish || categoriesList.Count < 2);
        var x = scroll.Transform.LocalPosition.x;
        scrollDelta = Math.Clamp(x - scrollPrevPos, -speedLimit, speedLimit);
        scrollPrevPos = x;
        if (!waitForCloseFinish) Follow();
        for (var i = 0; i < categoriesList.Count; i++) Place(i);
    }

    private void Arrange(string first)
    {
        categoriesList = [.. CategoryOrder.Shown().Select(TileOf).OfType<Transform>()];
        foreach (var tile in categoriesList)
        {
            tile.SetParent(Transform, keepWorld: false);
            tile.SiblingIndex = Transform.ChildCount - 1;
        }
        if (categoriesList.Count == 0) return;
        SetItems(Math.Max(0, categoriesList.FindIndex(tile => tile.Name == first)));
        position = current;
    }

    private Transform? TileOf(string category) => Transform.Find(category) ?? categoriesContainer.Transform.Find(category);

    /// <summary>The parents may have answered the poll in the view that has just closed.</summary>
    private void FollowInterests(VornAppUIViewMode open)
    {
        if (open != 0 || !curItem) return;
        // The poll has stored the first category of the new order, but the strip still shows another.
        CategoryOrder.Current = curItem.Name;
        var isSameOrder = CategoryOrder.Shown().Select(TileOf).OfType<Transform>().SequenceEqual(categoriesList);
        if (isSameOrder) return;
        scrollMoving?.Complete();
        Arrange(curItem.Name);
        // What interests the child most comes first.
        ChangeCategoryToTarget(categoriesList[0].Name, ignore: false);
    }

    private void Follow()
    {
        var followedBefore = travel >= deltaToScroll;
        travel += MathF.Abs(scrollDelta);
        if (scrollDelta != 0) Messenger.Dispatch(MapEvents.PagesScroll, false);
        if (travel >= deltaToScroll) MoveIcons(begins: !followedBefore);
        if (travel == 0 || InputMT.GetMouseButton() || MathF.Abs(scrollDelta) >= closer) return;
        if (travel >= deltaToScroll) ChangeCategoryToClosest();
        travel = 0;
    }

    private void MoveIcons(bool begins)
    {
        if (begins) HideTitle(anim1Delay);
        var before = Mathf.RoundToInt(position);
        position -= scrollDelta / distance;
        if (Mathf.RoundToInt(position) != before) Click();
    }

    /// <summary>A strip that still glides goes on to the next tile on its way.</summary>
    private void ChangeCategoryToClosest()
    {
        var target = Mathf.RoundToInt(position);
        if (scrollDelta < 0) target = Mathf.CeilToInt(position);
        if (scrollDelta > 0) target = Mathf.FloorToInt(position);
        var seconds = closestPointMoveTime;
        if (scrollDelta != 0)
        {
            var framesAtThisSpeed = MathF.Abs((target - position) * distance / scrollDelta);
            seconds = Math.Min(framesAtThisSpeed * Time.Smoothed * timeMultCoef, closestPointMoveTime);
        }
        MoveTo(target, seconds, tellPages: true);
    }

    private void MoveTo(int target, float seconds, bool tellPages)
    {
        var direction = target > current ? 1 : -1;
        travel = 0;
        ScrollRect.Enabled = false;
        SetItems(target);
        scrollMoving?.Stop();
        scrollMoving = Tweens.Run(position, target, seconds, value => position = value).With(Curve).For(this);
        ShowChange(direction);
        if (tellPages) Messenger.Dispatch(MapEvents.ShowPage, direction, curItem!.Name);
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

    /// <summary>Tiles from the middle, the shorter way round.</summary>
    private float Offset(int index, float middle) => Mathf.Repeat(index - middle + LeftReach, categoriesList.Count) - LeftReach;

    /// <summary>How many tiles the strip reaches to the left of its middle. With an even number, one more stands on the right.</summary>
    private float LeftReach => (categoriesList.Count - 1) / 2 + 0.5f;

    /// <summary>A tile shrinks away where the strip's ends meet, and in the middle while the title stands there.</summary>
    private void Place(int index)
    {
        var offset = Offset(index, position);
        var toLeftEnd = offset + LeftReach;
        var toRightEnd = categoriesList.Count - toLeftEnd;
        var nearMiddle = Mathf.Clamp01(1 - MathF.Abs(offset));
        var titleSize = Mathf.Clamp01(Button.Transform.LocalScale.x);
        var scale = Mathf.Clamp01(2 * Math.Min(toLeftEnd, toRightEnd)) * (1 - titleSize * nearMiddle);
        categoriesList[index].LocalPosition = new(offset * distance, 0, 0);
        categoriesList[index].LocalScale = new(scale, scale, 1);
    }
}
