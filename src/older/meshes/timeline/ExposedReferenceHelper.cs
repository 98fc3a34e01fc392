using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Finds the object of a clip by a saved name when the clip's reference is empty.</summary>
public static class ExposedReferenceHelper
{
    /// <summary>Returns the object. An object that was found by its name is also stored in the reference.</summary>
    public static SceneObject? Load(ExposedReference<SceneObject> reference, TimelineDirector graph, string saveName, SceneObject owner)
    {
        if (reference.Resolve(graph) is { } known) return known;
        if (saveName.Length == 0 || owner.WideSearchChild(saveName) is not { } found) return null;
        // All references that a scene leaves out have the same empty id. An object stored there would be found by all of them.
        if (reference.Id.Length > 0) graph.SetReference(reference.Id, found);
        return found;
    }

    public static void Save(ExposedReference<SceneObject> reference, TimelineDirector graph, ref string saveName)
    {
        if (reference.Resolve(graph) is { } target) saveName = target.Name;
    }

    internal static SceneObject? Find(this TimelineDirector director, ExposedReference<SceneObject> reference, string saveName) =>
        Load(reference, director, saveName, director.SceneObject);
}
