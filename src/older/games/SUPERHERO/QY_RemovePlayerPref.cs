using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Deletes stored settings whenever a scene is loaded or left. The <see cref="type"/> chooses between the two.</summary>
public sealed class QY_RemovePlayerPref : Script
{
    public enum SceneEvent { Load, Leave }

    public string[] namePlayerPref = [];
    public SceneEvent type;

    protected override void OnWake()
    {
        if (type == SceneEvent.Load) Scenes.Loaded += Delete;
        if (type == SceneEvent.Leave) Scenes.Unloaded += Delete;
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= Delete;
        Scenes.Unloaded -= Delete;
        // When its own scene is left, the event comes too late for this object.
        if (type == SceneEvent.Leave && Game.SceneUnloading) Delete(SceneObject.Scene!);
    }

    private void Delete(Scene scene, LoadMode mode) => Delete(scene);
    private void Delete(Scene scene) => Array.ForEach(namePlayerPref, PlayerPrefs.DeleteKey);
}
