using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>How strips of pages follow the finger.</summary>
public sealed class ScrollSettings : DataAsset
{
    /// <summary>How fast the strip closes up to the finger, and to its page when the finger is gone.</summary>
    public float SwipingSpeed = 15, AfterSwipeSpeed = 4;

    /// <summary>
    /// The higher this is, the less far a thrown strip goes on. With 250 and 60 frames a second, the throw adds as much way as the strip
    /// made in about a quarter of a second.
    /// </summary>
    public float AfterSwipeDistanceIndex = 250;

    /// <summary>The band of the screen, in shares of its height, that takes the swipes of the parents' questionnaire.</summary>
    public Vector2 UvYRange = new(0, 1);

    /// <summary>The gap between the pages of the questionnaire.</summary>
    public float Space;
}
