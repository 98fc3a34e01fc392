using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A clip that can start and end at other times than its place on the timeline says. It does so when TimeEnd is set.</summary>
public abstract class SpannedClip : TimelineItem
{
    public double TimeStart, TimeEnd;

    protected (double start, double end) Span => TimeEnd > 0 ? (TimeStart, TimeEnd) : (At, At + Length);
}
