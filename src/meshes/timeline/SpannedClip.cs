using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A clip that knows its span on the timeline. When a scene leaves the span out, it is where the clip lies.</summary>
public abstract class SpannedClip : TimelineItem
{
    public double TimeStart, TimeEnd;

    protected (double start, double end) Span => TimeEnd > 0 ? (TimeStart, TimeEnd) : (At, At + Length);
}
