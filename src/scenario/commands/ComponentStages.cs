using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>A command that is applied to each of its objects, once for each type name on the line.</summary>
public abstract class ComponentStage : InstantStage
{
    protected sealed override void Run(string cmd, string[] args)
    {
        foreach (var target in Gathered<SceneObject>())
            foreach (var name in args)
                Apply(cmd, target, name, Present(target, name));
    }

    protected abstract void Apply(string cmd, SceneObject target, string typeName, Component? present);

    /// <summary>Scenarios name the types of the older toolkit without their namespace.</summary>
    protected static Type? Registered(string name) =>
        TypeRegistry.Component("Kelvo.Legacy.ToolKit." + name) ?? TypeRegistry.Component(name);

    /// <summary>A component that an earlier line removed in this frame no longer counts.</summary>
    private static Component? Present(SceneObject target, string name)
    {
        // The name may also be a second name of the type.
        var named = Registered(name);
        return Array.Find(target.GetComponents<Component>(), c => !c.IsMarked && (c.GetType() == named || IsA(c.GetType(), name)));
    }

    private static bool IsA(Type? type, string name) =>
        type != null && (type.Name == name || type.FullName == name || IsA(type.BaseType, name));
}

/// <summary>The line "components_add TYPE …" adds components to objects that lack them. Only registered types can be added.</summary>
public sealed class Stage_Components_Add : ComponentStage
{
    protected override void Apply(string cmd, SceneObject target, string typeName, Component? present)
    {
        if (!present && Registered(typeName) is { } type) target.AddComponent(type);
    }
}

/// <summary>The lines "components_enable TYPE …" and "components_disable TYPE …" switch components.</summary>
public sealed class Stage_Components_Enable : ComponentStage
{
    protected override void Apply(string cmd, SceneObject target, string typeName, Component? present) =>
        ObjectUtils.SetComponentEnabled(present, cmd == "components_enable");
}

/// <summary>The line "components_remove TYPE …" destroys components.</summary>
public sealed class Stage_Components_Remove : ComponentStage
{
    protected override void Apply(string cmd, SceneObject target, string typeName, Component? present)
    {
        // An object cannot exist without its Transform.
        if (present is null or Transform) return;
        EngineObject.Destroy(present);
    }
}
