using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// The icons of the map stand on a long strip that the child scrolls. This script sets the strip's length, moves the icons with the strip,
/// and opens the map at the place where the child left it.
/// </summary>
public sealed class ScrollerManager : Script
{
    /// <summary>Where the child left the map. It is null when the map is to begin where its scene puts the strip.</summary>
    private static float? lastScroll;

    /// <summary>The strip: the content of <see cref="scrollView"/>, anchored at its left edge.</summary>
    public SceneObject scroller = null!;
    public SceneObject scrollView = null!;

    /// <summary>The parent of the icons. It is always at the left edge of the strip.</summary>
    public SceneObject icons = null!;
    public SceneObject? firstGame, lastGame;

    /// <summary>The distance of each game's icon from the left edge of the strip, by the name of the game.</summary>
    public DictionaryStringVector3 gameIconNamesPosition = [];

    /// <summary>The strip is at least this long, even if it has only a few games.</summary>
    public float leastWidth;

    private PointerCatcher? graphicRaycaster;
    private bool mapAdapted, initialized;

    static ScrollerManager() => Statics.OnReset(() =>
    {
        Initialized = null;
        lastScroll = null;
    });

    public static event Action? Initialized;

    private Rectangle Strip => (Rectangle)scroller.Transform;

    /// <summary>The length of the part of the strip that is hidden to the left of the view.</summary>
    private float Scroll { get => -Strip.AnchoredPosition.x; set => Strip.AnchoredPosition = new(-value, Strip.AnchoredPosition.y); }

    public static void ResetPositions() => lastScroll = null;

    protected override void OnEnable()
    {
        NavigationButtonsManager.HomeButtonPressed += OnHomeButtonPressed;
        DefaultMapAdaptateCrossPromo.Adaptated += OnMapAdapted;
    }

    protected override void OnDisable()
    {
        NavigationButtonsManager.HomeButtonPressed -= OnHomeButtonPressed;
        DefaultMapAdaptateCrossPromo.Adaptated -= OnMapAdapted;
    }

    protected override void OnStart() => StartRoutine(Begin());

    /// <summary>The scroll view moves the strip in its late update, so the icons have to follow in a late update too.</summary>
    protected override void OnLateUpdate()
    {
        if (initialized) FollowStrip();
    }

    private void FollowStrip()
    {
        var isViewOpen = AppState.instance.isShowUIView || AppState.instance.uiContainer?.Transform.ChildCount > 0;
        // While a view is open, presses must not reach the map.
        graphicRaycaster?.Enabled = !isViewOpen;
        icons.SetPositionX(Strip.Position.x);
        lastScroll = Scroll;
    }

    private void OnMapAdapted() => mapAdapted = true;

    private void OnHomeButtonPressed()
    {
        ResetPositions();
        // Otherwise the next late update would store the old scroll position again.
        SceneObject.SetActive(false);
    }

    private IEnumerator Begin()
    {
        graphicRaycaster = GetComponent<PointerCatcher>();
        var usualScroll = lastScroll ?? Scroll;
        while (!mapAdapted) yield return null;
        Strip.SetSize(axis: 0, Math.Max(CalculateScrollWidth(), leastWidth));
        var viewWidth = ((Rectangle)scrollView.Transform).Size.x;
        // After a game, the icon of this game is in the middle of the view.
        var wanted = gameIconNamesPosition.TryGetValue(SceneManager.PreviousSceneName, out var x) ? x - viewWidth / 2 : usualScroll;
        Scroll = Math.Clamp(wanted, 0, Math.Max(0, Strip.Size.x - viewWidth));
        initialized = true;
        FollowStrip();
        Initialized.Raise();
    }

    /// <summary>The width from the first icon to the last, with an icon's width to spare on each side.</summary>
    private float CalculateScrollWidth()
    {
        if (!firstGame || !lastGame) return 0;
        var left = firstGame.GetPositionX() - CapWidth(firstGame);
        var right = lastGame.GetPositionX() + CapWidth(lastGame);
        return right - left;
    }

    private static float CapWidth(SceneObject icon) =>
        icon.FindChildByName("MAIN_CAP")!.Transform.GetChild(0).SceneObject.GetBounds().Size.x;
}

/// <summary>In spite of its name, it holds a float for each name.</summary>
public sealed class DictionaryStringVector3 : SerializableDictionaryBase<string, float>;

/// <summary>Keeps the screen covered until the strip is at its place.</summary>
public sealed class ScrollActionBeforeSceneLoaded : Script, IActionBeforeSceneLoaded
{
    private bool initialized;

    public IEnumerator ActionBeforeSceneLoaded()
    {
        while (!initialized) yield return null;
    }

    protected override void OnWake() => ScrollerManager.Initialized += ScrollManagerInitialized;
    protected override void OnDestroy() => ScrollerManager.Initialized -= ScrollManagerInitialized;

    private void ScrollManagerInitialized() => initialized = true;
}
