using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Shows one page in a scroll view, and slides in another when it is pulled past an end or the strip asks for one.</summary>
public sealed class ScrollMenuControll : Script
{
    /// <summary>Anything shorter is the trembling of a tap.</summary>
    public const float ShortestFlick = 25;

    /// <summary>A page that is asked for by name comes so much slower.</summary>
    private const float NamedSlowness = 1.75f;

    /// <summary>This stored setting has a misleading name: it tells whether going back to a page shows the end of that page.</summary>
    private const string PreviousOpensAtEnd = "isStartPreviousCategory";

    /// <summary>The parents of the page on show and of all others.</summary>
    public SceneObject curIconsHolder = null!, iconsHolder = null!;
    /// <summary>The scroll view's content, anchored at its left edge.</summary>
    public SceneObject scroll = null!;
    /// <summary>The strip.</summary>
    public SceneObject categoryScroll = null!;
    /// <summary>A pull past an end swaps the page when it is this long, or is let go at more than this speed.</summary>
    public float deltaToChangeCategory, speedToSwap;
    public float scrollTime, additiveDistanceBetweenCategories;
    public Curve CurveOutBack = null!;

    private readonly ScrollSwitch scrollSwitch = new();
    private PaginationControl paginationControl = null!;
    private ScrollView scrollRect = null!;
    private Rectangle content = null!;

    /// <summary>The page on show, and the one that peeks in beside it while it is pulled past an end.</summary>
    private Rectangle? page, neighbour;
    private Tween? slide;

    /// <summary>The seconds for which the finger has pulled the page past an end; 0 while it does not.</summary>
    private float outTime;

    [NotCopied] public SetIconsPositions? Page { get; private set; }
    public bool canScroll => slide == null || slide.Done;

    private float ViewWidth => ((Rectangle)scrollRect.Transform).Size.x;

    /// <summary>Where the content stands when its right end is in view; at 0 its left end is.</summary>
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
        // Every page lays itself out now, so that no slide has to wait for its pictures.
        foreach (var other in iconsHolder.Transform.Children.ToArray())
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

    // The scroll view moves its content in its late update, and the page follows in the same frame.
    protected override void OnLateUpdate()
    {
        scrollSwitch.Apply(scrollRect, busy: !canScroll);
        if (!canScroll || !page) return;
        content.SetSize(0, page.Size.x + additiveDistanceBetweenCategories);
        SetX(page, content.LocalPosition.x);
        var over = Overscroll;
        if (MathF.Abs(over) <= 1)
        {
            Peek(null);
            outTime = 0;
        }
        else Pull(MathF.Sign(over), MathF.Abs(over));
    }

    private void Pull(int direction, float way)
    {
        var held = scrollRect.IsDragging;
        var tile = direction > 0 ? paginationControl.nextItem : paginationControl.prevItem;
        if (held && outTime == 0) Peek(Find(tile?.Name));
        // In the frame in which the finger lets go, outTime still tells how long the pull took.
        var isFlick = outTime > 0 && way > ShortestFlick && way / outTime > speedToSwap;
        var swaps = held ? way >= deltaToChangeCategory : isFlick;
        outTime = held ? outTime + Time.Delta : 0;
        if (neighbour is not { } next) return;
        SetX(next, page!.LocalPosition.x + Beside(page, next, direction));
        if (!swaps) return;
        Move(direction, next, scrollTime);
        ZX_AnalyticsController.instance.Notify(ZX_AnalyticsController.ActionTypes.CategoryChangedByScrolling);
    }

    private void Peek(Rectangle? next)
    {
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
        // A neighbour that becomes the page stays in view; any other is hidden.
        if (neighbour == next) neighbour = null;
        Peek(null);
        Show(next);
        scrollRect.Enabled = false;
        var opensAtEnd = direction < 0 && PlayerPrefs.GetInt(PreviousOpensAtEnd) == 1;
        var x = opensAtEnd ? EndX : 0;
        content.AnchoredPosition = new(x, 0);
        var gap = Beside(previous, next, direction);
        SetX(next, previous.LocalPosition.x + gap);
        Messenger.Dispatch(MapEvents.SlideEnded, false);
        slide = next.MoveLocalXTo(content.LocalPosition.x, seconds).With(CurveOutBack)
            .EachFrame(() => SetX(previous, next.LocalPosition.x - gap))
            .Then(() => EndSlide(previous));
        Messenger.Dispatch(MapEvents.ShowTile, next.Name, true);
    }

    private void EndSlide(Rectangle previous)
    {
        previous.SceneObject.SetActive(false);
        previous.SetParent(iconsHolder.Transform);
        outTime = 0;
        Messenger.Dispatch(MapEvents.StripScroll, true);
        Messenger.Dispatch(MapEvents.SlideEnded, true);
    }

    private void Show(Rectangle next)
    {
        page = next;
        Page = next.GetComponent<SetIconsPositions>();
        next.SetParent(curIconsHolder.Transform);
        next.SceneObject.SetActive(true);
        content.SetSize(0, next.Size.x + additiveDistanceBetweenCategories);
    }

    /// <summary>The way from the left edge of a page to that of its neighbour, negative for a neighbour on the left.</summary>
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
