using System.Reflection;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>What graphs may reach by free text: registered components and what they declare.</summary>
internal static class ComponentNames
{
    private const BindingFlags AnyCase = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase;

    /// <summary>
    /// If several components share the name and the registry chooses none of them, the component in the namespace JollyDishes is meant.
    /// </summary>
    public static Type? Resolve(string name) => TypeRegistry.Component(name) ?? TypeRegistry.Component("JollyDishes." + name);

    public static Component? On(SceneObject? target, string name) => Resolve(name) is { } type ? target?.GetComponent(type) : null;

    /// <summary>
    /// Whether every name in a path such as "size.x" is a public or authored member. Behind a material any property name is allowed.
    /// </summary>
    public static bool Declares(Type type, string path)
    {
        foreach (var name in path.Split('.'))
        {
            if (type == typeof(Material)) return true;
            // The path of a scene object may name one of its components, as in "Camera.size".
            var component = type == typeof(SceneObject) ? TypeRegistry.Component(name) : null;
            var next = component ?? type.GetMember(name, AnyCase).Select(ReachableType).FirstOrDefault(found => found != null);
            if (next == null) return false;
            type = next;
        }
        return true;
    }

    /// <summary>The type of the member's value, or null if graphs may not reach the member.</summary>
    private static Type? ReachableType(MemberInfo member) => member switch
    {
        FieldInfo f when f.IsPublic || f.IsDefined(typeof(AuthoredAttribute)) => f.FieldType,
        PropertyInfo p when p.GetMethod is { IsPublic: true } || p.IsDefined(typeof(AuthoredAttribute)) => p.PropertyType,
        _ => null,
    };
}

/// <summary>Adds a component by name, for good or for as long as the state lasts.</summary>
public class AddComponent : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> component = new();
    public Variable storeComponent = Variable.Nothing;
    public Var<bool> removeOnExit = false;

    protected Component? Added { get; private set; }

    /// <summary>False when the object already had its only component of this kind, which then stays.</summary>
    private bool isNew;

    public override void Exit()
    {
        if (removeOnExit.Value && isNew) EngineObject.Destroy(Added);
    }

    protected override void Work()
    {
        Added = null;
        if (sceneObject.Value is { } target && ComponentNames.Resolve(component.Value) is { } type)
        {
            // An object can have only one body, for example. AddComponent then gives the present one.
            var present = target.GetComponent(type);
            Added = target.AddComponent(type);
            isNew = Added != present;
        }
        if (Added == null) Log.Error("Can't add component: " + component.Value);
        storeComponent.Boxed = Added;
    }
}
