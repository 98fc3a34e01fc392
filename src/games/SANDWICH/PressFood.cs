using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores how flat a food is pressed. A tall food is pressed flatter, so that it does not reach through the layer above.</summary>
public sealed class PressFood : InstantAction
{
    /// <summary>How far the underside of a food lies below its origin.</summary>
    private const float Underside = 250;

    /// <summary>The scale of a pressed food. A tall food gets less height than <see cref="Flat"/>.</summary>
    private const float Width = 0.72f, Flat = 0.47f;

    /// <summary>The top of the layer below. A food with the scale <see cref="Flat"/> lies on it when the food's y is 0.</summary>
    private const float LayerBelow = -Underside * Flat;

    public OwnerVar target = new();

    /// <summary>The height between the food's underside and the layer above.</summary>
    public float room = 206;

    /// <summary>Gets the y at which the underside of the pressed food lies on the layer below.</summary>
    public Var<float> storeY = new();
    public Var<Vector3> storeScale = new();

    protected override void Work()
    {
        if (target.Value?.GetComponent<MeshFilter>()?.SharedMesh is not { } figure) return;
        var flat = MathF.Min(Flat, room / (figure.Bounds.Max.y + Underside));
        storeScale.Value = new(Width, flat, 1);
        var underside = -Underside * flat;
        storeY.Value = LayerBelow - underside;
    }
}
