using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Fills an array with an object's children.</summary>
public sealed class QX_GetAllChildAndAddToArray : InstantAction
{
    public OwnerVar parent = new();
    public ArrayVar storeArray = new();

    protected override void Work() => storeArray.Set(Children.Of(parent.Value));
}

/// <summary>Works like <see cref="QX_GetAllChildAndAddToArray"/>, with another field name.</summary>
public sealed class ZJ_GetAllChild : InstantAction
{
    public OwnerVar parent = new();
    public ArrayVar arrChild = new();

    protected override void Work() => arrChild.Set(Children.Of(parent.Value));
}

/// <summary>Fills an array with the children that are to blink.</summary>
public sealed class XJ_GetBlinkObjectsArray : InstantAction
{
    /// <summary>
    /// The indices that may blink when children stand in two rows. The first entry is for six children, and the last entry is for ten
    /// children. If n children are to blink, the first n indices of the entry are taken.
    /// </summary>
    private static readonly int[][] TwoRows = [[2, 1, 5, 4, 0], [3, 2, 6, 5, 1], [3, 2, 7, 6, 1], [4, 3, 8, 7, 2], [4, 3, 9, 8, 2]];

    public OwnerVar sceneObject = new();
    public Var<int> blinkCount = 0;
    public ArrayVar StoreArray = new();

    protected override void Work()
    {
        var children = Children.Of(sceneObject.Value);
        StoreArray.Set(Indices(children.Length, blinkCount.Value).Select(index => children[index]));
    }

    private static IEnumerable<int> Indices(int children, int count) => (children, count) switch
    {
        // In a single row the last children blink. If the count asks for all children, none blinks.
        ( <= 5, > 0) when count < children => Enumerable.Range(children - count, count),

        // The blinking children of two rows are stored from the highest index to the lowest.
        ( >= 6 and <= 10, > 0 and <= 5) => TwoRows[children - 6].Take(count).OrderDescending(),
        _ => [],
    };
}

/// <summary>Moves all objects of an array below a parent.</summary>
public sealed class QX_ReparentArrayObject : InstantAction
{
    public ArrayVar<SceneObject?> sceneObjects = new();
    public OwnerVar parent = new();

    protected override void Work()
    {
        if (parent.Value is not { } holder) return;
        foreach (var item in sceneObjects.Items)
            if (item) item.Transform.SetParent(holder.Transform);
    }
}

/// <summary>Shows or hides all objects of an array.</summary>
public sealed class QX_SetActiveGoFromArray : InstantAction
{
    public ArrayVar<SceneObject?> goArray = new();
    public Var<bool> setActive = false;

    protected override void Work()
    {
        foreach (var item in goArray.Items)
            if (item) item.SetActive(setActive.Value);
    }
}

/// <summary>Fills an array of texts with the names of the objects in another array.</summary>
public sealed class ZX_SceneObjectArrayToStringArray : InstantAction
{
    public ArrayVar<SceneObject?> sceneObjectsInputArray = new();
    public ArrayVar<string> stringResultArray = new();

    protected override void Work()
    {
        // Without an input array, the result array keeps its texts.
        if (!sceneObjectsInputArray.Bound) return;
        var names = sceneObjectsInputArray.Items.Select(item => item ? item.Name : "");
        stringResultArray.Set(names);
    }
}

/// <summary>
/// Writes a value for each object of an array into a variable of another object's first machine. <see cref="arrayNames"/> holds the names
/// of the variables, in the order of the objects.
/// </summary>
public abstract class HandOverAction<T> : InstantAction
{
    public OwnerVar sceneObject = new();
    public ArrayVar<SceneObject?> array = new();
    public ArrayVar<string> arrayNames = new();

    /// <summary>While this flag is on, the depth comes from the receiving object.</summary>
    public Var<bool> SetPosition = false;

    protected override void Work()
    {
        if (sceneObject.Get<StateMachine>() is not { } receiver) return;
        foreach (var (item, name) in array.Items.Zip(arrayNames.Items))
        {
            if (!item || receiver.Find(name) is not Var<T> variable) continue;
            var position = item.Transform.Position;
            if (SetPosition.Value) position.z = receiver.Transform.Position.z;
            variable.Value = ValueOf(item, position);
        }
    }

    protected abstract T ValueOf(SceneObject item, Vector3 position);
}

/// <summary>
/// Writes an array's objects into named variables of another machine. With <c>SetPosition</c> the objects also move to the depth of the
/// receiving object.
/// </summary>
public sealed class QX_GetSceneObjectFromArray : HandOverAction<SceneObject>
{
    protected override SceneObject ValueOf(SceneObject item, Vector3 position)
    {
        if (SetPosition.Value) item.Transform.Position = position;
        return item;
    }
}

/// <summary>Writes the positions of an array's objects into named variables of another machine.</summary>
public sealed class QX_GetVector3FromArray : HandOverAction<Vector3>
{
    protected override Vector3 ValueOf(SceneObject item, Vector3 position) => position;
}
