using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>What a <see cref="HScrollProxyWidget"/> scrolls, where it may be touched and how it moves.</summary>
public sealed class HScrollSettings
{
    public bool sendMoveFinishedEvent;
    public MovingData moving = new();
    public TapData tapObjects = new();
    public BoundFrameData boundFrameData = new();

    /// <summary>
    /// A finger on one of these objects does not drag the strip. If the list is empty, all objects with the tag "TKIgnoreBound" are taken.
    /// </summary>
    public SceneObject?[] tkIgnoreBounds = [];

    /// <summary>If the finger moves by more pixels than this in the frame before it lifts, the strip goes on by one item.</summary>
    public float thresholdShortPush = 12;

    /// <summary>After a swipe, the strip glides on by the speed of the swipe multiplied by these seconds.</summary>
    public float scaleSwipeVelocity = 0.5f;

    /// <summary>A swipe has no effect if the finger stays on the screen for more seconds than this after the swipe.</summary>
    public float timeSwipeReaction = 0.25f;

    /// <summary>
    /// The strip scrolls when a finger holds a side zone for this many seconds. With 0.35 or less it never does, for old scenes.
    /// </summary>
    public float durationLongTap = 0.5f;

    /// <summary>A factor for the speed at which the strip scrolls while a finger holds a side zone.</summary>
    public float scaleLongTapVelocity = 2;
    public float itemWidth = 600;

    [Authored] private VornAppAspectRatioAndFloatDictionary? _itemDistanceByAspect;
    [Authored] private float _itemDistance;

    /// <summary>
    /// The gap between items for each shape of screen. Shapes that are not in this map use its entry AspectOthers. If the scene has not set
    /// the entry AspectOthers, that entry is _itemDistance.
    /// </summary>
    public VornAppAspectRatioAndFloatDictionary ItemDistanceByAspect =>
        ScreenMap<float>.WithOthers(ref _itemDistanceByAspect, _itemDistance);
}

/// <summary>
/// Objects whose colliders are touch zones. A tap on a <c>tapLeft</c> zone moves the strip to the left, and a tap on a <c>tapRight</c> zone
/// moves it to the right. A tap on a <c>tapCenter</c> zone does not move the strip, but is reported as a tap on the present item.
/// </summary>
public sealed class TapData
{
    public SceneObject?[] tapLeft = [], tapCenter = [], tapRight = [];
}

/// <summary>
/// Boxes in the world in which gestures can begin: pans and swipes in <c>toPanFrame</c>, taps and long presses in <c>toTapFrame</c>. An
/// empty box stands for the whole screen.
/// </summary>
public sealed class BoundFrameData
{
    public VornAppAspectRatioAndBoundsDictionary toPanFrame = [], toTapFrame = [];
}
