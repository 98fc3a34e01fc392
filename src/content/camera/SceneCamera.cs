using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Finds the camera of a game that may be loaded over another scene.</summary>
public static class SceneCamera
{
    private const string MainTag = "MainCamera";

    /// <summary>Returns the camera of the scene that was loaded last or, if that scene has none, the main camera.</summary>
    public static Camera? GetMainCamera()
    {
        if (Scenes.All is not [.., var scene]) return Camera.Main;
        var roots = scene.RootTransforms;
        // A camera on a root with the tag is chosen first, even when the root is inactive, for old scenes.
        for (var i = 0; i < roots.Count; i++)
            if (roots[i].SceneObject.Tag == MainTag && roots[i].GetComponent<Camera>() is { } camera) return camera;

        Camera? first = null;
        for (var i = 0; i < roots.Count; i++)
            if (FindTagged(roots[i], ref first) is { } tagged) return tagged;
        return first ?? Camera.Main;
    }

    private static Camera? FindTagged(Transform at, ref Camera? first)
    {
        if (!at.SceneObject.ActiveInHierarchy) return null;
        // A canvas may have a camera of its own, which shows nothing of the scene.
        if (at.GetComponent<Camera>() is { IsOverlay: false } camera)
        {
            if (at.SceneObject.Tag == MainTag) return camera;
            first ??= camera;
        }
        for (var i = 0; i < at.ChildCount; i++)
            if (FindTagged(at.GetChild(i), ref first) is { } tagged) return tagged;
        return null;
    }
}
