using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>What a <see cref="HScrollProxyWidget"/> scrolls, where it may be touched and how it moves.</summary>
public sealed class HScrollSettings
{
    public bool sendMoveFinishedEvent;
    public MovingData moving = new();
    public TapData tapObjects = new();
    public BoundFrameData boundFrameData = new();

    /// <summary>Touches on these do not draw the strip along. When there are none, all objects tagged "TKIgnoreBound" count.</summary>
    public SceneObject?[] tkIgnoreBounds = [];

    /// <summary>A last step of the finger that is longer than these pixels pushes the strip on by one item.</summary>
    public float thresholdShortPush = 12;
    public float scaleSwipeVelocity = 0.5f;

    /// <summary>A swipe counts when the finger goes up within this time.</summary>
    public float timeSwipeReaction = 0.25f;

    /// <summary>A value up to 0.35 means that there is no scrolling by holding.</summary>
    public float durationLongTap = 0.5f;
    public float scaleLongTapVelocity = 2;
    public float itemWidth = 600;

    [Authored] private VornAppAspectRatioAndFloatDictionary? _itemDistanceByAspect;
    [Authored] private float _itemDistance;

    /// <summary>The gap between items.</summary>
    public VornAppAspectRatioAndFloatDictionary ItemDistanceByAspect =>
        ScreenMap<float>.WithOthers(ref _itemDistanceByAspect, _itemDistance);
}

/// <summary>Objects whose colliders are touch zones. Those of <c>tapLeft</c> move the strip to the left.</summary>
public sealed class TapData
{
    public SceneObject?[] tapLeft = [], tapCenter = [], tapRight = [];
}

/// <summary>World boxes in which pans and swipes, and taps and long presses, may begin; an empty one is the whole screen.</summary>
public sealed class BoundFrameData
{
    public VornAppAspectRatioAndBoundsDictionary toPanFrame = [], toTapFrame = [];
}
