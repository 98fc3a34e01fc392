using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// A component that hides its object at first and then lets it grow. Code that measures the object asks for the full size.
/// </summary>
public interface IGrowsIn
{
    Transform Transform { get; }

    /// <summary>The object's scale at the end of its growth, or null when it does not grow.</summary>
    Vector3? FullScale { get; }
}
