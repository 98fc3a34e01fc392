using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Moves to a point of the world, through other points first if wanted.</summary>
public class QZ_MoveToBySpeed : SpeedMover
{
    public bool useIntermediatePositions;
    public Vector3[]? intermediatePositions;
    public bool resetZAtTheEnd;
    public float zForReset;

    private int passed;

    public override Vector3 Arrival => resetZAtTheEnd ? destinationPosition with { z = zForReset } : destinationPosition;

    protected override void OnUpdate()
    {
        if (!useIntermediatePositions || intermediatePositions == null || passed >= intermediatePositions.Length) base.OnUpdate();
        else if (StepTowards(intermediatePositions[passed])) passed++;
    }
}

/// <summary>Moves to a point of the world and reaches a world scale at the same moment.</summary>
public sealed class JD1_QZ_MoveToBySpeed : SpeedMover
{
    public Vector3 destiantionScale = Vector3.One;

    protected override void OnUpdate()
    {
        var left = Vector3.Distance(Transform.Position, destinationPosition);
        if (left > 0)
        {
            // The scale covers the same share of its remaining change as the object covers of its remaining way.
            var share = speed * Time.Delta / left;
            SceneObject.SetGlobalScale(Vector3.Lerp(Transform.WorldScale, destiantionScale, share));
        }
        base.OnUpdate();
    }

    protected override void Arrive()
    {
        base.Arrive();
        SceneObject.SetGlobalScale(destiantionScale);
    }
}

public sealed class JD2_QZ_MoveToBySpeed : QZ_MoveToBySpeed;

public sealed class JD3_QZ_MoveToBySpeed : QZ_MoveToBySpeed;
