using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>The usual drag, but a stretched thing keeps its shape, and the released thing shrinks as softly as it has grown.</summary>
public sealed class Drag : WJ_FollowMouse
{
    private const float ReturnSeconds = 0.3f;

    public override void Exit()
    {
        if (Dragged && ScaleTime.Value > 0) SoftChange.Begin(Dragged, ScaleTime.Value);
        base.Exit();
    }

    /// <summary>
    /// When the press is broken off, for example because the window loses the focus, the child has not dropped the thing. So the graph
    /// finds the thing where it was taken.
    /// </summary>
    protected override void Release(Transform dragged)
    {
        if (Finger.IsBrokenOff)
        {
            SoftChange.Begin(dragged, ReturnSeconds);
            dragged.Position = home;
        }
        base.Release(dragged);
    }

    protected override Vector3 Grown(Vector3 rest, float factor) => new(rest.x * factor, rest.y * factor, rest.z);
}
