using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Switches the map off while a game is loaded over it, and on again afterwards.</summary>
public static class QJ_SceneLoader
{
    public const string MapSceneName = "ICONS";

    private const string ConsoleSceneName = "LogConsole", MapShownEvent = "LEVEL LOADED";

    private static Map? map;

    static QJ_SceneLoader() => Statics.OnReset(Release);

    /// <summary>The interface container of the game that is loaded over the map.</summary>
    public static SceneObject? uiContainer { get; private set; }
    public static SceneObject? root => map?.Root;
    public static Camera? mapSceneMainCamera => map?.Camera;
    public static StateMachine? mapSceneStateMachine => map?.Machine;
    public static AudioListener? listenerThis => map?.Listener;

    /// <summary>Names the parts of the map to switch off. A second call replaces the first.</summary>
    public static void Initialize(StateMachine? machine, Camera? camera, SceneObject? mapRoot, AudioListener? listener)
    {
        Release();
        map = new(machine, camera, mapRoot, listener);
        Scenes.Loaded += OnLoaded;
        Scenes.ActiveChanged += OnActiveChanged;
    }

    /// <summary>Forgets the map. From now on, loading a game switches nothing off.</summary>
    public static void Release()
    {
        map = null;
        uiContainer = null;
        Scenes.Loaded -= OnLoaded;
        Scenes.ActiveChanged -= OnActiveChanged;
    }

    /// <summary>Puts the game's interface container in front of the main camera.</summary>
    public static void ReturnUIContainer()
    {
        if (!uiContainer || Camera.Main is not { } camera) return;
        uiContainer.Transform.SetParent(camera.Transform);
        uiContainer.Transform.LocalPosition = new(0, 0, 20);
    }

    private static void OnLoaded(Scene scene, LoadMode mode)
    {
        if (mode != LoadMode.Additive || scene.Name is ConsoleSceneName or MapSceneName) return;
        map?.Switch(on: false);
        uiContainer = AppState.instance.uiContainer;
        // The container gets the scale 1, for old scenes.
        if (uiContainer) uiContainer.Transform.LocalScale = Vector3.One;
        Scenes.SetActive(scene);
    }

    private static void OnActiveChanged(Scene? previous, Scene next)
    {
        if (next.Name != MapSceneName) return;
        map?.Switch(on: true);
        StateMachine.Broadcast(MapShownEvent);
        if (!uiContainer) return;
        // Views that the game left open must not lie over the map.
        foreach (var view in uiContainer.Transform.Children) EngineObject.Destroy(view.SceneObject);
    }

    private sealed record Map(StateMachine? Machine, Camera? Camera, SceneObject? Root, AudioListener? Listener)
    {
        public void Switch(bool on)
        {
            if (Root) Root.SetActive(on);
            if (Camera) Camera.Enabled = on;
            if (Machine) Machine.Enabled = on;
            if (Listener) Listener.Enabled = on;
        }
    }
}
