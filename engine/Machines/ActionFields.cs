using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>The variable fields of actions, also those inside records and lists.</summary>
internal sealed class ActionFields
{
    private static readonly ConcurrentDictionary<Type, ActionFields> Known = new();

    private readonly FieldInfo[] slots, records;

    private ActionFields(Type type)
    {
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public);
        slots = [.. fields.Where(f => IsSlot(f.FieldType))];
        records = [.. fields.Where(f => !IsSlot(f.FieldType) && HoldsSlots(f.FieldType, []))];
    }

    /// <summary>A variable that neither the file nor the action's defaults set is bound to nothing.</summary>
    public static void Complete(object record)
    {
        var fields = Of(record);
        foreach (var field in fields.slots)
        {
            if (field.GetValue(record) != null) continue;
            var unbound = field.FieldType == typeof(Variable) ? Variable.Nothing : Activator.CreateInstance(field.FieldType);
            field.SetValue(record, unbound);
        }
        foreach (var inner in fields.Inner(record)) Complete(inner);
    }

    /// <summary>Tells all owner-or-object fields who the owner is.</summary>
    public static void Adopt(object record, SceneObject? owner)
    {
        var fields = Of(record);
        foreach (var field in fields.slots) Adopt(field.GetValue(record), owner, deep: false);
        foreach (var inner in fields.Inner(record)) Adopt(inner, owner, deep: true);
    }

    private static void Adopt(object? value, SceneObject? owner, bool deep)
    {
        if (value is OwnerVar own) own.Owner = owner;
        else if (value is EventTarget target) target.Object.Owner = owner;
        else if (deep) Adopt(value!, owner);
    }

    private static ActionFields Of(object record) => Known.GetOrAdd(record.GetType(), static t => new(t));

    private IEnumerable<object> Inner(object record)
    {
        foreach (var field in records)
            if (field.GetValue(record) is IEnumerable list)
            {
                foreach (var item in list)
                    if (item is not (null or Variable)) yield return item;
            }
            else if (field.GetValue(record) is { } nested) yield return nested;
    }

    private static bool IsSlot(Type type) =>
        type.IsAssignableTo(typeof(Variable)) || type == typeof(OwnerVar) || type == typeof(EventTarget);

    private static bool HoldsSlots(Type type, HashSet<Type> seen)
    {
        if (IsSlot(type)) return true;
        if (type.IsPrimitive || type == typeof(string) || type.IsAssignableTo(typeof(EngineObject)) || !seen.Add(type)) return false;
        if (type.IsArray) return HoldsSlots(type.GetElementType()!, seen);
        if (type.IsGenericType && type.IsAssignableTo(typeof(IList))) return HoldsSlots(type.GetGenericArguments()[0], seen);
        return type.Assembly != typeof(object).Assembly
            && type.GetFields(BindingFlags.Instance | BindingFlags.Public).Any(f => HoldsSlots(f.FieldType, seen));
    }
}
