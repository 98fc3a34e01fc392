using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Keeps its object when the scene changes. Any later object with this script is destroyed.</summary>
public sealed class Omnix_DontDestroyOnLoad : Script
{
    /// <summary>The kept object.</summary>
    private static SceneObject? checkDuplication;

    static Omnix_DontDestroyOnLoad() => Statics.OnReset(() => checkDuplication = null);

    protected override void OnWake()
    {
        if (checkDuplication)
        {
            Destroy(SceneObject);
            return;
        }
        checkDuplication = SceneObject;
        Scenes.Keep(SceneObject);
    }
}
