using Autofac;

namespace Kelvo.Engine;

/// <summary>Marks a type whose object is made as soon as all bindings are installed.</summary>
internal sealed class EagerBinding(Type type)
{
    public Type Type => type;
    public bool Made { get; set; }
}

/// <summary>Short forms of the bindings that the game uses.</summary>
public static class Bindings
{
    /// <summary>Binds the type and all its interfaces to one object, which is made when it is first requested.</summary>
    public static void Single<T>(this ContainerBuilder bindings) where T : notnull =>
        bindings.RegisterType<T>().AsSelf().AsImplementedInterfaces().SingleInstance();

    /// <summary>Binds the type and all its interfaces to one object, which is made as soon as all bindings are installed.</summary>
    public static void Eager<T>(this ContainerBuilder bindings) where T : notnull
    {
        bindings.Single<T>();
        bindings.RegisterInstance(new EagerBinding(typeof(T)));
    }

    public static void Instance<T>(this ContainerBuilder bindings, T instance, string? id = null) where T : class
    {
        var binding = bindings.RegisterInstance(instance).ExternallyOwned();
        // AsSelf means the class of the object, and T may be one of its base classes.
        if (id == null) binding.AsSelf().AsImplementedInterfaces().As<T>();
        else binding.Keyed<T>(id);
    }

    /// <summary>
    /// Binds a function that makes copies of a template. Like every script, a copy gets its injected members before it wakes.
    /// </summary>
    public static void Factory<T>(this ContainerBuilder bindings, SceneObject template, string? id = null) where T : Component
    {
        Func<Transform?, T> make = parent => SceneObject.Clone(template, parent).GetComponentInChildren<T>(includeInactive: true)!;
        if (id == null) bindings.RegisterInstance(make);
        else bindings.RegisterInstance(make).Keyed<Func<Transform?, T>>(id);
    }
}
