using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Removes a component by name. A missing component is logged as an error.</summary>
public sealed class DestroyComponent : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> component = "";

    protected override void Work()
    {
        if (ComponentNames.On(sceneObject.Value, component.Value) is { } found) EngineObject.Destroy(found);
        else Log.Error("No such component: " + component.Value);
    }
}

/// <summary>Stores an object's component of the kind that the variable holds.</summary>
public sealed class GetComponent : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Variable storeComponent = Variable.Nothing;

    protected override void Work()
    {
        if (storeComponent.Bound && sceneObject.Value is { } target) storeComponent.Boxed = target.GetComponent(storeComponent.Kind);
    }
}

/// <summary>Adds a component by name and sets one of its properties.</summary>
[AlsoNamed("QZ_AddComponent")]
public sealed class WJ_AddComponent : AddComponent
{
    /// <summary>The property belongs to the new component, unless it names another object.</summary>
    public PropertyVar property = new();

    public override string? Check() => property.on.FaultAs(typeof(EngineObject));

    protected override void Work()
    {
        base.Work();
        if (!property.IsSet) return;
        var target = property.on.Boxed as EngineObject ?? Added;
        if (target is null) return;
        if (ComponentNames.Declares(target.GetType(), property.path)) property.Set(target);
        else Log.Error($"{target.GetType().Name} has no property \"{property.path}\"");
    }
}

/// <summary>Activates an object, provided that it carries the named component.</summary>
public sealed class ActivateComponent : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> component = "";

    protected override void Work()
    {
        if (ComponentNames.On(sceneObject.Value, component.Value) is { } found) found.SceneObject.SetActive(true);
        else Log.Error("No such component: " + component.Value);
    }
}

/// <summary>Copies the 2D polygon collider of one object to another object.</summary>
public sealed class CopyComponents : InstantAction
{
    public OwnerVar From = new(), To = new();

    /// <summary>Has no effect.</summary>
    public Variable OBJ = Variable.Nothing;

    protected override void Work()
    {
        if (From.Get<PolygonCollider2D>() is { } source && To.Value is { } target)
            EngineObject.CopySettings(source, target.AddComponent<PolygonCollider2D>());
    }
}

/// <summary>Does nothing.</summary>
public sealed class CopyAllComponents : MachineAction
{
    public OwnerVar From = new(), To = new();

    public override void Enter() => Finish();
}

/// <summary>Does nothing.</summary>
public sealed class AddSpot : MachineAction
{
    public OwnerVar sceneObject = new();

    public override void Enter() => Finish();
}
