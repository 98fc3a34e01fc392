using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The type decides which navigation buttons a scene has. A scene of the type Game must also report when it is ready.</summary>
public enum SceneType { NonButton = 0, Start = 1, Map = 2, Game = 3 }

/// <summary>
/// Knows the type of each scene. A scene that <see cref="sceneTypes"/> does not name is a game if it is in the list of games.
/// </summary>
public sealed class SceneTypes : Script
{
    public const string NoInternet = "NoInternetConnection";

    public Dictionary<string, SceneType> sceneTypes = [];

    /// <summary>True for scenes that cannot run without the app's modules.</summary>
    public static bool NeedsApp(string scene) =>
        scene is CurrentMapName.Default or "Bootstrap" or "ICONS" or NoInternet || GamesOrder.Instance.vs.Contains(scene);

    public SceneType GetSceneType(string scene)
    {
        if (sceneTypes.TryGetValue(scene, out var type)) return type;
        return GamesOrder.Instance.vs.Contains(scene) ? SceneType.Game : SceneType.NonButton;
    }
}
