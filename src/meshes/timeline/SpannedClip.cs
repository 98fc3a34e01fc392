using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A clip whose scene may give it another span than its place on the timeline.</summary>
public abstract class SpannedClip : TimelineItem
{
    public double TimeStart, TimeEnd;

    protected (double start, double end) Span => TimeEnd > 0 ? (TimeStart, TimeEnd) : (At, At + Length);
}
