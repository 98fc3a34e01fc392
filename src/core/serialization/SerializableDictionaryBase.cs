using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// A dictionary that is stored as two arrays, "keys" and "values". If a file has no such arrays, the dictionary keeps the entries that it
/// already has. A derived class needs a constructor without arguments, or else it is neither stored nor copied.
/// </summary>
public class SerializableDictionaryBase<TKey, TValue> : Dictionary<TKey, TValue>, IStoreHooks where TKey : notnull
{
    [Authored] private TKey[]? keys;
    [Authored] private TValue[]? values;

    // Older files store the entries under these names. New files have only empty arrays here.
    [Authored] private TValue[]? _values;
    [Authored] private TKey[]? _keys;

    public SerializableDictionaryBase() { }

    public SerializableDictionaryBase(IEqualityComparer<TKey>? comparer) : base(comparer) { }

    public SerializableDictionaryBase(IDictionary<TKey, TValue> source, IEqualityComparer<TKey>? comparer = null)
        : base(source, comparer) { }

    public void BeforeStoring()
    {
        DropArrays();
        // The arrays of an empty dictionary can stay null, because RecordJson writes null arrays as empty arrays.
        if (Count == 0) return;
        keys = [.. Keys];
        values = [.. Values];
    }

    public void AfterLoading()
    {
        var storedKeys = Filled(keys, _keys);
        var storedValues = Filled(values, _values);
        DropArrays();
        if (storedKeys == null || storedValues == null) return;
        Clear();
        for (var i = 0; i < storedKeys.Length; i++)
            if (storedKeys[i] is { } key) this[key] = i < storedValues.Length ? storedValues[i] : default!;
            else EngineConsole.Error($"Entry {i} of a stored {GetType().Name} has no key and is left out");
    }

    private void DropArrays()
    {
        keys = null;
        values = null;
        _keys = null;
        _values = null;
    }

    // The older array is used only if the current array is missing or empty.
    private static T[]? Filled<T>(T[]? current, T[]? older) => older != null && current is not { Length: > 0 } ? older : current;
}
