using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

// What fingers do to the strip.
public sealed partial class HScrollProxyWidget
{
    /// <summary>If durationLongTap is not greater than this, long presses are switched off.</summary>
    private const float ShortestLongTap = 0.35f;

    /// <summary>Touch zones also count when they lie up to this far behind the camera's far end.</summary>
    private const float BehindView = 1000;
    private const string IgnoreTag = "TKIgnoreBound";

    private readonly List<Gesture> recognizers = [];
    private TouchArea[] tkIgnoreBoundsCollider = [], tapLeftCollider = [], tapCenterCollider = [], tapRightCollider = [];
    private PanGesture pan = null!;
    private double swipeTime;
    private float swipeSpeed;

    /// <summary>True once the finger has moved the strip.</summary>
    private bool isDragged;

    /// <summary>True while a long press holds a side zone.</summary>
    private bool isZoneHeld;

    /// <summary>Tells whether a touch at this point must not move the strip.</summary>
    public bool TouchInLockArea(Vector2 point) => Hit(tkIgnoreBoundsCollider, point) >= 0;

    /// <summary>Tells where a tap at this point moves the strip: −1 for left, 1 for right, 0 for nowhere.</summary>
    public int DetectDirMove(Vector2 point)
    {
        if (Hit(tapLeftCollider, point) >= 0) return -1;
        return Hit(tapRightCollider, point) >= 0 ? 1 : 0;
    }

    /// <summary>
    /// Gives the area where gestures count, in pixels of the screen. Without a frame for this screen it is the whole screen.
    /// </summary>
    public Rect GetBoundaryFrame(VornAppAspectRatioAndBoundsDictionary frames, Vector2 pixelsPerUnit)
    {
        var box = frames.For(activeAspect);
        if (box.extents == Vector3.Zero || !workCamera) return new(0, 0, Screen.Width, Screen.Height);
        var size = Vector2.Scale(box.Size, pixelsPerUnit);
        return new((Vector2)workCamera.WorldToScreen(box.center) - size / 2, size);
    }

    private void FindZones()
    {
        var ignored = settings.tkIgnoreBounds;
        // Some old scenes have one empty entry in place of an empty list.
        if (ignored is [] or [null]) ignored = Search.AllByTag(IgnoreTag);
        tkIgnoreBoundsCollider = CollidersOf(ignored);
        tapLeftCollider = CollidersOf(settings.tapObjects.tapLeft);
        tapCenterCollider = CollidersOf(settings.tapObjects.tapCenter);
        tapRightCollider = CollidersOf(settings.tapObjects.tapRight);
    }

    private void AddRecognizers()
    {
        RemoveRecognizers();
        var pixelsPerUnit = workCamera ? PixelsPerUnit(workCamera) : Vector2.One;
        var panArea = GetBoundaryFrame(settings.boundFrameData.toPanFrame, pixelsPerUnit);
        var tapArea = GetBoundaryFrame(settings.boundFrameData.toTapFrame, pixelsPerUnit);
        pan = new() { Area = panArea };
        Add(pan, OnPan, OnPanComplete);
        Add(new SwipeGesture { Area = panArea }, OnSwipe);
        Add(new TapGesture { Area = tapArea }, OnTap);
        if (settings.durationLongTap <= ShortestLongTap) return;
        const int anyNumber = -1;
        var longPress = new LongPressGesture { Area = tapArea, MinSeconds = settings.durationLongTap, Touches = anyNumber };
        Add(longPress, OnLongTap, _ => isZoneHeld = false);
    }

    private static Vector2 PixelsPerUnit(Camera camera)
    {
        // The size of a camera is half the height of its view.
        var viewHeight = 2 * camera.Size;
        var viewWidth = viewHeight * camera.Aspect;
        return new(Screen.Width / viewWidth, Screen.Height / viewHeight);
    }

    private void Add<T>(T gesture, Action<T> recognised, Action<Gesture>? completed = null) where T : Gesture
    {
        gesture.Recognised += g => recognised((T)g);
        gesture.Completed += completed;
        recognizers.Add(gesture);
        Gestures.Add(gesture);
    }

    private void RemoveRecognizers()
    {
        foreach (var gesture in recognizers) Gestures.Remove(gesture);
        recognizers.Clear();
    }

    private void OnPan(PanGesture gesture)
    {
        var canBeDragged = motion is Motion.None or Motion.Settling;
        if (lockScroll || !canBeDragged || TouchInLockArea(gesture.Location)) return;
        // The finger stops a strip that still settles after an earlier drag.
        if (motion == Motion.Settling) Finish();
        isDragged = true;
        X += ToStrip(gesture.LastStep.x);
    }

    private void OnSwipe(SwipeGesture gesture)
    {
        var direction = gesture.Direction == SwipeDirection.Left ? -1 : 1;
        swipeSpeed = lockScroll ? 0 : ToStrip(gesture.Speed * Gestures.PixelsPerCm) * direction;
        swipeTime = Time.Now;
    }

    /// <summary>Converts pixels of the screen to units of the strip's parent, in which the strip moves.</summary>
    private float ToStrip(float pixels)
    {
        var way = new Vector3(pixels * Gestures.UnitsPerPixel.x, 0);
        return Transform.Parent is { } parent ? parent.InverseTransformVector(way).x : way.x;
    }

    /// <summary>
    /// A dragged strip always comes to rest on an item. If the strip is locked when the finger lets go, it takes the nearest item.
    /// </summary>
    private void OnPanComplete(Gesture _)
    {
        var count = lockScroll ? 0 : CountOfPush();
        var wasDragged = isDragged;
        swipeSpeed = 0;
        isDragged = false;
        if (!wasDragged || motion != Motion.None || !IsActiveAndEnabled) return;
        var moving = settings.moving;
        // To the left, count is negative, so the glide always takes minTime, for old scenes.
        var seconds = MathF.Max(moving.minTime, MathF.Min(moving.maxTime, moving.minTime + moving.stepTime * count));
        // Like count, CurrentItem is negative when the strip has moved to the left.
        var targetItem = CurrentItem + count;
        Glide(Motion.Settling, ItemPitch * targetItem, seconds, moving.At);
    }

    /// <summary>
    /// Tells how many items further the strip glides when the finger lets go. The number is negative to the left. After a swipe, it depends
    /// on the speed of the swipe. Without a swipe, or after a slow one, the strip glides one item further if the finger still moved fast in
    /// its last frame.
    /// </summary>
    private int CountOfPush()
    {
        var wasSwiped = Time.Now - swipeTime <= settings.timeSwipeReaction && ItemPitch > 0;
        var count = wasSwiped ? (int)MathF.Round(settings.scaleSwipeVelocity * swipeSpeed / ItemPitch) : 0;
        if (count != 0) return count;
        if (MathF.Abs(pan.LastStep.x) <= settings.thresholdShortPush) return 0;
        return pan.LastStep.x >= 0 ? 1 : -1;
    }

    private void OnTap(TapGesture gesture)
    {
        swipeSpeed = 0;
        if (motion != Motion.None || lockScroll) return;
        // If there are no centre zones, taps on the side zones are ignored too, for old scenes.
        if (tapCenterCollider.Length == 0) return;
        var zone = Hit(tapCenterCollider, gesture.Location);
        if (zone >= 0) Messenger.Dispatch(AMEvents.uiSPTapActiveItem, CurrentItem, zone);
        else MoveItems(DetectDirMove(gesture.Location), settings.moving.minTime);
    }

    private void OnLongTap(LongPressGesture gesture)
    {
        if (motion != Motion.None || lockScroll) return;
        var direction = DetectDirMove(gesture.Location);
        if (direction == 0) return;
        isZoneHeld = true;
        motion = Motion.Scrolling;
        move = StartRoutine(Scroll(direction));
    }

    /// <summary>Gives the index of the first zone under the point, or −1 if there is none.</summary>
    private int Hit(TouchArea[] zones, Vector2 point)
    {
        if (!workCamera || zones.Length == 0) return -1;
        var ray = workCamera.ScreenRay(point);
        return Array.FindIndex(zones, z => z && z.IsActiveAndEnabled && z.Raycast(ray, workCamera.Far + BehindView, out _));
    }

    private static TouchArea[] CollidersOf(SceneObject?[] objects) =>
        [.. objects.Where(o => o).Select(o => o!.GetComponent<TouchArea>()).OfType<TouchArea>()];
}
