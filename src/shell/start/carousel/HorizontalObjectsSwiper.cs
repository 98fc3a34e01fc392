using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>A strip of pages that follows the finger. When the finger lets go, the strip slides on and stops at a whole page.</summary>
public sealed partial class HorizontalObjectsSwiper : Script
{
    /// <summary>When set, the strip has no ends: a page that leaves on one side comes back on the other side.</summary>
    public bool Repeating;
    public bool AutoScroll;
    public float AutoScrollDelay = 5;

    /// <summary>The strip that moves.</summary>
    public Transform RefObject = null!;

    /// <summary>The middle of the visible area. Without it the middle is at x = 0.</summary>
    public Transform? AreaCenterPoint;

    /// <summary>
    /// The pages are measured when this component wakes, or as soon as its popup begins to grow. A rounded rectangle has no size before it
    /// wakes, so pages with rounded rectangles must stand before this component in the scene's file.
    /// </summary>
    public List<Transform> Pages = [];
    public LocalizedText? PagesNameDisplay;
    public List<string> PagesTerms = [];
    public SlidesPagination? Pagination;

    /// <summary>Screens whose shape has no entry in Offsets use the entry of this shape.</summary>
    public AspectRatioType DefaultAspectRatio;
    public AspectBasedOffset Offsets = [];
    public float TouchDistanceScale = 1;
    public ScrollSettings ScrollSettings = null!;

    /// <summary>The object that a press must hit.</summary>
    public string TouchableAreaName = "";

    /// <summary>How far the strip moves from one page to the next.</summary>
    [NotCopied] public float LevelWidth { get; private set; }

    /// <summary>The strip cannot slide further to the right than this. At 0, the first page is in view.</summary>
    public float MinPosition { get; set; }

    private IAspectRatioCalculator? aspectRatioCalculator;
    private Camera? cachedCamera;

    /// <summary>The page whose name is shown.</summary>
    private int namedPageIndex = -1;
    private float offset, speed, targetPosition, previousTouchPosition, autoScrollTimer;
    private bool inputEnabled = true, isTouched, hasPlacedPages;

    /// <summary>
    /// True while a finger is down that has turned the page by an arrow. If it slips off the arrow, it must not stop the strip.
    /// </summary>
    private bool ignoresFinger;

    [Inject(Optional = true)]
    public void Construct(IAspectRatioCalculator? calculator) => aspectRatioCalculator = calculator;

    public float CurrentPosition
    {
        get => RefObject.LocalPosition.x;
        private set => RefObject.SetLocalX(value);
    }

    /// <summary>The strip cannot slide further to the left than this. Here, the last page is in view.</summary>
    public float MaxPosition => -LevelWidth * (Pages.Count - 1);
    public bool InMotion => MathF.Abs(CurrentPosition - targetPosition) > 1;
    public AspectRatioType CurrentAspect => aspectRatioCalculator?.GetAspectRatio() ?? DefaultAspectRatio;
    public float SwipingSpeed => ScrollSettings.SwipingSpeed;
    public float AfterSwipeSpeed => ScrollSettings.AfterSwipeSpeed;
    public float AfterSwipeDistanceIndex => ScrollSettings.AfterSwipeDistanceIndex;

    /// <summary>
    /// The page nearest to x = 0 and not to <see cref="AreaCenterPoint"/>, for old scenes. Reading it also updates the shown name.
    /// </summary>
    public int CurrentPageIndex
    {
        get
        {
            var current = 0;
            for (var i = 1; i < Pages.Count; i++)
                if (MathF.Abs(Pages[i].Position.x) < MathF.Abs(Pages[current].Position.x)) current = i;
            if (current != namedPageIndex) ShowName(current);
            return current;
        }
    }

    /// <summary>The page nearest to <see cref="AreaCenterPoint"/>.</summary>
    public Transform CurrentPage => Pages.MinBy(p => MathF.Abs(p.Position.x - Center))!;

    /// <summary>Of several pages at the same place, the last one counts.</summary>
    public Transform LeftmostPage => Pages.Aggregate((a, b) => b.Position.x <= a.Position.x ? b : a);
    public Transform RightmostPage => Pages.Aggregate((a, b) => b.Position.x >= a.Position.x ? b : a);

    /// <summary>How far the strip moves in the world when its position changes by 1. This is negative in a mirrored group.</summary>
    private float UnitInWorld => RefObject.Parent ? RefObject.Parent.WorldScale.x : 1;

    /// <summary>
    /// True in a popup that has hardly begun to grow, or has closed by shrinking. Its pages are too small to be measured exactly, and a
    /// finger cannot move them.
    /// </summary>
    private bool IsShrunkAway => MathF.Abs(UnitInWorld) < 0.001f;

    /// <summary>The distance from one page to the next inside the strip, which may be scaled itself.</summary>
    private float PageDistance => LevelWidth / RefObject.LocalScale.x;

    private float Center => AreaCenterPoint ? AreaCenterPoint.Position.x : 0;

    private Camera? Eye
    {
        get
        {
            if (!cachedCamera) cachedCamera = Camera.Main;
            return cachedCamera;
        }
    }

    public void MoveLeft() => Turn(-1);
    public void MoveRight() => Turn(1);

    /// <summary>Turns back by the number of all pages. A strip with ends then stops at its first page.</summary>
    public void MoveToStart() => Turn(-Pages.Count);

    /// <summary>Turns forward by this number of pages. A negative number turns back.</summary>
    public void Turn(int pages)
    {
        targetPosition -= LevelWidth * pages;
        speed = AfterSwipeSpeed;
        ignoresFinger = !isTouched && InputMT.GetMouseButton(0);
    }

    public void StopMoving() => targetPosition = CurrentPosition;

    /// <summary>Moves the strip at once by this number of pages. Call <see cref="StopMoving"/> next, or the strip slides back.</summary>
    public void SwitchSlideTo(int pages) => CurrentPosition -= LevelWidth * pages;

    /// <summary>A locked strip stands still.</summary>
    public void LockInput(bool locked) => inputEnabled = !locked;

    public void SetupAutoScrollState(bool state) => AutoScroll = state;

    protected override void OnWake()
    {
        if (!ScrollSettings) ScrollSettings = new();
        FitOffset();
        if (!IsShrunkAway) PlacePages();
        targetPosition = CurrentPosition;
        Screen.Resized += FitOffset;
    }

    /// <summary>A strip that is hidden during a drag is not told of the release. It must not stay between two pages.</summary>
    protected override void OnDisable()
    {
        if (isTouched) EndSwipe(moved: 0);
    }

    protected override void OnDestroy() => Screen.Resized -= FitOffset;

    protected override void OnUpdate()
    {
        if (IsShrunkAway)
        {
            EndSwipe(moved: 0);
            return;
        }
        if (!hasPlacedPages) PlacePages();
        // The strip must not slide away under a finger that has just landed.
        if (AutoScroll && inputEnabled && !InputMT.GetMouseButton(0)) ScrollByItself();
        if (Repeating) Balance();
        KeepWithinPages();
        // Reading the index updates the name of the page, also on a locked strip.
        _ = CurrentPageIndex;
        if (!inputEnabled)
        {
            // The strip stands still while it is locked. This only chooses the page to which it will slide when it is unlocked.
            EndSwipe(moved: 0);
            return;
        }
        FollowFinger();
        if (Pagination) Pagination.ActiveCircle = CurrentPageIndex;
    }

    private void PlacePages()
    {
        hasPlacedPages = true;
        var widestPage = Pages.Max(p => BoundsTool.GetBounds(p, includeInActive: true).Size.x);
        LevelWidth = widestPage / MathF.Abs(UnitInWorld);
        for (var i = 0; i < Pages.Count; i++) Pages[i].SetLocalX(PageDistance * i - offset);
    }

    private void KeepWithinPages()
    {
        if (Repeating) return;
        // The first page is in view when the strip is at its right end, and the last page when it is at its left end.
        var rightEnd = MinPosition;
        var leftEnd = MaxPosition;
        if (targetPosition > rightEnd) targetPosition = rightEnd;
        if (targetPosition < leftEnd) targetPosition = leftEnd;
    }

    /// <summary>Moves all pages by the same distance, because a strip without ends has changed their order.</summary>
    private void FitOffset()
    {
        var previous = offset;
        offset = Offsets.TryGetValue(CurrentAspect, out var own) ? own : Offsets.GetValueOrDefault(DefaultAspectRatio);
        foreach (var page in Pages) page.LocalPosition += new Vector3(previous - offset, 0);
    }

    private void ScrollByItself()
    {
        autoScrollTimer += Time.Delta;
        if (autoScrollTimer < AutoScrollDelay) return;
        autoScrollTimer = 0;
        if (CurrentPageIndex == Pages.Count - 1 && !Repeating) MoveToStart();
        else MoveRight();
    }

    /// <summary>When all pages are on one side of the middle, the farthest page moves to the other side.</summary>
    private void Balance()
    {
        var stripLength = LevelWidth * MathF.Abs(UnitInWorld) * Pages.Count;
        if (Pages.TrueForAll(p => p.Position.x >= Center)) Shift(RightmostPage, -stripLength);
        else if (Pages.TrueForAll(p => p.Position.x <= Center)) Shift(LeftmostPage, stripLength);
    }

    private void Shift(Transform page, float way)
    {
        // A strip of one or two pages always has an empty side. Without this condition, a page would jump to and fro in every frame.
        var comesNearer = MathF.Abs(page.Position.x + way - Center) < MathF.Abs(page.Position.x - Center);
        if (comesNearer) page.Position += new Vector3(way, 0);
    }

    private void ShowName(int page)
    {
        namedPageIndex = page;
        if (PagesNameDisplay && page < PagesTerms.Count) PagesNameDisplay.Term = PagesTerms[page];
    }
}
