using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Work that a new scene finishes before the fader lifts.</summary>
public interface IActionBeforeSceneLoaded
{
    IEnumerator ActionBeforeSceneLoaded();
}

/// <summary>Changes scenes behind the fader, one at a time, and uncovers the new one when it is ready.</summary>
public sealed class SceneManager : KeptInstance<SceneManager>
{
    /// <summary>Seconds after which a scene that never gets ready is uncovered anyway.</summary>
    public const float Patience = 10;
    private const string GamesFolder = "Packages/kelvo-plumkins/Scenes/Games/";

    public SceneTypes sceneTypes = null!;

    [NotCopied] public bool gameLoaded;

    /// <summary>The seconds for which requests are still dropped.</summary>
    [NotCopied] public float frozenTime;

    private bool loading;

    /// <summary>The destination of a load that nobody asked for. It is null once a press can no longer change it.</summary>
    private string? openDestination;

    static SceneManager() => Statics.OnReset(() =>
    {
        SceneLoaded = null;
        PreviousSceneName = "";
    });

    /// <summary>The fader has just lifted.</summary>
    public static event Action? SceneLoaded;

    public static string PreviousSceneName { get; private set; } = "";
    public static Scene? CurrentScene => Scenes.Active;
    public static string CurrentName => Scenes.Active?.Name ?? "";
    public static SceneType CurrentType => GetSceneType(CurrentName);

    /// <summary>True from a request until the fader lifts.</summary>
    public static bool IsLoading => Instance is { loading: true };

    /// <summary>A request would be dropped now.</summary>
    public static bool IsBusy
    {
        get
        {
            if (Instance is not { } manager) return false;
            return manager.frozenTime > 0 || manager.loading && manager.openDestination == null;
        }
    }

    private static IFader Fader => ApplicationManager.Instance!.Fader;

    public static SceneType GetSceneType(string scene) => Instance?.sceneTypes.GetSceneType(scene) ?? SceneType.NonButton;

    public void FreezeSceneManagement(float time) => frozenTime = time;

    public void LoadScene(int buildIndex, float waitBeforeLoadScene) =>
        LoadScene(Path.GetFileNameWithoutExtension(Scenes.PathOf(buildIndex)), waitBeforeLoadScene);

    public void LoadScene(string scene, float waitBeforeLoadScene)
    {
        if (openDestination != null) openDestination = scene;
        else if (loading) EngineConsole.Log($"Scene {scene} is not loaded: another is on its way");
        else if (frozenTime <= 0) StartRoutine(Load(scene, waitBeforeLoadScene));
    }

    /// <summary>Loads a scene that nobody asked for. Until the screen is covered, a press of the child's still leads elsewhere.</summary>
    public void LeadOn(string scene)
    {
        if (IsBusy) return;
        openDestination = scene;
        StartRoutine(Load(scene, 0));
    }

    /// <summary>Opens the map that the child came from.</summary>
    public void LoadMap() => LoadScene(CurrentMapName.Get(), 0);

    /// <summary>Takes care of a scene that somebody else is opening behind the fader.</summary>
    internal void Receive(string scene)
    {
        loading = true;
        gameLoaded = false;
        StartRoutine(UncoverNextFrame(scene, Time.Now));
    }

    protected override void OnWake()
    {
        if (Claim()) ShowAdsGate.RefusedOffline += ShowNoInternet;
    }

    protected override void OnDestroy() => ShowAdsGate.RefusedOffline -= ShowNoInternet;
    protected override void OnUpdate() => frozenTime = Math.Max(0, frozenTime - Time.Delta);

    private void ShowNoInternet() => LoadScene(SceneTypes.NoInternet, 0);

    private IEnumerator Load(string scene, float wait)
    {
        var start = Time.Now;
        loading = true;
        PreviousSceneName = CurrentName;
        Fader.Show();
        // The pictures and sounds of earlier games would pile up. Those that the new scene needs too are taken up again as it loads.
        if (scene != CurrentName && GetSceneType(scene) == SceneType.Game) Assets.UnloadUnused();
        // The files are read during the fade and the spoken name.
        Scenes.Preload(scene);
        while (Fader.Animating) yield return null;
        yield return Wait.Seconds(wait);
        if (openDestination != null) scene = openDestination;
        openDestination = null;

        // A scene that cannot be loaded leads to the map.
        string[] attempts = [scene, CurrentMapName.Get(), CurrentMapName.Default];
        foreach (var attempt in attempts.Distinct())
        {
            var path = GetSceneType(attempt) == SceneType.Game ? $"{GamesFolder}{attempt}/{attempt}" : attempt;
            var load = Scenes.Load(path);
            gameLoaded = false;
            yield return load;
            if (load?.Scene != null) break;
        }
        yield return Uncover(CurrentName, start);
    }

    private IEnumerator UncoverNextFrame(string scene, double start)
    {
        // The objects of the scene are not there before.
        yield return null;
        yield return Uncover(scene, start);
    }

    private IEnumerator Uncover(string scene, double start)
    {
        var limit = Time.Unscaled + Patience;
        foreach (var hook in Search.All<IActionBeforeSceneLoaded>())
        {
            var routine = StartRoutine(hook.ActionBeforeSceneLoaded());
            while (routine is { Done: false } && Time.Unscaled < limit) yield return null;
            routine?.Stop();
        }
        while (!gameLoaded && GetSceneType(scene) == SceneType.Game && Time.Unscaled < limit) yield return null;
        if (Time.Unscaled >= limit) EngineConsole.Error($"Scene {scene} did not report ready within {Patience} seconds");

        while (Fader.Animating) yield return null;
        // Pictures that are out of view would otherwise reach the GPU in the first frames of play.
        PictureUploads.Finish();
        // Twice, so that all that was loaded reaches the old generation now and not in a frame of play.
        GC.Collect(1);
        GC.Collect(1);
        Fader.Hide();
        loading = false;
        EngineConsole.Log(FormattableString.Invariant($"Scene {scene} loading time : {Time.Now - start:0.###}"));
        SceneLoaded.Raise();
    }
}
