using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Tells how strips of pages follow the finger.</summary>
public sealed class ScrollSettings : DataAsset
{
    /// <summary>How fast the strip follows the finger.</summary>
    public float SwipingSpeed = 15;

    /// <summary>How fast the strip glides to a page when the finger has let go.</summary>
    public float AfterSwipeSpeed = 4;

    /// <summary>The higher this value, the less far a strip slides on after a swipe.</summary>
    public float AfterSwipeDistanceIndex = 250;

    /// <summary>
    /// The part of the screen where swipes turn the pages of the parents' questionnaire: from x to y, where 0 is the bottom of the screen
    /// and 1 is the top.
    /// </summary>
    public Vector2 UvYRange = new(0, 1);

    /// <summary>The gap between the pages of the questionnaire.</summary>
    public float Space;

    /// <summary>Returns how far a strip slides on after a swipe that moved it this far in the last frame.</summary>
    public float WayAfterSwipe(float movedInFrame)
    {
        if (Time.Delta <= 0) return 0;
        var velocity = movedInFrame / Time.Delta;
        // At 60 frames a second and with the usual index of 250, this is about a quarter of a second. With fewer frames a second it is
        // less, and existing settings may depend on that.
        var secondsToSlide = 1 / (Time.Delta * AfterSwipeDistanceIndex);
        return velocity * secondsToSlide;
    }
}
