using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Changes the settings of an existing composite 2D collider. Values that the graph leaves out stay as they are.</summary>
public sealed class QX_CompositeCollider : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<bool> enable = new(), isTrigger = new(), usedByEffector = new();
    public Var<Vector2> offset = new();
    public CompositeGeometry geometryType;
    public CompositeGeneration generationType;
    public Var<float> vertexDistance = new(), edgeRadius = new();

    /// <summary>With true, and also without a value, the collider keeps its own geometry type.</summary>
    public Var<bool> baseGeometryType = new();

    /// <summary>With true, and also without a value, the collider keeps its own generation type.</summary>
    public Var<bool> baseGenerationType = new();
    public Var<bool> debugLog = new();

    protected override void Work()
    {
        if (go.Value?.GetComponent<CompositeCollider2D>() is { } composite) Write(composite);
        else EngineConsole.Log(go.Value == null ? "go is None" : "go haven't CompositeCollider2D");
    }

    private void Write(CompositeCollider2D composite)
    {
        var keepsGeometry = baseGeometryType.Or(true);
        var keepsGeneration = baseGenerationType.Or(true);
        if (Given(enable.Bound, "enable is none")) composite.Enabled = enable.Value;
        if (Given(isTrigger.Bound, "isTrigger is none")) composite.IsTrigger = isTrigger.Value;
        if (Given(usedByEffector.Bound, " usedByEffector is none")) composite.UsedByEffector = usedByEffector.Value;
        if (Given(offset.Bound, " offset is none")) composite.Offset = offset.Value;
        if (Given(!keepsGeometry, "geometryType is none")) composite.GeometryType = geometryType;
        if (Given(!keepsGeneration, "generationType is none")) composite.GenerationType = generationType;
        if (Given(vertexDistance.Bound, "vertexDistance is none")) composite.VertexDistance = vertexDistance.Value;
        if (Given(edgeRadius.Bound, "edgeRadius is none")) composite.EdgeRadius = edgeRadius.Value;
    }

    private bool Given(bool given, string otherwise)
    {
        if (!given && debugLog.Value) EngineConsole.Log(otherwise);
        return given;
    }
}
