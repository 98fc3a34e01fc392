using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Resolves bindings for classes that are not injected.</summary>
public static class DependencyResolver
{
    public static T Resolve<T>(string? id = null) where T : notnull => Context.Resolve<T>(id);
}
