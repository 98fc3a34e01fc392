using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Adds a value to an array if the array does not contain it yet, or removes the value's first occurrence.</summary>
public sealed class QX_ArrayAddOrDelete : InstantAction
{
    public enum Change { DELETE_OBJECT, ADD_OBJECT }

    /// <summary>The value, of any kind.</summary>
    public Variable sceneObject = Variable.Nothing;
    public ArrayVar array = new();
    public Change action;
    public bool showDebug;

    public override string? Check() => sceneObject.FaultAs(array.ElementKind);

    protected override void Work()
    {
        var outcome = action == Change.ADD_OBJECT ? Add(sceneObject.Boxed) : Remove(sceneObject.Boxed);
        if (showDebug && outcome != null) EngineConsole.Log(outcome + sceneObject);
    }

    // The Russian messages mean "already in the array", "added", "added + 1 element", "not in the array" and "removed".
    private string Add(object? value)
    {
        if (array.Contains(value)) return "Уже есть в массиве ";
        array.Add(value);
        return array.Length == 1 ? "Добавил " : "Добавил + 1 элемент ";
    }

    /// <summary>There is no message about an empty array.</summary>
    private string? Remove(object? value)
    {
        if (array.Length == 0) return null;
        if (!array.Contains(value)) return "Нет в массиве ";
        array.RemoveAt(array.IndexOf(value));
        return "Удалил ";
    }
}

/// <summary>Appends the elements of several arrays to <see cref="storeArray"/>.</summary>
public sealed class QX_AddedArrayToArray : InstantAction
{
    public List<ArrayVar> arrays = [];
    public ArrayVar storeArray = new();

    public override string? Check() => Variable.FirstFaultAs(storeArray.Kind, arrays);

    protected override void Work() => storeArray.Set(storeArray.Concat(arrays.SelectMany(array => array)));
}

/// <summary>Puts a value in front of an array's elements.</summary>
public sealed class QX_AddedToStart : InstantAction
{
    public ArrayVar array = new();
    public Variable value = Variable.Nothing;

    public override string? Check() => value.FaultAs(array.ElementKind);

    protected override void Work() => array.Insert(0, value.Boxed);
}

/// <summary>Overwrites <see cref="array"/> with the elements of <see cref="arrayCopy"/>.</summary>
public sealed class QX_ArrayCopy : InstantAction
{
    public ArrayVar array = new(), arrayCopy = new();

    public override string? Check() => arrayCopy.FaultAs(array.Kind);

    protected override void Work() => array.Set(arrayCopy);
}

/// <summary>Does the same as <see cref="QX_ArrayCopy"/>.</summary>
public sealed class QY_Copy_array : InstantAction
{
    public ArrayVar arraySource = new(), arrayTarget = new();

    public override string? Check() => arraySource.FaultAs(arrayTarget.Kind);

    protected override void Work() => arrayTarget.Set(arraySource);
}
