using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>The usual drag, but a stretched thing keeps its shape, and the released thing shrinks as softly as it has grown.</summary>
public sealed class Drag : WJ_FollowMouse
{
    public override void Exit()
    {
        if (Dragged && ScaleTime.Value > 0) SoftChange.Begin(Dragged, ScaleTime.Value);
        base.Exit();
    }

    protected override Vector3 Grown(Vector3 rest, float factor) => new(rest.x * factor, rest.y * factor, rest.z);
}
