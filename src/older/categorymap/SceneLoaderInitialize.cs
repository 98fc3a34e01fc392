using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Tells <see cref="QJ_SceneLoader"/> what to switch off in the map's scene.</summary>
public sealed class SceneLoaderInitialize : Script
{
    public StateMachine? sceneStateMachine;
    public Camera? mapSceneMainCamera;

    /// <summary>The root of all that the map shows. <see cref="QJ_SceneLoader"/> uses the same name for the container of a game.</summary>
    public SceneObject? uiContainer;
    public AudioListener? listener;

    private SceneObject? MapRoot => uiContainer;

    protected override void OnWake() => QJ_SceneLoader.Initialize(sceneStateMachine, mapSceneMainCamera, MapRoot, listener);

    protected override void OnDestroy()
    {
        // If another map has called Initialize meanwhile, that map must not be released.
        if (QJ_SceneLoader.root == MapRoot) QJ_SceneLoader.Release();
    }
}
