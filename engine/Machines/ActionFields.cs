using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Walks the public fields of actions, nested records and lists included.</summary>
internal static class ActionFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();

    /// <summary>Tells all owner-or-object fields who the owner is.</summary>
    public static void Adopt(object record, SceneObject? owner)
    {
        foreach (var field in OwnersIn(record.GetType()))
            switch (field.GetValue(record))
            {
                case OwnerVar own: own.Owner = owner; break;
                case EventTarget target: target.Object.Owner = owner; break;
                case IEnumerable list:
                    foreach (var item in list)
                        if (item is OwnerVar own) own.Owner = owner;
                        else if (item != null) Adopt(item, owner);
                    break;
                case { } nested: Adopt(nested, owner); break;
            }
    }

    public static FieldInfo[] Of(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public);

    private static FieldInfo[] OwnersIn(Type type) => Known.GetOrAdd(type, static t => [.. Of(t).Where(f => MayHoldOwner(f.FieldType, []))]);

    private static bool MayHoldOwner(Type type, HashSet<Type> seen)
    {
        if (type == typeof(OwnerVar) || type == typeof(EventTarget)) return true;
        if (type.IsPrimitive || type == typeof(string) || type.IsAssignableTo(typeof(EngineObject)) || type.IsAssignableTo(typeof(Variable)) || !seen.Add(type)) return false;
        if (type.IsArray) return MayHoldOwner(type.GetElementType()!, seen);
        if (type.IsGenericType && type.IsAssignableTo(typeof(IList))) return MayHoldOwner(type.GetGenericArguments()[0], seen);
        return type.Assembly != typeof(object).Assembly && Of(type).Any(f => MayHoldOwner(f.FieldType, seen));
    }
}
