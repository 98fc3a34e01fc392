using Kelvo.Engine;
using JollyDishes;

namespace Kelvo.ToolKit.Actions;

/// <summary>Works through stored keys and the variables that stand at the same places of a second list.</summary>
public abstract class PrefsListAction<T> : InstantAction
{
    public List<Var<string>> keys = [new()];

    protected void ForEach(List<Var<T>> slots, Action<string, Var<T>> work)
    {
        foreach (var (key, slot) in keys.Zip(slots))
            if (key.Bound) work(key.Value, slot);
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

/// <summary>Branches on whether a key is stored; with an empty key the variable's old value decides.</summary>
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

/// <summary>Forgets one stored key.</summary>
public sealed class DeleteStoredKey : InstantAction
{
    public Var<string> key = "";

    protected override void Work()
    {
        if (!string.IsNullOrEmpty(key.Value)) PlayerPrefs.DeleteKey(key.Value);
    }
}

/// <summary>Forgets all that is stored, the parents' settings too: not for games.</summary>
public sealed class DeleteAllStoredKeys : InstantAction
{
    protected override void Work() => PlayerPrefs.DeleteAll();
}
