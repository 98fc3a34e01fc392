using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Loads a scene at once, without the fader.</summary>
public sealed class SceneLoader(IRoutineRunner routineRunner)
{
    /// <summary>A scene that is already active is not loaded again.</summary>
    public void Load(string scene, Action? onLoaded = null) => routineRunner.StartRoutine(Run(scene, onLoaded));

    private static IEnumerator Run(string scene, Action? onLoaded)
    {
        if (Scenes.Active?.Name != scene) yield return Scenes.Load(scene);
        onLoaded?.Invoke();
    }
}
