using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>What kind of value a type is: how it is copied, and how it is read from a file.</summary>
internal abstract class Shape
{
    /// <summary>Answer of <see cref="Copy"/> for play state that stays as the constructor made it.</summary>
    public static readonly object LeftOut = new();

    private static readonly ConcurrentDictionary<Type, Shape?> Known = new();

    /// <summary>Assigning such a value copies it.</summary>
    public virtual bool IsPlain => false;
    public abstract object? Copy(object value, Copier copier);

    /// <summary>Throws <see cref="AuthoringException"/> for what does not fit; <paramref name="present"/> is what new values are laid over.</summary>
    public abstract object? Read(YamlNode node, AuthoredReader reader, object? present);

    /// <summary>None for what is never authored: listeners, tasks, streams, services and the like.</summary>
    public static Shape? Of(Type type) => Known.GetOrAdd(type, static t => Find(t));

    private static Shape? Find(Type type)
    {
        if (Find_(type) is not { } shape) return null;
        return ValueReaders.For(type) is { } read ? new OwnNotation(shape, type, read) : shape;
    }

    private static Shape? Find_(Type type)
    {
        if (type.IsPointer || type.IsByRefLike || type.ContainsGenericParameters || type == typeof(nint) || type == typeof(nuint)) return null;
        if (type == typeof(object)) return new AnyShape();
        if (ScalarShape.TryMake(type) is { } scalar) return scalar;
        if (Nullable.GetUnderlyingType(type) is { } inner) return Of(inner) is { } held ? new OptionalShape(held) : null;
        if (type.IsAssignableTo(typeof(EngineObject)) || type.IsInterface && !IsCollection(type)) return type.Namespace?.StartsWith("System") == true ? null : new ObjectShape(type);
        if (type.IsArray) return type.GetArrayRank() == 1 ? Generic(typeof(ArrayShape<>), type.GetElementType()!) : null;
        if (IsList(type)) return Generic(typeof(ListShape<>), type.GetGenericArguments());
        if (MapArguments(type) is { } arguments) return Generic(typeof(MapShape<,,>), [type, .. arguments]);
        return RecordShape.Fits(type) ? new RecordShape(type) : null;
    }

    private static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);
    private static bool IsCollection(Type type) => type.IsAssignableTo(typeof(System.Collections.IEnumerable));

    /// <summary>Key and value type of the usual dictionary and of the game's own ones.</summary>
    private static Type[]? MapArguments(Type type) =>
        type.IsAbstract || type.GetConstructor(Type.EmptyTypes) == null ? null
        : type.GetInterfaces().FirstOrDefault(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IDictionary<,>))?.GetGenericArguments();

    private static Shape? Generic(Type definition, params Type[] arguments) =>
        arguments.All(a => a.IsAssignableTo(typeof(Delegate)) is false && !a.IsPointer)
            ? (Shape)Activator.CreateInstance(definition.MakeGenericType(arguments))!
            : null;

    /// <summary>Written in a way that the type's owner registered.</summary>
    private sealed class OwnNotation(Shape inner, Type type, Func<YamlNode, Type, AuthoredReader, object?> read) : Shape
    {
        public override bool IsPlain => inner.IsPlain;
        public override object? Copy(object value, Copier copier) => inner.Copy(value, copier);
        public override object? Read(YamlNode node, AuthoredReader reader, object? present) => read(node, type, reader);
    }

    /// <summary>A value type that may be missing.</summary>
    private sealed class OptionalShape(Shape inner) : Shape
    {
        public override bool IsPlain => inner.IsPlain;
        public override object? Copy(object value, Copier copier) => inner.Copy(value, copier);
        public override object? Read(YamlNode node, AuthoredReader reader, object? present) =>
            node.IsEmpty || node is { Text: "none", Quoted: false } ? null : inner.Read(node, reader, present);
    }

    /// <summary>A field without a type: what the value is decides.</summary>
    private sealed class AnyShape : Shape
    {
        public override object? Copy(object value, Copier copier) =>
            value.GetType() == typeof(object) || Of(value.GetType()) is not { } shape ? LeftOut : shape.Copy(value, copier);

        public override object? Read(YamlNode node, AuthoredReader reader, object? present) => reader.ReadByLook(node);
    }
}

/// <summary>Objects, components, assets: references into a copied tree follow it, all others are shared.</summary>
internal sealed class ObjectShape(Type type) : Shape
{
    /// <summary>Not so for interfaces, behind which there may be a service.</summary>
    public bool FollowsTree => !type.IsInterface;

    public override object? Copy(object value, Copier copier) => value is EngineObject o ? copier.Follow(o) : LeftOut;
    public override object? Read(YamlNode node, AuthoredReader reader, object? present) => reader.ReadObject(node, type);
}

internal sealed class ListShape<T> : Shape
{
    private readonly Lazy<Shape?> items = new(() => Of(typeof(T)));

    public override object? Copy(object value, Copier copier)
    {
        var source = (List<T>)value;
        if (items.Value is not { } shape) return LeftOut;
        if (shape.IsPlain) return new List<T>(source);
        var copy = new List<T>(source.Count);
        copier.Remember(value, copy);
        foreach (var item in source)
            if (item == null) copy.Add(item);
            else if (shape.Copy(item, copier) is var one && one != LeftOut) copy.Add((T)one!);
        return copy;
    }

    public override object? Read(YamlNode node, AuthoredReader reader, object? present) =>
        new List<T>((T[])ArrayShape<T>.Read(node, reader, items.Value));
}

internal sealed class ArrayShape<T> : Shape
{
    private readonly Lazy<Shape?> items = new(() => Of(typeof(T)));

    public override object? Copy(object value, Copier copier)
    {
        var source = (T[])value;
        if (items.Value is not { } shape) return LeftOut;
        var copy = (T[])source.Clone();
        if (shape.IsPlain) return copy;
        copier.Remember(value, copy);
        for (var i = 0; i < copy.Length; i++)
            if (source[i] is { } item) copy[i] = shape.Copy(item, copier) is var one && one != LeftOut ? (T)one! : default!;
        return copy;
    }

    public override object? Read(YamlNode node, AuthoredReader reader, object? present) => Read(node, reader, items.Value);

    internal static object Read(YamlNode node, AuthoredReader reader, Shape? items)
    {
        if (node.IsEmpty) return Array.Empty<T>();
        if (!node.IsList) throw node.Error($"a list is wanted, as in [a, b], not {node}");
        if (items == null) throw node.Error($"{typeof(T).Name} cannot be written in files");
        var all = new T[node.Items.Count];
        for (var i = 0; i < all.Length; i++)
            all[i] = (T)reader.ReadAt(new ItemPlace(i), () => items.Read(node.Items[i], reader, null))!;
        return all;
    }
}

internal sealed class MapShape<TMap, TKey, TValue> : Shape where TMap : IDictionary<TKey, TValue>, new() where TKey : notnull
{
    private readonly Lazy<Shape?> keys = new(() => Of(typeof(TKey))), values = new(() => Of(typeof(TValue)));

    public override object? Copy(object value, Copier copier)
    {
        if (keys.Value is not { } key || values.Value is not { } shape) return LeftOut;
        var copy = new TMap();
        copier.Remember(value, copy);
        foreach (var (k, v) in (TMap)value)
            if (key.Copy(k, copier) is TKey newKey)
                copy[newKey] = v == null ? v : shape.Copy(v, copier) is var one && one != LeftOut ? (TValue)one! : default!;
        return copy;
    }

    public override object? Read(YamlNode node, AuthoredReader reader, object? present)
    {
        var map = new TMap();
        if (node.IsEmpty) return map;
        if (!node.IsMap) throw node.Error($"a map is wanted, as in {{ key: value }}, not {node}");
        if (keys.Value is not { } key || values.Value is not { } shape) throw node.Error($"{typeof(TMap).Name} cannot be written in files");
        foreach (var (k, v) in node.Entries)
        {
            var read = key.Read(k, reader, null) ?? throw k.Error($"\"{k}\" cannot be a key");
            map[(TKey)read] = (TValue)reader.ReadAt(new KeyPlace<TKey, TValue>((TKey)read), () => shape.Read(v, reader, null))!;
        }
        return map;
    }
}

/// <summary>Structs, records and classes that can be made with <c>new()</c>: copied field by field.</summary>
internal sealed class RecordShape(Type type) : Shape
{
    private readonly bool abstractType = type.IsAbstract;
    private readonly bool hasConstructor = type.IsValueType || Constructor(type) != null;
    private readonly Lazy<bool> plain = new(() => type.IsValueType && AllPlain(type));

    public override bool IsPlain => plain.Value;

    /// <summary>Services have constructors with arguments; such references are no data and stay out of copies.</summary>
    public static bool Fits(Type type)
    {
        if (type.IsAssignableTo(typeof(Delegate)) || type == typeof(Scene) || type == typeof(Routine)) return false;
        if (type.Namespace?.StartsWith("System") == true) return type.IsValueType && type.Name.StartsWith("ValueTuple") || type.Name.StartsWith("KeyValuePair");
        return type.IsValueType || type.IsAbstract || Constructor(type) != null || type.GetMethod("<Clone>$") != null;
    }

    public object Make() => hasConstructor ? Activator.CreateInstance(type, nonPublic: true)! : RuntimeHelpers.GetUninitializedObject(type);

    public override object? Copy(object value, Copier copier)
    {
        if (IsPlain) return value;
        if (value.GetType() != type) return Of(value.GetType())?.Copy(value, copier) ?? LeftOut;
        if (copier.Known(value) is { } known) return known;
        var copy = Make();
        if (!type.IsValueType) copier.Remember(value, copy);
        copier.Fields(value, copy);
        return copy;
    }

    public override object? Read(YamlNode node, AuthoredReader reader, object? present)
    {
        if (abstractType) return reader.ReadNamed(node, type);
        if (node.IsEmpty && !type.IsValueType) return null;
        var record = present ?? Make();
        reader.Fill(record, node);
        return record;
    }

    private static ConstructorInfo? Constructor(Type type) =>
        type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes);

    private static bool AllPlain(Type type) => type
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .All(f => f.FieldType.IsPrimitive || f.FieldType.IsEnum || f.FieldType == typeof(string) || f.FieldType.IsValueType && AllPlain(f.FieldType));
}

internal sealed class ItemPlace(int index) : ValuePlace
{
    public override object? Get(object owner) => ((System.Collections.IList)owner)[index];
    public override void Set(object owner, object? value) => ((System.Collections.IList)owner)[index] = value;
}

internal sealed class KeyPlace<TKey, TValue>(TKey key) : ValuePlace
{
    public override object? Get(object owner) => ((IDictionary<TKey, TValue>)owner)[key];
    public override void Set(object owner, object? value) => ((IDictionary<TKey, TValue>)owner)[key] = (TValue)value!;
}
