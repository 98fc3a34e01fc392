namespace Kelvo.Engine;

public abstract partial class EngineObject
{
    /// <summary>
    /// Copies at the source's world position and rotation into the scene root, named source + "(Clone)". For a component its whole object
    /// is copied and the copy's component returned; for an asset, its authored values.
    /// </summary>
    public static T Clone<T>(T source) where T : EngineObject => Copy(source, (o, from) =>
    {
        o.Transform.LocalPosition = from.Transform.Position;
        o.Transform.LocalRotation = from.Transform.Rotation;
        return null;
    });

    /// <summary>The copy stands in the scene root, with the source's local scale.</summary>
    public static T Clone<T>(T source, Vector3 position, Quaternion rotation) where T : EngineObject => Copy(source, (o, _) =>
    {
        o.Transform.LocalPosition = position;
        o.Transform.LocalRotation = rotation;
        return null;
    });

    /// <summary>The copy stands below a parent, with the source's local values; null means the scene root.</summary>
    public static T Clone<T>(T source, Transform? parent) where T : EngineObject => Copy(source, (_, _) => parent);
    public static T Clone<T>(T source, SceneObject parent) where T : EngineObject => Clone(source, parent.Transform);

    /// <summary>Gives a component the authored values of another of its type, and nothing that the other has only while it runs.</summary>
    public static void CopySettings(Component from, Component to)
    {
        if (from.GetType() != to.GetType())
            throw new ArgumentException($"{to.GetType().Name} cannot take the settings of {from.GetType().Name}");
        new Copier().Settings(from, to);
    }

    /// <summary><paramref name="place"/> is given the copy and its source, may move the copy, and returns its parent.</summary>
    private static T Copy<T>(T source, Func<SceneObject, SceneObject, Transform?> place) where T : EngineObject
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
        copy.EnterScene(place(copy, tree));
        return source is SceneObject ? (T)(EngineObject)copy : copier.CopyOf(source);
    }
}

public sealed partial class SceneObject
{
    /// <summary>Adds a bare component of the same type, without adding its needs or waking it.</summary>
    internal Component AddCopyOf(Component source)
    {
        var copy = (Component)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        copy.SceneObject = this;
        components.Add(copy);
        return copy;
    }

    /// <summary>A dormant tree joins a parent, or the active scene, and wakes.</summary>
    internal void EnterScene(Transform? parent)
    {
        if (parent != null)
        {
            Transform.SetParent(parent, keepWorld: false);
            return;
        }
        Transform.MoveToScene(Scenes.ForNewObjects);
        Activation.Activate([this]);
    }
}
