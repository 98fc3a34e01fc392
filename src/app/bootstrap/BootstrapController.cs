using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>A component of the start-up scene that raises an event when its work is done.</summary>
public interface IFinisher
{
    event Action? Finished;
}

/// <summary>Opens the map when all registered finishers have finished.</summary>
public sealed class BootstrapController : SceneSingleton<BootstrapController>
{
    /// <summary>After this many seconds, the map opens even if some finishers have not finished.</summary>
    public const float Patience = 10;

    /// <summary>The scene of the category map. The scene "MAP" belongs to another map.</summary>
    private const string MapScene = "ICONS";

    // A finisher may outlive the start-up scene. The list is static, so that the next visit to the scene still waits for this finisher.
    private static readonly List<IFinisher> unfinished = [];
    private static bool loaded;

    static BootstrapController() => Statics.OnReset(() =>
    {
        unfinished.Clear();
        loaded = false;
    });

    public void RegisterFinisher(IFinisher finish)
    {
        unfinished.Add(finish);
        finish.Finished += () =>
        {
            unfinished.Remove(finish);
            // The start-up scene may have been opened again meanwhile, with another controller.
            Instance?.StartRoutine(LoadWhenFinished());
        };
    }

    protected override void OnStart()
    {
        loaded = false;
        // The list may still contain destroyed finishers from an earlier visit to this scene.
        unfinished.RemoveAll(finisher => finisher is Component { Alive: false });
        StartRoutine(LoadWhenFinished());
        CallLater(GiveUp, Patience);
    }

    private void GiveUp()
    {
        if (loaded) return;
        EngineConsole.Warning($"The map opens without {string.Join(", ", unfinished.Select(finisher => finisher.GetType().Name))}");
        unfinished.Clear();
        StartRoutine(LoadWhenFinished());
    }

    private static IEnumerator LoadWhenFinished()
    {
        // Other components that start in this frame may still register a finisher.
        yield return Wait.FrameEnd;
        if (loaded || unfinished.Count > 0) yield break;
        loaded = true;
        Scenes.Load(MapScene);
    }
}
