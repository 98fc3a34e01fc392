using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Finds the lane in which a tool comes down to a patch of mud: above the patch, unless the driver's face is in the way.</summary>
public sealed class FindToolLane : InstantAction
{
    public Var<SceneObject?> patch = new(), driver = new();

    /// <summary>The least distance from the driver, sideways.</summary>
    public float room;

    /// <summary>
    /// The tool never comes down to the right of this x, even if it then hides the driver's face. Further right, the narrowest window would
    /// not show the tool.
    /// </summary>
    public float maxX = float.MaxValue;
    public Var<float> storeX = new();

    protected override void Work()
    {
        if (patch.Value?.Transform.Position.x is not { } mud || driver.Value?.Transform.Position.x is not { } face) return;
        var lane = mud < face ? MathF.Min(mud, face - room) : MathF.Max(mud, face + room);
        storeX.Value = MathF.Min(maxX, lane);
    }
}
