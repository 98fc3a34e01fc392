using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Shows one page in a scroll view. Another page slides in when the child pulls the page past an end, or when the strip of category tiles
/// asks for a page.
/// </summary>
public sealed class ScrollMenuControll : Script
{
    /// <summary>A page that the strip asks for slides in this many times slower.</summary>
    private const float NamedSlowness = 1.75f;

    /// <summary>This stored setting has a misleading name: it tells whether going back to a page shows the end of that page.</summary>
    private const string PreviousOpensAtEnd = "isStartPreviousCategory";

    /// <summary>The parent of the page on show.</summary>
    public SceneObject curIconsHolder = null!;
    /// <summary>The parent of all other pages.</summary>
    public SceneObject iconsHolder = null!;
    /// <summary>The scroll view's content, anchored at its left edge.</summary>
    public SceneObject scroll = null!;
    /// <summary>The strip of category tiles, which has the <see cref="PaginationControl"/>.</summary>
    public SceneObject categoryScroll = null!;
    /// <summary>The page is swapped when it has been pulled this far past an end.</summary>
    public float deltaToChangeCategory = 220;
    /// <summary>After a shorter pull, the page is swapped if the finger was faster than this when it let go.</summary>
    public float speedToSwap = 400;
    public float scrollTime, additiveDistanceBetweenCategories;
    public Curve CurveOutBack = null!;

    private readonly ScrollSwitch scrollSwitch = new();
    private PaginationControl paginationControl = null!;
    private ScrollView scrollRect = null!;
    private Rectangle content = null!;

    /// <summary>The page on show.</summary>
    private Rectangle? page;
    /// <summary>The page that comes into view at the side while <see cref="page"/> is pulled past an end.</summary>
    private Rectangle? neighbour;
    private Tween? slide;

    /// <summary>
    /// The seconds for which the finger has pulled the page past an end. When the finger has let go, <see cref="IsFlick"/> reads the
    /// seconds once more, and then they are set to 0.
    /// </summary>
    private float outTime;

    /// <summary>The direction in which the finger last pulled the page past an end.</summary>
    private int pullDirection;

    private bool isPressed;

    [NotCopied] public SetIconsPositions? Page { get; private set; }
    public bool canScroll => slide == null || slide.Done;

    private float ViewWidth => ((Rectangle)scrollRect.Transform).Size.x;

    /// <summary>The content's x when the content's right end is in view. When the left end is in view, x is 0.</summary>
    private float EndX => Math.Min(0, ViewWidth - content.Size.x);

    /// <summary>How far the page is pulled past an end: positive towards the next category.</summary>
    private float Overscroll => Math.Clamp(content.AnchoredPosition.x, EndX, 0) - content.AnchoredPosition.x;

    public void ChangeCategories(int direction, string name) => Move(direction, Find(name), scrollTime * NamedSlowness);

    public void ScrollActivate(bool enable) => scrollSwitch.Set(enable);

    protected override void OnStart()
    {
        paginationControl = categoryScroll.GetComponent<PaginationControl>()!;
        content = (Rectangle)scroll.Transform;
        scrollRect = scroll.Transform.Parent!.GetComponent<ScrollView>()!;
        // Activating a page for a moment makes the page lay itself out now, so that no slide has to wait for pictures.
        foreach (var other in iconsHolder.Transform.Children)
        {
            other.SceneObject.SetActive(true);
            other.SceneObject.SetActive(false);
        }
        if (Find(paginationControl.curItem?.Name) is { } first) Show(first);
        Messenger.Subscribe<int, string>(MapEvents.ShowPage, ChangeCategories);
        Messenger.Subscribe<bool>(MapEvents.PagesScroll, ScrollActivate);
    }

    protected override void OnDestroy()
    {
        Messenger.Unsubscribe<int, string>(MapEvents.ShowPage, ChangeCategories);
        Messenger.Unsubscribe<bool>(MapEvents.PagesScroll, ScrollActivate);
    }

    protected override void OnUpdate()
    {
        if (InputMT.GetMouseButtonDown() && IsFingerHere()) SetPressed(true);
        else if (isPressed && InputMT.GetMouseButtonUp()) SetPressed(false);
    }

    // The scroll view moves its content in its late update, and the page follows in the same frame.
    protected override void OnLateUpdate()
    {
        scrollSwitch.Apply(scrollRect, busy: !canScroll);
        if (!canScroll || !page) return;
        content.SetSize(axis: 0, page.Size.x + additiveDistanceBetweenCategories);
        SetX(page, content.LocalPosition.x);
        var over = Overscroll;
        // A page that is off by at most one unit counts as being in its place.
        if (MathF.Abs(over) <= 1)
        {
            Peek(null);
            outTime = 0;
        }
        else Pull(MathF.Sign(over), MathF.Abs(over));
    }

    private bool IsFingerHere()
    {
        var view = (Rectangle)scrollRect.Transform;
        return view.Rect.Contains(view.InverseTransformPoint(Finger.Point));
    }

    /// <summary>A finger on the pages keeps the strip still.</summary>
    private void SetPressed(bool pressed)
    {
        isPressed = pressed;
        if (scrollRect.Enabled) Messenger.Dispatch(MapEvents.StripScroll, !pressed);
    }

    private void Pull(int direction, float way)
    {
        var tile = direction > 0 ? paginationControl.nextItem : paginationControl.prevItem;
        bool swaps;
        if (scrollRect.IsDragging)
        {
            var beginsToPull = outTime == 0 || direction != pullDirection;
            if (beginsToPull)
            {
                outTime = 0;
                pullDirection = direction;
                Peek(Find(tile?.Name));
            }
            swaps = way >= deltaToChangeCategory;
            outTime += Time.Delta;
        }
        else
        {
            swaps = IsFlick(way);
            outTime = 0;
        }
        if (neighbour is not { } next) return;
        SetX(next, page!.LocalPosition.x + Beside(page, next, direction));
        if (!swaps) return;
        Move(direction, next, scrollTime);
        ZX_AnalyticsController.instance.Notify(ZX_AnalyticsController.ActionTypes.CategoryChangedByScrolling);
    }

    /// <summary>
    /// Tells whether the finger has pulled the page fast and has just let go. A quick tap on an icon may pull the page a little too, but
    /// then a game is opening.
    /// </summary>
    private bool IsFlick(float way) => outTime > 0 && way / outTime > speedToSwap && !FoodMap.SceneManager.IsLoading;

    private void Peek(Rectangle? next)
    {
        // With a single category, the page on show is its own neighbour.
        if (next == page) next = null;
        if (neighbour == next) return;
        neighbour?.SceneObject.SetActive(false);
        neighbour = next;
        neighbour?.SceneObject.SetActive(true);
    }

    private void Move(int direction, Rectangle? next, float seconds)
    {
        if (!next || !page || next == page) return;
        if (!canScroll) slide!.Complete();
        var previous = page;
        // The neighbour is hidden, unless the neighbour itself becomes the page on show.
        if (neighbour == next) neighbour = null;
        else Peek(null);
        Show(next);
        // The scroll switch enables the scroll view again after the slide.
        scrollRect.Enabled = false;
        var opensAtEnd = direction < 0 && PlayerPrefs.GetInt(PreviousOpensAtEnd) == 1;
        var x = opensAtEnd ? EndX : 0;
        content.AnchoredPosition = new(x, 0);
        var gap = Beside(previous, next, direction);
        SetX(next, previous.LocalPosition.x + gap);
        Messenger.Dispatch(MapEvents.PagesAtRest, false);
        slide = next.MoveLocalXTo(content.LocalPosition.x, seconds).With(CurveOutBack)
            .EachFrame(() => MoveAway(previous, next.LocalPosition.x - gap))
            .Then(EndSlide);
        Messenger.Dispatch(MapEvents.ShowTile, next.Name, true);
    }

    /// <summary>The previous page is hidden halfway through the slide.</summary>
    private void MoveAway(Rectangle previous, float x)
    {
        SetX(previous, x);
        if (slide!.Elapsed < slide.Duration / 2) return;
        previous.SceneObject.SetActive(false);
        previous.SetParent(iconsHolder.Transform);
    }

    private void EndSlide()
    {
        outTime = 0;
        // Another component may have stopped the strip during the slide. The strip may scroll again now.
        Messenger.Dispatch(MapEvents.StripScroll, true);
        Messenger.Dispatch(MapEvents.PagesAtRest, true);
    }

    private void Show(Rectangle next)
    {
        page = next;
        Page = next.GetComponent<SetIconsPositions>();
        next.SetParent(curIconsHolder.Transform);
        next.SceneObject.SetActive(true);
        content.SetSize(axis: 0, next.Size.x + additiveDistanceBetweenCategories);
    }

    /// <summary>The distance from a page's left edge to the neighbour's left edge. It is negative for a neighbour on the left.</summary>
    private float Beside(Rectangle from, Rectangle to, int direction)
    {
        var left = direction > 0 ? from : to;
        return direction * (left.Size.x + additiveDistanceBetweenCategories);
    }

    private Rectangle? Find(string? name)
    {
        if (name == null) return null;
        var found = iconsHolder.Transform.Find(name) ?? curIconsHolder.Transform.Find(name);
        return found as Rectangle;
    }

    private static void SetX(Transform moved, float x) => moved.LocalPosition = moved.LocalPosition with { x = x };
}
