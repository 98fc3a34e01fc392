using Kelvo.Engine;
using JollyDishes;

namespace Kelvo.ToolKit.Actions;

/// <summary>Pairs the first key with the first variable, the second key with the second variable, and so on.</summary>
public abstract class PrefsListAction<T> : InstantAction
{
    public List<Var<string>> keys = [new()];

    protected void ForEach(List<Var<T>> slots, Action<string, Var<T>> work)
    {
        foreach (var (key, slot) in keys.Zip(slots))
        {
            // A key in the list is unbound until a graph gives it a text or a variable.
            if (key.Bound) work(key.Value, slot);
        }
    }
}

public abstract class PrefsSetAction<T>(Action<string, T> write) : PrefsListAction<T>
{
    public List<Var<T>> values = [new()];

    protected override void Work() => ForEach(values, (key, value) => write(key, value.Value));
}

public abstract class PrefsGetAction<T>(Func<string, T, T> read) : PrefsListAction<T>
{
    public List<Var<T>> variables = [new()];

    protected override void Work() => ForEach(variables, (key, variable) => variable.Value = read(key, variable.Value));
}

/// <summary>Stores integers under keys.</summary>
public sealed class StoreInts() : PrefsSetAction<int>(PlayerPrefs.SetInt);

/// <summary>Stores floats under keys.</summary>
public sealed class StoreFloats() : PrefsSetAction<float>(PlayerPrefs.SetFloat);

/// <summary>Stores texts under keys.</summary>
public sealed class StoreStrings() : PrefsSetAction<string>(PlayerPrefs.SetString);

/// <summary>Reads stored integers; a missing key leaves its variable alone.</summary>
public sealed class ReadStoredInts() : PrefsGetAction<int>(PlayerPrefs.GetInt);

/// <summary>Reads stored floats; a missing key leaves its variable alone.</summary>
public sealed class ReadStoredFloats() : PrefsGetAction<float>(PlayerPrefs.GetFloat);

/// <summary>Reads stored texts; a missing key leaves its variable alone.</summary>
public sealed class ReadStoredStrings() : PrefsGetAction<string>(PlayerPrefs.GetString);

/// <summary>
/// Stores in the variable whether a key is stored, and branches on this answer. With an empty key there is nothing to look up, so the
/// answer that the variable has already is used.
/// </summary>
public sealed class HasStoredKey : InstantAction
{
    public Var<string> key = "";
    public Var<bool> variable = new();
    public string? trueEvent, falseEvent;

    protected override void Work()
    {
        var stored = string.IsNullOrEmpty(key.Value) ? variable.Value : PlayerPrefs.HasKey(key.Value);
        variable.Value = stored;
        Send(stored ? trueEvent : falseEvent);
    }
}

/// <summary>Deletes one stored key.</summary>
public sealed class DeleteStoredKey : InstantAction
{
    public Var<string> key = "";

    protected override void Work()
    {
        if (!string.IsNullOrEmpty(key.Value)) PlayerPrefs.DeleteKey(key.Value);
    }
}

/// <summary>Deletes all stored values. The parents' settings are among them, so games should not use this action.</summary>
public sealed class DeleteAllStoredKeys : InstantAction
{
    protected override void Work() => PlayerPrefs.DeleteAll();
}
