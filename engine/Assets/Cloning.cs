namespace Kelvo.Engine;

public abstract partial class EngineObject
{
    /// <summary>
    /// Copies an object with its children into the scene root, with the same world position and rotation. The copy's name ends with
    /// "(Clone)". For a component, its whole object is copied, and the result is the component of the copy. For an asset, the authored
    /// values are copied.
    /// </summary>
    public static T Clone<T>(T source) where T : EngineObject => Copy(source, parent: null, (copy, from) =>
    {
        // The copy gets no parent, so its local position is also its world position.
        copy.Transform.LocalPosition = from.Transform.Position;
        copy.Transform.LocalRotation = from.Transform.Rotation;
    });

    /// <summary>
    /// The copy has the given place in the world, and the local scale of the source as its scale in the world. Without a parent, it stands
    /// in the scene root.
    /// </summary>
    public static T Clone<T>(T source, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject =>
        Copy(source, parent, (copy, _) =>
        {
            copy.Transform.LocalPosition = position;
            copy.Transform.LocalRotation = rotation;
        });

    /// <summary>
    /// The copy gets this parent and keeps the local position, rotation and scale of the source. Null means the scene root.
    /// </summary>
    public static T Clone<T>(T source, Transform? parent) where T : EngineObject => Copy(source, parent);
    public static T Clone<T>(T source, SceneObject parent) where T : EngineObject => Clone(source, parent.Transform);

    /// <summary>Gives one component the authored values of another component of the same type.</summary>
    public static void CopySettings(Component from, Component to)
    {
        if (from.GetType() != to.GetType())
            throw new ArgumentException($"{to.GetType().Name} cannot take the settings of {from.GetType().Name}");
        new Copier().Settings(from, to);
    }

    /// <summary>
    /// Before the copy enters the scene, <paramref name="move"/> gets the copy and its source, and gives the copy its place in the world.
    /// </summary>
    private static T Copy<T>(T source, Transform? parent, Action<SceneObject, SceneObject>? move = null) where T : EngineObject
    {
        if (!source) throw new ArgumentException("Nothing to clone: the source is missing or destroyed");
        var tree = source switch { SceneObject o => o, Component c => c.SceneObject, _ => null };
        if (tree == null)
        {
            var asset = new Copier().Asset(source);
            asset.Name = source.Name + "(Clone)";
            return asset;
        }
        var copier = new Copier();
        var copy = copier.Tree(tree);
        copy.Name = tree.Name + "(Clone)";
        move?.Invoke(copy, tree);
        copy.EnterScene(parent, keepWorld: move != null);
        return source is SceneObject ? (T)(EngineObject)copy : copier.CopyOf(source);
    }
}

public sealed partial class SceneObject
{
    /// <summary>Adds a new component of the same type. It does not wake, and components that it needs are not added.</summary>
    internal Component AddCopyOf(Component source)
    {
        var copy = (Component)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        copy.SceneObject = this;
        components.Add(copy);
        return copy;
    }

    /// <summary>Puts a dormant object below a parent, or into the scene for new objects, and wakes it.</summary>
    internal void EnterScene(Transform? parent, bool keepWorld = false)
    {
        if (parent != null)
        {
            // SetParent also wakes the object.
            Transform.SetParent(parent, keepWorld);
            return;
        }
        Transform.MoveToScene(Scenes.ForNewObjects);
        Activation.Activate([this]);
    }
}
