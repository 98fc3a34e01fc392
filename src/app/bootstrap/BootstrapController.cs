using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>A component of the start-up scene that tells when its work is done.</summary>
public interface IFinisher
{
    event Action? Finished;
}

/// <summary>Opens the map when everything that registered with it has finished.</summary>
public sealed class BootstrapController : SceneSingleton<BootstrapController>
{
    /// <summary>The seconds after which the map opens without those that have not finished.</summary>
    public const float Patience = 10;

    private const string MapScene = "ICONS";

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
            if (this) StartRoutine(LoadWhenFinished());
        };
    }

    protected override void OnStart()
    {
        loaded = false;
        // The list outlives its scene: finishers of an earlier visit may still stand in it.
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
        // Everything that starts in this frame can still register.
        yield return Wait.FrameEnd;
        if (loaded || unfinished.Count > 0) yield break;
        loaded = true;
        Scenes.Load(MapScene);
    }
}
