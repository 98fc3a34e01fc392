using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Lets a clip find its object by a saved name where its reference leads nowhere.</summary>
public static class ExposedReferenceHelper
{
    /// <summary>Returns the object. One that was found by its name becomes what the reference leads to.</summary>
    public static SceneObject? Load(ExposedReference<SceneObject> reference, TimelineDirector graph, string saveName, SceneObject owner)
    {
        if (reference.Resolve(graph) is { } known) return known;
        if (saveName.Length == 0 || owner.WideSearchChild(saveName) is not { } found) return null;
        // References that were left out all have the empty id and must not share an entry.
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
