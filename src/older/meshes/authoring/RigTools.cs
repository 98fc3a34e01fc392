using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Settings that rig authors keep on an object.</summary>
public sealed class RigPositionHandler : Script
{
    public int selectedRigIndex, selectedTabIndex;
    public bool useCustomNameToSave;
    public string customNameToSave = "";
}

/// <summary>Does nothing.</summary>
public sealed class MeshHandler : Script;

/// <summary>
/// Replaces <see cref="from"/> by <see cref="to"/> in the names of its object and of all objects below it. When <see cref="from"/> is
/// empty, <see cref="to"/> is put in front of each name.
/// </summary>
public sealed class SceneObject_Rename : Script
{
    public string from = "", to = "";

    public void rename()
    {
        foreach (var part in Subtree.Of(SceneObject)) part.Name = from.Length == 0 ? to + part.Name : part.Name.Replace(from, to);
    }
}

/// <summary>
/// Copies parts of the rig <see cref="example"/> to the same place in other rigs. When a rig does not have this place, the part is not
/// copied and a warning is logged.
/// </summary>
public sealed class CopyObjectsInHierarhyTools : Script
{
    public SceneObject? example;
    public SceneObject[] objects = [], targets = [];

    public void CopyMany()
    {
        foreach (var target in targets)
            foreach (var part in objects) CopyObj(target, part);
    }

    private void CopyObj(SceneObject target, SceneObject part)
    {
        if (Counterpart(target, part.Transform.Parent) is not { } parent)
        {
            EngineConsole.Warning($"\"{target.Name}\" has no place for \"{part.Name}\"", this);
            return;
        }
        var copy = Clone(part, parent);
        copy.Name = part.Name;
        // The copy has the same rotation in the world as the part, even if the other rig is turned.
        copy.Transform.Rotation = part.Transform.Rotation;
        if (part.GetComponent<SkinnedMeshRenderer>() is { } skin)
            copy.GetComponent<SkinnedMeshRenderer>()!.Bones = Array.ConvertAll(skin.Bones, bone => bone ? Counterpart(target, bone) : null);
    }

    /// <summary>Returns the object below the target that has the same path as the part has below the example.</summary>
    private Transform? Counterpart(SceneObject target, Transform? part)
    {
        var path = new Stack<string>();
        for (var step = part; step && step.SceneObject != example; step = step.Parent) path.Push(step.Name);
        Transform? found = target.Transform;
        foreach (var name in path) found = found?.Children.FirstOrDefault(child => child.Name == name);
        return found;
    }
}
