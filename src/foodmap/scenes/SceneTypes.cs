using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Decides a scene's navigation buttons, and whether loading waits for it to report ready.</summary>
public enum SceneType { NonButton = 0, Start = 1, Map = 2, Game = 3 }

/// <summary>Every scene in the list of games is a game; the others are named here.</summary>
public sealed class SceneTypes : Script
{
    public const string NoInternet = "NoInternetConnection";

    public Dictionary<string, SceneType> sceneTypes = [];

    /// <summary>Scenes that cannot run without the app's modules.</summary>
    public static bool NeedsApp(string scene) =>
        scene is CurrentMapName.Default or "Bootstrap" or "ICONS" or NoInternet || GamesOrder.Instance.vs.Contains(scene);

    public SceneType GetSceneType(string scene)
    {
        if (sceneTypes.TryGetValue(scene, out var type)) return type;
        return GamesOrder.Instance.vs.Contains(scene) ? SceneType.Game : SceneType.NonButton;
    }
}
