using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A clip whose scene can set other times than the clip's place on the timeline. These times count when TimeEnd is set.</summary>
public abstract class SpannedClip : TimelineItem
{
    public double TimeStart, TimeEnd;

    protected (double start, double end) Span => TimeEnd > 0 ? (TimeStart, TimeEnd) : (At, At + Length);
}
