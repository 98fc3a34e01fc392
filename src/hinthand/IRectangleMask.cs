using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>A component that clips pictures to a rectangle; the category map's mask tool is one.</summary>
public interface IRectangleMask
{
    /// <summary>x, y, width and height.</summary>
    Vector4 PositionSize { get; set; }
}
