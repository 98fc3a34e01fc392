using Autofac;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Resolves bindings for classes that are not injected.</summary>
public static class DependencyResolver
{
    static DependencyResolver() => Statics.OnReset(() => Container = null);

    /// <summary>The container with the bindings of the whole project. Only old code reads it.</summary>
    public static ILifetimeScope? Container { get; private set; }

    public static void Configure(ILifetimeScope container) => Container = container;

    /// <summary>Searches the bindings of the open scene first, and then those of the project.</summary>
    public static T Resolve<T>(string? id = null) where T : notnull => Context.Resolve<T>(id);
}
