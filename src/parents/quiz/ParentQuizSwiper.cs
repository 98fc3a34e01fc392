using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>A strip of pages that follows the pointer and then stops at a page. All positions are the local x of the strip.</summary>
public sealed class ParentQuizSwiper : Script
{
    // When the pointer moves less than this share of the screen's width, the touch is a tap and not a swipe.
    private const float TapShare = 0.05f;

    /// <summary>The strip, parent of the pages.</summary>
    public Transform RefObject = null!;
    public List<Transform> Pages = [];
    public ScrollSettings ScrollSettings = null!;
    public ParentsPagination pagination = null!;
    public float MotionSensitivity = 1;

    /// <summary>The position at the first page. In spite of the name, this is the largest position, because the strip moves left.</summary>
    public float MinPosition;

    private float speed, targetPosition, previousTouchPosition;

    /// <summary>Where the touch began. Unlike the other positions, this is a pixel of the screen.</summary>
    private float startTouchPosition;

    /// <summary>The latest frame in which the pointer dragged the strip. At first, a number for which IsSwiping is false.</summary>
    private int swipedAtFrame = -3;
    private bool inputEnabled = true, isTouched, movedByArrow;

    public float LevelWidth { get; private set; }
    public float CurrentPosition
    {
        get => RefObject.LocalPosition.x;
        set => RefObject.LocalPosition = RefObject.LocalPosition with { x = value };
    }

    /// <summary>The position at the last page. In spite of the name, this is the smallest position.</summary>
    public float MaxPosition => -LevelWidth * (Pages.Count - 1);
    public bool InMotion => MathF.Abs(CurrentPosition - targetPosition) > MotionSensitivity;

    /// <summary>The page nearest to the middle of the screen. Exactly between two pages, the earlier page counts.</summary>
    public int CurrentPageIndex =>
        LevelWidth > 0 ? Math.Clamp((int)MathF.Ceiling(-CurrentPosition / LevelWidth - 0.5f), 0, Pages.Count - 1) : 0;

    /// <summary>Whether the pointer drags the strip or has just released the strip.</summary>
    public bool IsSwiping => Time.FrameCount - swipedAtFrame <= 2;
    public bool IsOnLastPage => CurrentPageIndex == Pages.Count - 1;
    public TimelinePlayer? CurrentPageTimelinePlayer => Pages[CurrentPageIndex].GetComponent<TimelinePlayer>();
    public float SwipingSpeed => ScrollSettings.SwipingSpeed;
    public float AfterSwipeSpeed => ScrollSettings.AfterSwipeSpeed;
    public float AfterSwipeDistanceIndex => ScrollSettings.AfterSwipeDistanceIndex;
    public Vector2 UvYRange => ScrollSettings.UvYRange;

    private bool IsPointerInZone
    {
        get
        {
            var y = InputMT.mousePosition.y / Screen.Height;
            return y > UvYRange.x && y < UvYRange.y;
        }
    }

    private float PointerX => Camera.Main is { } camera ? camera.ScreenToWorld(InputMT.mousePosition).x / RefObject.WorldScale.x : 0;

    /// <summary>Turns to the next page, for the arrows. Other controls use <see cref="Turn"/>.</summary>
    public void MoveRight() => MoveByArrow(1);
    public void MoveLeft() => MoveByArrow(-1);

    /// <summary>Turns forward by this number of pages, or back if the number is negative.</summary>
    public void Turn(int pages)
    {
        targetPosition -= pages * LevelWidth;
        speed = AfterSwipeSpeed;
    }

    public void LockInput(bool locked) => inputEnabled = !locked;
    public void StopMoving() => targetPosition = CurrentPosition;

    // The pages can't be measured in OnWake yet, because their pictures wake later and have no size before that.
    protected override void OnStart()
    {
        KeepAskedPages();
        LevelWidth = (BoundsTool.GetBounds(Pages[0]).Size.x + ScrollSettings.Space) / RefObject.WorldScale.x;
        for (var i = 0; i < Pages.Count; i++) Pages[i].LocalPosition = new(LevelWidth * i, 0, 0);
        StopMoving();
    }

    protected override void OnUpdate()
    {
        // Math.Clamp would fail if the scene set MinPosition farther left than MaxPosition.
        targetPosition = Math.Min(Math.Max(targetPosition, MaxPosition), MinPosition);
        var before = CurrentPosition;
        var inZone = inputEnabled && IsPointerInZone;
        // A locked strip does not slide on, but goes to the nearest page.
        if (!inputEnabled) EndSwipe(moved: 0);
        if (inZone) ExecuteSwipe();
        CurrentPosition = Mathf.Lerp(before, targetPosition, speed * Time.Delta);
        var isHeld = inZone && InputMT.GetMouseButton(0);
        if (isTouched && !isHeld) EndSwipe(moved: CurrentPosition - before);
        if (inputEnabled) AnimateRestingPage();
    }

    private void KeepAskedPages()
    {
        List<Transform> chosen = [.. QuizData.Current.ChoosePages(Pages.Count).Select(page => Pages[page])];
        foreach (var page in Pages.Except(chosen))
        {
            Destroy(page.SceneObject);
            pagination.RemoveOneCircle();
        }
        Pages = chosen;
    }

    private void MoveByArrow(int pages)
    {
        Turn(pages);
        movedByArrow = true;
    }

    private void ExecuteSwipe()
    {
        if (!InputMT.GetMouseButton(0)) return;
        if (!isTouched) StartSwipe();
        targetPosition += PointerX - previousTouchPosition;
        previousTouchPosition = PointerX;
        var moved = MathF.Abs(InputMT.mousePosition.x - startTouchPosition);
        // A swipe stays a swipe even when the pointer comes back to where the swipe began.
        if (IsSwiping || moved > TapShare * Screen.Width) swipedAtFrame = Time.FrameCount;
    }

    private void StartSwipe()
    {
        startTouchPosition = InputMT.mousePosition.x;
        previousTouchPosition = PointerX;
        targetPosition = CurrentPosition;
        isTouched = true;
        speed = SwipingSpeed;
    }

    /// <summary>The strip slides on, further after a faster swipe, and stops at a page.</summary>
    private void EndSwipe(float moved)
    {
        // The touch of an arrow is a swipe too. So the first swipe that ends after an arrow stays on the page that the arrow chose.
        if (!movedByArrow) targetPosition += ScrollSettings.WayAfterSwipe(moved);
        isTouched = false;
        movedByArrow = false;
        speed = AfterSwipeSpeed;
        targetPosition = NearestPagePosition(targetPosition);
    }

    private float NearestPagePosition(float position) =>
        LevelWidth > 0 ? LevelWidth * MathF.Round(position / LevelWidth, MidpointRounding.AwayFromZero) : 0;

    private void AnimateRestingPage()
    {
        if (!InMotion && CurrentPageTimelinePlayer is { IsStarted: false } player) player.PlayTimeline();
    }
}
