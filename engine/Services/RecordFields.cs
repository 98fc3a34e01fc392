using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>The authored fields that a plain record can hold: no properties, maps, optional values or objects of the engine.</summary>
internal static class RecordFields
{
    private static readonly ConcurrentDictionary<Type, AuthoredField[]> Known = new();

    public static AuthoredField[] Of(Type type) => Known.GetOrAdd(type, static type =>
        [.. AuthoredType.Of(type).Fields.Where(static field => field.Member is FieldInfo && CanStore(field.Type))]);

    /// <summary>The type of the elements when the type is an array or a list.</summary>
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
        return type is { IsInterface: false, IsAbstract: false } && !type.IsAssignableTo(typeof(EngineObject))
            && type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true;
    }
}
