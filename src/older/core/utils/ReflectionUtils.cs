using System.Reflection;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Finds types, enumeration members and methods by name. The names must come from the game's own assets, never from downloaded text.
/// Assemblies that are loaded after the first search are not searched.
/// </summary>
public static class ReflectionUtils
{
    private static readonly Lazy<Assembly[]> assemblies = new(AppDomain.CurrentDomain.GetAssemblies);
    private static readonly Lazy<Type[][]> assemblyTypes = new(() => Array.ConvertAll(assemblies.Value, TypesOf));

    public static Assembly[] GetAssemblies() => assemblies.Value;

    /// <summary>The first type of that full name.</summary>
    public static Type? FindType(string name, bool ignoreCase) => FindType(name, predicate: null, ignoreCase);

    /// <summary>The first type of that full name that passes the predicate.</summary>
    public static Type? FindType(string name, Func<Type, bool>? predicate = null, bool ignoreCase = false) =>
        assemblies.Value.Select(assembly => assembly.GetType(name, throwOnError: false, ignoreCase))
            .FirstOrDefault(type => type != null && (predicate == null || predicate(type)));

    public static IEnumerable<Type> FindTypes(Func<Type, bool> predicate) =>
        assemblyTypes.Value.SelectMany(types => types).Where(predicate);

    /// <summary>All types that derive from the class, directly or indirectly. For an interface, the result is empty.</summary>
    public static IEnumerable<Type> Subclasses(Type base_type) => FindTypes(type => type.IsSubclassOf(base_type));

    public static IEnumerable<Type> Subclasses<T>() => Subclasses(typeof(T));

    /// <summary>The name reads like "Pair&lt;Key, Box&lt;Value&gt;&gt;".</summary>
    public static string TypeDisplayName(Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(TypeDisplayName))}>"
        : type.Name;

    /// <summary>Members of an enumeration in the order in which they are declared.</summary>
    public static IEnumerable<(string name, int value)> IterEnumFields(Type et) =>
        EnumFields(et).Select(field => (field.Name, Convert.ToInt32(field.GetRawConstantValue())));

    public static IEnumerable<(string name, T value)> IterEnumFields<T>() where T : struct, Enum =>
        EnumFields(typeof(T)).Select(field => (field.Name, (T)field.GetValue(null)!));

    /// <summary>The result is null when the method is missing or has other parameters than the delegate.</summary>
    public static T? CreateDelegate<T>(MethodInfo? method) where T : Delegate =>
        method == null ? null : (T?)Delegate.CreateDelegate(typeof(T), method, throwOnBindFailure: false);

    /// <summary>
    /// Finds a method of the object. The result is null when the method is missing or has other parameters than the delegate. When several
    /// methods have the name, an <see cref="AmbiguousMatchException"/> is thrown.
    /// </summary>
    public static T? GetDelegate<T>(object obj, string name, bool case_sensitive = false, bool public_only = false) where T : Delegate
    {
        var flags = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public;
        if (!public_only) flags |= BindingFlags.NonPublic;
        if (!case_sensitive) flags |= BindingFlags.IgnoreCase;
        if (obj.GetType().GetMethod(name, flags) is not { } method) return null;
        if (method.IsStatic) return CreateDelegate<T>(method);
        return (T?)Delegate.CreateDelegate(typeof(T), obj, method, throwOnBindFailure: false);
    }

    // An enumeration also has a field of a number type, "value__", which is not one of its members.
    private static IEnumerable<FieldInfo> EnumFields(Type et) => et.GetFields().Where(field => field.FieldType.IsEnum);

    private static Type[] TypesOf(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            return [.. e.Types.OfType<Type>()];
        }
    }
}
