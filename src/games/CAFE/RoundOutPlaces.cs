using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves places from the two parabolas around an object out to an ellipse, so that all keep clear of a round table.</summary>
public sealed class RoundOutPlaces : InstantAction
{
    public OwnerVar target = new();
    public ArrayVar<Vector3> places = new();

    /// <summary>How far the parabolas reach above and below the object.</summary>
    public Var<float> halfHeight = 0f;

    protected override void Work()
    {
        if (target.Value?.Transform.Position.y is not { } middle) return;
        places.Set(places.Items.ConvertAll(place => place with { y = middle + RoundOut(place.y - middle) }));
    }

    private float RoundOut(float height) => MathF.CopySign(MathF.Sqrt(MathF.Abs(height) * halfHeight.Value), height);
}
