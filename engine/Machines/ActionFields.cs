using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Finds the fields of actions that hold variables, also in the records and lists of an action.</summary>
internal sealed class ActionFields
{
    private static readonly ConcurrentDictionary<Type, ActionFields> Known = new();

    /// <summary>The fields that hold a variable, an <see cref="OwnerVar"/> or an <see cref="EventTarget"/>.</summary>
    private readonly FieldInfo[] slots;

    /// <summary>The fields with a record or a list in which there are further slots.</summary>
    private readonly FieldInfo[] records;

    private ActionFields(Type type)
    {
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public);
        slots = [.. fields.Where(f => IsSlot(f.FieldType))];
        records = [.. fields.Where(f => !IsSlot(f.FieldType) && HoldsSlots(f.FieldType, []))];
    }

    /// <summary>
    /// Fills each field that neither the file nor the action has set. A variable is then bound to nothing. An <see cref="OwnerVar"/> means
    /// the machine's own object, and an <see cref="EventTarget"/> the machine itself.
    /// </summary>
    public static void Complete(object record)
    {
        var fields = Of(record);
        foreach (var field in fields.slots)
        {
            if (field.GetValue(record) != null) continue;
            var usual = field.FieldType == typeof(Variable) ? Variable.Nothing : Activator.CreateInstance(field.FieldType);
            field.SetValue(record, usual);
        }
        foreach (var inner in fields.Inner(record)) Complete(inner);
    }

    /// <summary>Gives the owner to all fields of the types <see cref="OwnerVar"/> and <see cref="EventTarget"/>.</summary>
    public static void Adopt(object record, SceneObject? owner)
    {
        var fields = Of(record);
        foreach (var field in fields.slots) TellOwner(field.GetValue(record), owner);
        foreach (var inner in fields.Inner(record))
        {
            // A list may contain OwnerVar objects directly, or records with fields of that type.
            if (!TellOwner(inner, owner)) Adopt(inner, owner);
        }
    }

    /// <summary>Returns false for a value that needs no owner.</summary>
    private static bool TellOwner(object? value, SceneObject? owner)
    {
        switch (value)
        {
            case OwnerVar own:
                own.Owner = owner;
                return true;
            case EventTarget target:
                target.Object.Owner = owner;
                return true;
            default:
                return false;
        }
    }

    private static ActionFields Of(object record) => Known.GetOrAdd(record.GetType(), static t => new(t));

    /// <summary>Returns the records in the fields of a record, and the elements of its lists.</summary>
    private IEnumerable<object> Inner(object record)
    {
        foreach (var field in records)
        {
            var value = field.GetValue(record);
            if (value is IEnumerable list)
            {
                // A variable in a list has no fields to fill, and needs no owner.
                foreach (var item in list)
                    if (item is not (null or Variable)) yield return item;
            }
            else if (value != null) yield return value;
        }
    }

    private static bool IsSlot(Type type) =>
        type.IsAssignableTo(typeof(Variable)) || type == typeof(OwnerVar) || type == typeof(EventTarget);

    /// <summary>
    /// Searches the fields of the type, and the fields of their types. A type that has been <paramref name="seen"/> is not searched again,
    /// because the search of a type that contains itself would never end.
    /// </summary>
    private static bool HoldsSlots(Type type, HashSet<Type> seen)
    {
        if (IsSlot(type)) return true;
        if (!seen.Add(type)) return false;
        // An engine object does not belong to the action that refers to it, and neither do the slots of the engine object.
        if (type.IsAssignableTo(typeof(EngineObject))) return false;
        if (type.IsArray) return HoldsSlots(type.GetElementType()!, seen);
        if (type.IsGenericType && type.IsAssignableTo(typeof(IList))) return HoldsSlots(type.GetGenericArguments()[0], seen);
        var isOfRuntime = type.Assembly == typeof(object).Assembly;
        return !isOfRuntime && type.GetFields(BindingFlags.Instance | BindingFlags.Public).Any(f => HoldsSlots(f.FieldType, seen));
    }
}
