using Autofac;

namespace Kelvo.Engine;

/// <summary>Marks what is filled from the context before the component wakes, or when <see cref="Context.Inject"/> is called.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public sealed class InjectAttribute(string? id = null) : Attribute
{
    public string? Id => id;
    public bool Optional { get; set; }
}

/// <summary>Adds bindings to a context. For a scene, this is a component beside its <see cref="SceneContext"/>, or a data asset.</summary>
public interface IInstaller
{
    void Install(ContainerBuilder bindings);
}
