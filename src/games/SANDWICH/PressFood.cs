using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Tells how flat a food is pressed, so that a tall one does not reach through the layer above it.</summary>
public sealed class PressFood : InstantAction
{
    private const float Soles = 250, Width = 0.72f, Flat = 0.47f;

    public OwnerVar target = new();

    /// <summary>The room between the food's soles and the layer.</summary>
    public float room = 206;

    /// <summary>How high it then sits, so that its soles stay where they were.</summary>
    public Var<float> storeY = new();
    public Var<Vector3> storeScale = new();

    protected override void Work()
    {
        if (target.Value?.GetComponent<MeshFilter>()?.SharedMesh is not { } figure) return;
        var flat = MathF.Min(Flat, room / (figure.Bounds.Max.y + Soles));
        storeScale.Value = new(Width, flat, 1);
        storeY.Value = Soles * (flat - Flat);
    }
}
