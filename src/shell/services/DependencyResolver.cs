using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Bindings for those whom nobody injects.</summary>
public static class DependencyResolver
{
    public static T Resolve<T>(string? id = null) where T : notnull => Context.Resolve<T>(id);
}
