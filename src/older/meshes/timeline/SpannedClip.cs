using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A clip that can have its own start and end. Without TimeEnd, the clip's place on the timeline decides.</summary>
public abstract class SpannedClip : TimelineItem
{
    public double TimeStart, TimeEnd;

    protected (double start, double end) Span => TimeEnd > 0 ? (TimeStart, TimeEnd) : (At, At + Length);
}
