using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// The authored fields of a type, base class first: public fields and automatic properties, others only when marked.
/// The one description for loading, copying and checking.
/// </summary>
public sealed class AuthoredType
{
    private static readonly ConcurrentDictionary<Type, AuthoredType> Known = new();
    private static readonly ConcurrentDictionary<Type, bool> Plain = new();

    private readonly Dictionary<string, AuthoredField> byName = new(StringComparer.OrdinalIgnoreCase);

    private AuthoredType(Type type)
    {
        List<AuthoredField> fields = [];
        HashSet<string> settled = [];
        for (var t = type; t != null && t != typeof(object) && t != typeof(ValueType) && t != typeof(EngineObject); t = t.BaseType)
            fields.InsertRange(0, OwnFields(t, settled));
        Fields = [.. fields];
        foreach (var field in Fields) byName[field.Name] = field;
        foreach (var field in Fields) exact[field.Name] = field;
    }

    private readonly Dictionary<string, AuthoredField> exact = [];

    public AuthoredField[] Fields { get; }

    public static AuthoredType Of(Type type) => Known.GetOrAdd(type, static t => new(t));

    /// <summary>Upper and lower case count only where two names differ in nothing else.</summary>
    public AuthoredField? Find(string name) => exact.GetValueOrDefault(name) ?? byName.GetValueOrDefault(name);

    /// <summary>A value without any reference inside, so that assigning copies it.</summary>
    internal static bool IsPlain(Type type) => Plain.GetOrAdd(type, static t => t.IsValueType && (t.IsPrimitive || t.IsEnum ||
        t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).All(f => IsPlain(f.FieldType))));

    private static IEnumerable<AuthoredField> OwnFields(Type type, HashSet<string> settled)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var members = type.GetMembers(own).Where(m => m is FieldInfo or PropertyInfo).OrderBy(m => m.MetadataToken & 0xffffff);
        foreach (var member in members)
        {
            if (member.Name.Contains('<') || member is PropertyInfo p && p.GetIndexParameters().Length > 0) continue;
            // An override speaks for the property that it replaces.
            if (member is PropertyInfo { GetMethod.IsVirtual: true } && !settled.Add(member.Name)) continue;
            if (member.IsDefined(typeof(NotCopiedAttribute), false)) continue;
            if (Describe(type, member, member.IsDefined(typeof(AuthoredAttribute), false)) is { } field) yield return field;
        }
    }

    private static AuthoredField? Describe(Type owner, MemberInfo member, bool marked)
    {
        if (member is FieldInfo f)
            return !f.IsInitOnly && (f.IsPublic || marked) && CanHold(f.FieldType) ? new AuthoredField.OfField(f, f) : null;
        var property = (PropertyInfo)member;
        if (!CanHold(property.PropertyType)) return null;
        if (owner.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic) is { } store)
            return marked || property is { SetMethod.IsPublic: true, GetMethod.IsPublic: true } ? new AuthoredField.OfField(property, store) : null;
        if (!marked || !property.CanWrite || !property.CanRead) return null;
        return owner.IsValueType
            ? new AuthoredField.OfStructProperty(property)
            : (AuthoredField)Activator.CreateInstance(typeof(AuthoredField.OfProperty<,>).MakeGenericType(owner, property.PropertyType), property)!;
    }

    /// <summary>Listeners, tasks, streams and the like are play state.</summary>
    private static bool CanHold(Type type)
    {
        if (type.IsPointer || type.IsByRefLike || type.IsAssignableTo(typeof(Delegate)) || type.IsAssignableTo(typeof(Routine)) || type == typeof(Scene)) return false;
        if (type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(object)) return type != typeof(nint) && type != typeof(nuint);
        if (type.IsArray) return type.GetArrayRank() == 1 && CanHold(type.GetElementType()!);
        if (type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true) return true;
        return type.IsGenericType
            ? type.Namespace == "System.Collections.Generic" && type.GetGenericArguments().All(CanHold) || Nullable.GetUnderlyingType(type) != null
            : type == typeof(decimal) || type == typeof(DateTime) || type == typeof(TimeSpan) || type == typeof(Guid);
    }
}
