/*
 * Keeps the first object that wakes across scene changes, using a static reference that later
 * instances check when they wake.
 */
using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>The first one outlives scenes; later ones remove their objects.</summary>
public sealed class Omnix_DontDestroyOnLoad : Script
{
    private static SceneObject? checkDuplication;

    static Omnix_DontDestroyOnLoad() => Statics.OnReset(() => checkDuplication = null);

    protected override void OnWake()
    {
        if (checkDuplication)
        {
            // Removes the whole object, including its other components and children.
            Destroy(SceneObject);
            return;
        }
        checkDuplication = SceneObject;
        Scenes.Keep(SceneObject);
    }
}
