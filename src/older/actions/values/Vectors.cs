using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sets a 2D vector variable, or only its x or y. When x or y is given, it replaces that part of the vector.</summary>
[AlsoNamed("JD2_WJ_SetVector2", "JD3_WJ_SetVector2")]
public sealed class WJ_SetVector2 : InstantAction
{
    public Var<Vector2> Vector2Variable = new(), Vector2Value = new();
    public Var<float> x = new(), y = new();

    protected override void Work()
    {
        var vector = Vector2Value.Or(Vector2Variable.Value);
        Vector2Variable.Value = new(x.Or(vector.x), y.Or(vector.y));
    }
}

/// <summary>Stores the x and y of a 2D vector.</summary>
public sealed class WJ_GetVector2XY : RepeatableAction
{
    public Var<Vector2> vector2Variable = new();
    public Var<float> storeX = new(), storeY = new();

    protected override void Work()
    {
        storeX.Value = vector2Variable.Value.x;
        storeY.Value = vector2Variable.Value.y;
    }
}

/// <summary>Makes a 3D vector from a 2D vector and a depth.</summary>
public sealed class QY_Vector2InVector3 : RepeatableAction
{
    public Var<Vector2> vec2 = new();
    public Var<float> positionZ = new();
    public Var<Vector3> result = new();

    protected override void Work() => result.Value = new(vec2.Value.x, vec2.Value.y, positionZ.Value);
}

/// <summary>Makes a 3D vector from a 2D vector and a depth. If an object is given, the object moves to that point.</summary>
public sealed class QX_ConvertV2toV3 : InstantAction
{
    public Var<Vector2> vector2 = new();
    public Var<Vector3> vector3 = new();
    public Var<float> z = new();
    public Var<SceneObject?> sceneObject = new();

    protected override void Work()
    {
        var point = new Vector3(vector2.Value.x, vector2.Value.y, z.Value);
        vector3.Value = point;
        sceneObject.Value?.Transform.Position = point;
    }
}

/// <summary>Stores an object's x and y, in the world or relative to its parent.</summary>
public sealed class QX_GetPosition2D : RepeatableAction
{
    public enum Space { World, Self }

    public OwnerVar sceneObject = new();
    public Var<Vector2> vector = new();
    public Var<float> x = new(), y = new();
    public Space space;

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } target) return;
        Vector2 position = space == Space.World ? target.Position : target.LocalPosition;
        vector.Value = position;
        x.Value = position.x;
        y.Value = position.y;
    }
}
