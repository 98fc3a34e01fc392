using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The given places lie on two parabolas, one above and one below an object. This action moves the places up or down onto an ellipse, so
/// that none of them touches a round table.
/// </summary>
public sealed class RoundOutPlaces : InstantAction
{
    public OwnerVar target = new();
    public ArrayVar<Vector3> places = new();

    /// <summary>The largest height of the parabolas above the object, and their largest depth below it.</summary>
    public Var<float> halfHeight = 0f;

    protected override void Work()
    {
        if (target.Value?.Transform.Position.y is not { } middle) return;
        places.Set(places.Items.ConvertAll(place => place with { y = middle + RoundOut(place.y - middle) }));
    }

    /// <summary>Turns the height of a point on the parabola, h(1 - x²), into its height on the ellipse, h√(1 - x²).</summary>
    private float RoundOut(float height) => MathF.CopySign(MathF.Sqrt(MathF.Abs(height) * halfHeight.Value), height);
}
