using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>
/// The shape of values that are copied field by field: structs, records, and classes with a constructor without arguments.
/// </summary>
internal sealed class RecordShape(Type type) : Shape
{
    private readonly bool isAbstract = type.IsAbstract;
    private readonly bool hasConstructor = HasConstructor(type);
    private readonly Lazy<bool> plain = new(() => type.IsValueType && AllPlain(type));

    public override bool IsPlain => plain.Value;

    /// <summary>Returns false for services, which are no data and are never copied. Their constructors need arguments.</summary>
    public static bool Fits(Type type)
    {
        // Of the system's types, only tuples such as (int, string) are copied field by field.
        if (IsOfSystem(type)) return type.IsAssignableTo(typeof(ITuple)) && type.IsValueType;
        // A class derived from a list keeps its items in no field of its own. Its copy would be an empty list.
        if (type.IsAssignableTo(typeof(IList))) return false;
        // Each value of an abstract type belongs to a derived class, and Copy and Read use that class.
        if (type.IsAbstract) return true;
        // The compiler gives this method to each record.
        var isRecord = type.GetMethod("<Clone>$") != null;
        return HasConstructor(type) || isRecord;
    }

    /// <summary>Makes a blank instance, even of a type whose constructors all take arguments.</summary>
    public static object Make(Type type) => Make(type, HasConstructor(type));

    public override object? Copy(object value, Copier copier)
    {
        if (IsPlain) return value;
        // A value of a derived class has a shape of its own.
        if (value.GetType() != type) return Of(value.GetType())?.Copy(value, copier) ?? LeftOut;
        if (copier.Known(value) is { } known) return known;
        var copy = Make(type, hasConstructor);
        if (!type.IsValueType) copier.Remember(value, copy);
        copier.Fields(value, copy);
        return copy;
    }

    public override object? Read(YamlNode node, AuthoredReader reader, object? present)
    {
        if (isAbstract) return reader.ReadNamed(node, type);
        if (node.IsEmpty && !type.IsValueType) return null;
        var record = present ?? Make(type, hasConstructor);
        reader.Fill(record, node);
        return record;
    }

    private static object Make(Type type, bool hasConstructor) =>
        hasConstructor ? Activator.CreateInstance(type, nonPublic: true)! : RuntimeHelpers.GetUninitializedObject(type);

    private static bool HasConstructor(Type type) =>
        type.IsValueType
            || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes) != null;

    private static bool AllPlain(Type type) =>
        type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .All(field => IsCopiedByAssigning(field.FieldType));

    private static bool IsCopiedByAssigning(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string)) return true;
        return type.IsValueType && AllPlain(type);
    }
}
