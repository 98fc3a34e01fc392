using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Further names that files may use for a class.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AlsoNamedAttribute(params string[] names) : Attribute
{
    public string[] Names => names;
}

/// <summary>The only types that authored files can name: public components, actions, data assets and their like.</summary>
public static class TypeRegistry
{
    private static readonly Lock Gate = new();
    private static readonly HashSet<Assembly> Assemblies = [];
    private static readonly Dictionary<string, List<Type>> Types = [];

    static TypeRegistry() => Register(typeof(TypeRegistry).Assembly);

    /// <summary>Once per assembly; the engine's own is there from the start.</summary>
    public static void Register(Assembly assembly)
    {
        lock (Gate)
        {
            if (!Assemblies.Add(assembly)) return;
            foreach (var type in assembly.GetExportedTypes())
                if (type.IsEnum || type is { IsClass: true, IsAbstract: false, IsGenericTypeDefinition: false }) Add(type);
        }
    }

    public static Type? Component(string name) => Find(name, typeof(Component));

    /// <summary>By simple or full name; none when unknown, or when several share a simple name and none of them is the engine's.</summary>
    public static Type? Find(string name, Type kind)
    {
        lock (Gate)
        {
            if (!Types.TryGetValue(name, out var named)) return null;
            Type? found = null;
            var several = false;
            foreach (var type in named)
            {
                if (!type.IsAssignableTo(kind)) continue;
                if (type.Assembly == typeof(TypeRegistry).Assembly) return type;
                several = found != null;
                found ??= type;
            }
            return several ? null : found;
        }
    }

    /// <summary>What to tell the author of a name that <see cref="Find"/> refuses.</summary>
    internal static string WhyNot(string name, Type kind)
    {
        lock (Gate)
        {
            var several = Types.GetValueOrDefault(name, []).Where(t => t.IsAssignableTo(kind)).Select(t => t.FullName).ToArray();
            return several.Length > 1
                ? $"several types are called \"{name}\"; write {string.Join(" or ", several)}"
                : $"there is no {(kind == typeof(Component) ? "component" : kind.Name)} \"{name}\"";
        }
    }

    /// <summary>Every registered type of a kind, each once.</summary>
    public static Type[] All(Type kind)
    {
        lock (Gate) return [.. Types.Values.SelectMany(t => t).Where(t => t.IsAssignableTo(kind)).Distinct()];
    }

    private static void Add(Type type)
    {
        Add(type.Name, type);
        Add(type.FullName!.Replace('+', '.'), type);
        foreach (var name in type.GetCustomAttribute<AlsoNamedAttribute>(inherit: false)?.Names ?? []) Add(name, type);
    }

    private static void Add(string name, Type type)
    {
        if (!Types.TryGetValue(name, out var named)) Types[name] = named = [];
        if (!named.Contains(type)) named.Add(type);
    }
}
