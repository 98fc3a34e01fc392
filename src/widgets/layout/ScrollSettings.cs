using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>How strips of pages follow the finger.</summary>
public sealed class ScrollSettings : DataAsset
{
    /// <summary>How fast the strip closes up to the finger, and to its page when the finger is gone.</summary>
    public float SwipingSpeed = 15, AfterSwipeSpeed = 4;

    /// <summary>
    /// The higher, the shorter a throw carries on. At 60 frames a second, 250 gives it the way of about a quarter of a second.
    /// </summary>
    public float AfterSwipeDistanceIndex = 250;

    /// <summary>
    /// The band of the screen, in shares of its height, that takes swipes of the parents' questionnaire, and the gap between its pages.
    /// </summary>
    public Vector2 UvYRange = new(0, 1);
    public float Space;
}
