/*
 * Copies and reads lists, one-dimensional arrays and dictionaries by handing each element to the
 * shape of its own type. Shape.Of picks the class through the generic definitions, and the element
 * shapes are looked up at first use. Copy passes one Copier down through the elements. Read passes
 * each element to AuthoredReader.ReadAt with an ItemPlace or KeyPlace, which can get or set that
 * element in its owner.
 */
using System.Collections;

namespace Kelvo.Engine;

internal sealed class ListShape<T> : Shape
{
    /// <summary>Found only when needed, because a type may contain a list of itself.</summary>
    private readonly Lazy<Shape?> items = new(() => Of(typeof(T)));

    /// <summary>
    /// Makes a new list on each call and, unlike RecordShape, does not register it with the copier.
    /// </summary>
    public override object? Copy(object value, Copier copier)
    {
        var source = (List<T>)value;
        if (items.Value is not { } shape) return LeftOut;
        if (shape.IsPlain) return new List<T>(source);
        var copy = new List<T>(source.Count);
        foreach (var item in source)
        {
            var newItem = item == null ? null : shape.Copy(item, copier);
            // An item that is left out shortens the list: three items with a service in the middle
            // become two. A null item is kept as null.
            if (newItem != LeftOut) copy.Add((T)newItem!);
        }
        return copy;
    }

    /// <summary>
    /// Ignores the present list, so the written items replace it and are not merged into it.
    /// </summary>
    public override object? Read(YamlNode node, AuthoredReader reader, object? present) =>
        new List<T>(ArrayShape<T>.Read(node, reader, items.Value));
}

internal sealed class ArrayShape<T> : Shape
{
    private readonly Lazy<Shape?> items = new(() => Of(typeof(T)));

    public override object? Copy(object value, Copier copier)
    {
        var source = (T[])value;
        if (items.Value is not { } shape) return LeftOut;
        // The clone is shallow. It fixes the length and already holds the nulls, so the loop
        // replaces only the other items.
        var copy = (T[])source.Clone();
        if (shape.IsPlain) return copy;
        for (var i = 0; i < copy.Length; i++)
        {
            if (source[i] is not { } item) continue;
            var newItem = shape.Copy(item, copier);
            // The other items keep their places, so an item that is left out leaves an empty place.
            copy[i] = newItem == LeftOut ? default! : (T)newItem!;
        }
        return copy;
    }

    public override object? Read(YamlNode node, AuthoredReader reader, object? present) => Read(node, reader, items.Value);

    internal static T[] Read(YamlNode node, AuthoredReader reader, Shape? items)
    {
        if (node.IsEmpty) return [];
        if (!node.IsList) throw node.Error($"a list is wanted, as in [a, b], not {node}");
        // Checked after emptiness, so an empty node gives an empty array even when the item type
        // has no shape.
        if (items == null) throw node.Error($"{typeof(T).Name} cannot be written in files");
        var all = new T[node.Items.Count];
        foreach (var (i, item) in node.Items.Index())
        {
            var place = new ItemPlace(i);
            all[i] = (T)reader.ReadAt(place, () => items.Read(item, reader, present: null))!;
        }
        return all;
    }
}

internal sealed class MapShape<TMap, TKey, TValue> : Shape where TMap : IDictionary<TKey, TValue>, new() where TKey : notnull
{
    private readonly Lazy<Shape?> keys = new(() => Of(typeof(TKey))), values = new(() => Of(typeof(TValue)));

    public override object? Copy(object value, Copier copier)
    {
        if (keys.Value is not { } keyShape || values.Value is not { } valueShape) return LeftOut;
        var copy = new TMap();
        foreach (var (k, v) in (TMap)value)
        {
            var newKey = keyShape.Copy(k, copier);
            // Without its key an entry has no place, so the whole entry is dropped. A value that
            // is left out keeps its key, with the default value.
            if (newKey == LeftOut) continue;
            var newValue = v == null ? null : valueShape.Copy(v, copier);
            copy[(TKey)newKey!] = newValue == LeftOut ? default! : (TValue)newValue!;
        }
        return copy;
    }

    public override object? Read(YamlNode node, AuthoredReader reader, object? present)
    {
        var map = new TMap();
        if (node.IsEmpty) return map;
        if (!node.IsMap) throw node.Error($"a map is wanted, as in {{ key: value }}, not {node}");
        if (keys.Value is not { } keyShape || values.Value is not { } valueShape)
            throw node.Error($"{typeof(TMap).Name} cannot be written in files");
        foreach (var (k, v) in node.Entries)
        {
            // The key is read before the value because KeyPlace needs it. A key that reads as null
            // is refused, since a dictionary cannot hold it.
            var key = (TKey)(keyShape.Read(k, reader, present: null) ?? throw k.Error($"\"{k}\" cannot be a key"));
            var place = new KeyPlace<TKey, TValue>(key);
            // Assigning through the indexer lets the later of two equal keys win, where Add would
            // throw.
            map[key] = (TValue)reader.ReadAt(place, () => valueShape.Read(v, reader, present: null))!;
        }
        return map;
    }
}

/// <summary>The place of one item in a list.</summary>
internal sealed class ItemPlace(int index) : ValuePlace
{
    public override object? Get(object owner) => ((IList)owner)[index];
    public override void Set(object owner, object? value) => ((IList)owner)[index] = value;
}

/// <summary>The place of one value in a map.</summary>
internal sealed class KeyPlace<TKey, TValue>(TKey key) : ValuePlace
{
    public override object? Get(object owner) => ((IDictionary<TKey, TValue>)owner)[key];
    public override void Set(object owner, object? value) => ((IDictionary<TKey, TValue>)owner)[key] = (TValue)value!;
}
