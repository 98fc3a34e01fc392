using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Finds the fields of a type that are stored. Properties, maps, optional values and objects of the engine are left out.</summary>
internal static class RecordFields
{
    private static readonly ConcurrentDictionary<Type, AuthoredField[]> Known = new();

    public static AuthoredField[] Of(Type type) => Known.GetOrAdd(type, static type =>
        [.. AuthoredType.Of(type).Fields.Where(static field => field.Member is FieldInfo && CanStore(field.Type))]);

    /// <summary>Returns the type of the elements for an array or a list, and null for any other type.</summary>
    public static Type? ElementOf(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        var isList = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);
        return isList ? type.GetGenericArguments()[0] : null;
    }

    private static bool CanStore(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string)) return true;
        if (ElementOf(type) is { } element) return CanStore(element);
        // The types in the namespace System are left out, such as maps and optional values.
        return type is { IsInterface: false, IsAbstract: false } && !type.IsAssignableTo(typeof(EngineObject))
            && type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true;
    }
}
