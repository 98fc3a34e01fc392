using Autofac;

namespace Kelvo.Engine;

/// <summary>
/// Marks a field or property that <see cref="Context.Inject"/> fills, or a method that it calls. Every component is injected before it
/// wakes.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public sealed class InjectAttribute(string? id = null) : Attribute
{
    public string? Id => id;
    public bool Optional { get; set; }
}

/// <summary>
/// Adds bindings to a context. An installer for a scene is a component on the object of its <see cref="SceneContext"/>, or a data asset.
/// </summary>
public interface IInstaller
{
    void Install(ContainerBuilder bindings);
}
