using Autofac;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Resolves bindings for classes that are not injected.</summary>
public static class DependencyResolver
{
    static DependencyResolver() => Statics.OnReset(() => Container = null);

    /// <summary>The project's container, once it is built.</summary>
    public static ILifetimeScope? Container { get; private set; }

    public static void Configure(ILifetimeScope container) => Container = container;

    /// <summary>Searches the open scene's bindings first, which the project's container does not know.</summary>
    public static T Resolve<T>(string? id = null) where T : notnull => Context.Resolve<T>(id);
}
