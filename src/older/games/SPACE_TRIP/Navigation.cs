using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Draws a random point on a circle, or on an ellipse with the proportions of the view. Stores the point, or puts an object there.
/// </summary>
public sealed class JW_SPA_rotateV2 : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> distance = 500f, multyPl = 1f;
    public Var<Vector3> nextPos = new();

    /// <summary>In spite of its name, true only stores the point. With false, the owner is moved to the point.</summary>
    public Var<bool> setPos = false;

    /// <summary>Draws the point on an ellipse with the proportions of the view.</summary>
    public Var<bool> chechAspect = false;

    protected override void Work()
    {
        var radii = chechAspect.Value && Camera.Main is { } camera
            ? camera.HalfView() * multyPl.Value : Vector2.One * distance.Value;
        var point = Vector2.Scale(OuterSpace.AnyDirection(), radii);
        if (setPos.Value) nextPos.Value = point;
        else owner.Value?.Transform.Position = point;
    }
}

/// <summary>
/// Stores a random point on a circle in <see cref="finishPos"/>. If <see cref="checkStart"/> is set, <see cref="startPos"/> gets another
/// point on the circle. This point lies opposite <see cref="finishPos"/> if <see cref="delta"/> is 0, and otherwise that many degrees
/// nearer to <see cref="finishPos"/>.
/// </summary>
public sealed class JW_SPA_GetTwoPointInRadius : InstantAction
{
    public Var<Vector3> startPos = new(), finishPos = new();
    public Var<float> radius = 500f, delta = 0f;
    public Var<bool> checkStart = false;

    protected override void Work()
    {
        var finish = OuterSpace.AnyDirection() * radius.Value;
        finishPos.Value = finish;
        if (checkStart.Value) startPos.Value = FoodShapes.RotateV2(finish, 180 - delta.Value);
    }
}

/// <summary>Branches on whether an array has an entry with the same name as an object. The action does not finish.</summary>
public sealed class JW_SPA_ArrayContains : MachineAction
{
    public ArrayVar<SceneObject?> array = new();
    public Var<SceneObject?> comaring = new();
    public string? falseEvent, trueEvent;

    public override void Enter()
    {
        foreach (var entry in array.Transforms())
            if (entry.Name == comaring.Value?.Name) Send(trueEvent);
        // If trueEvent was sent, the graph has left the state already, and falseEvent has no effect.
        Send(falseEvent);
    }
}

/// <summary>Converts a point between the world and an object's own space.</summary>
public sealed class JW_SPA_WorldToLocalPoint : VariableRepeatAction
{
    public OwnerVar FoodGroup = new();
    public Var<Vector3> point = Vector3.Zero, result = new();
    public Var<bool> toLocal = false;

    protected override void Work()
    {
        if (FoodGroup.Value?.Transform is { } space)
            result.Value = toLocal.Value ? space.InverseTransformPoint(point.Value) : space.TransformPoint(point.Value);
    }
}

/// <summary>Does nothing.</summary>
public sealed class JW_SPA_ShowAlarm : Component;
