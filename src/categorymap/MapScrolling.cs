using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>The bus events through which the strip and the pages keep in step.</summary>
public static class MapEvents
{
    /// <summary>Asks for a page. The event carries a direction, 1 or -1, and a category.</summary>
    public const string ShowPage = "SET_ANOTHER_CATEGORY_GAME";
    /// <summary>Asks for a tile. The event carries a category, and true if the pages show that category already.</summary>
    public const string ShowTile = "CHANGE_CATEGORY_PAGINATION";
    /// <summary>False stops the scrolling, true allows it.</summary>
    public const string PagesScroll = "STOP_SCROLL_GAME", StripScroll = "STOP_SCROLL_PAGINATION";
    /// <summary>Carries false when the pages begin to slide, and true when the pages stand still again.</summary>
    public const string PagesAtRest = "CATEGORY_ANIMATION";

    public static void AllowScrolling(bool allowed)
    {
        Messenger.Dispatch(StripScroll, allowed);
        Messenger.Dispatch(PagesScroll, allowed);
    }
}

/// <summary>Decides whether a scroll view of the map may move. Each stop ends by itself soon after the finger is lifted.</summary>
internal sealed class ScrollSwitch
{
    public const float StopSeconds = 0.15f;

    private double stoppedUntil;

    public bool Stopped => Time.Now < stoppedUntil;

    public void Set(bool allowed) => stoppedUntil = allowed ? 0 : Time.Now + StopSeconds;

    public void Apply(ScrollView view, bool busy)
    {
        // A finger on the screen prolongs the stop.
        if (Stopped && InputMT.GetMouseButton()) Set(allowed: false);
        view.Enabled = !busy && !Stopped && !AppState.instance.isShowUIView && !FoodMap.SceneManager.IsLoading;
    }
}

/// <summary>Keeps the strip and the pages still for as long as it exists.</summary>
public sealed class ScrollEnableControl : Script
{
    // Each stop ends by itself after StopSeconds, so the next stop is sent a little earlier.
    private static readonly Wait Pause = Wait.Seconds(ScrollSwitch.StopSeconds - 0.05f);

    protected override void OnEnable() => StartRoutine(Hold());

    protected override void OnDestroy() => MapEvents.AllowScrolling(true);

    private IEnumerator Hold()
    {
        while (Enabled)
        {
            MapEvents.AllowScrolling(false);
            yield return Pause;
        }
    }
}

/// <summary>
/// Tells the strip to stop when the player begins to drag this object's scroll view, and to scroll again when the view has come to rest.
/// </summary>
[Needs(typeof(ScrollView))]
public sealed class DragController : Script
{
    [NotCopied] public bool scrolling;

    private ScrollView view = null!;

    public void OnBeginDrag()
    {
        BeginScrolling();
        Messenger.Dispatch(MapEvents.StripScroll, false);
    }

    public void BeginScrolling() => scrolling = true;

    // Scenes may bind events of the scroll view to OnDrag and OnScroll.
    public void OnDrag() => BeginScrolling();

    public void OnScroll() => BeginScrolling();

    protected override void OnStart()
    {
        view = GetComponent<ScrollView>()!;
        view.BeginDrag.Add(OnBeginDrag);
    }

    protected override void OnUpdate()
    {
        if (!scrolling || view.IsDragging || view.Velocity != Vector2.Zero) return;
        scrolling = false;
        Messenger.Dispatch(MapEvents.StripScroll, true);
    }
}
