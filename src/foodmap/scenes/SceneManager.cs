using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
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
    /// <summary>A scene that does not report ready is uncovered after this many seconds.</summary>
    public const float Patience = 10;
    private const string GamesFolder = "Packages/kelvo-plumkins/Scenes/Games/";

    public SceneTypes sceneTypes = null!;

    /// <summary>A game sets this when it is ready to be seen. Until then, the screen stays covered.</summary>
    [NotCopied] public bool gameLoaded;

    /// <summary>For this many real seconds from now, requests to load a scene are ignored.</summary>
    [NotCopied] public float frozenTime;

    private bool loading, locksViews;

    /// <summary>
    /// The scene that <see cref="LeadOn"/> is about to load. While this is set, a press of a button can still replace it by another scene.
    /// </summary>
    private string? openDestination;

    static SceneManager() => Statics.OnReset(() =>
    {
        SceneLoaded = null;
        PreviousSceneName = "";
    });

    /// <summary>Raised when a new scene is uncovered.</summary>
    public static event Action? SceneLoaded;

    public static string PreviousSceneName { get; private set; } = "";
    public static Scene? CurrentScene => Scenes.Active;
    public static string CurrentName => Scenes.Active?.Name ?? "";
    public static SceneType CurrentType => GetSceneType(CurrentName);

    /// <summary>True from the request to load a scene until the scene is uncovered.</summary>
    public static bool IsLoading => Instance is { loading: true };

    /// <summary>True while a request to load a scene would be ignored.</summary>
    public static bool IsBusy
    {
        get
        {
            if (Instance is not { } manager) return false;
            return manager.frozenTime > 0 || (manager.loading && manager.openDestination == null);
        }
    }

    /// <summary>
    /// True from the request to load a scene until the old scene is gone, and while the home button closes the app. Meanwhile nothing can
    /// pause the game time.
    /// </summary>
    [NotCopied] internal bool Leaving { get; set; }

    private static IFader Fader => ApplicationManager.Instance!.Fader;

    public static SceneType GetSceneType(string scene) => Instance?.sceneTypes.GetSceneType(scene) ?? SceneType.NonButton;

    public void FreezeSceneManagement(float time) => frozenTime = time;

    public void LoadScene(int buildIndex, float waitBeforeLoadScene) =>
        LoadScene(Path.GetFileNameWithoutExtension(Scenes.PathOf(buildIndex)), waitBeforeLoadScene);

    public void LoadScene(string scene, float waitBeforeLoadScene)
    {
        if (frozenTime > 0) return;
        if (openDestination != null) openDestination = scene;
        else if (loading) EngineConsole.Log($"Scene {scene} is not loaded: another is on its way");
        else StartRoutine(Load(scene, waitBeforeLoadScene));
    }

    /// <summary>
    /// Loads a scene for which the child has not pressed a button. If the child presses a button before the screen is covered, the scene of
    /// that button is loaded instead.
    /// </summary>
    public void LeadOn(string scene)
    {
        if (loading || frozenTime > 0) return;
        openDestination = scene;
        StartRoutine(Load(scene, 0));
    }

    /// <summary>Opens the map that the child came from.</summary>
    public void LoadMap() => LoadScene(CurrentMapName.Get(), 0);

    /// <summary>Waits until a scene is ready and uncovers it. The scene is being opened by other code, and the fader covers it.</summary>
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

    protected override void OnDestroy()
    {
        ShowAdsGate.RefusedOffline -= ShowNoInternet;
        LockViews(false);
    }

    protected override void OnUpdate()
    {
        // In a paused game, game time would never end the block, and the child could not leave.
        frozenTime = Math.Max(0, frozenTime - Time.UnscaledDelta);
        LockViews(IsBusy);
    }

    /// <summary>
    /// A paused or slowed game would stop or slow the way out of it, and the next scene. It may pause again until it is gone.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (Leaving) Time.Scale = 1;
    }

    private void ShowNoInternet() => LoadScene(SceneTypes.NoInternet, 0);

    /// <summary>
    /// Keeps the buttons of a map from opening a view while another scene is on its way. The view would appear behind the fader, or would
    /// be gone again with the scene.
    /// </summary>
    private void LockViews(bool locked)
    {
        // Other code may have set the lock, so the lock is written only when this object's own wish changes.
        if (locked == locksViews) return;
        locksViews = locked;
        AppState.IfRunning?.lockWidgets = locked;
    }

    private IEnumerator Load(string scene, float wait)
    {
        var start = Time.Now;
        loading = true;
        Leaving = true;
        PreviousSceneName = CurrentName;
        Fader.Show();
        // Without UnloadUnused, the pictures and sounds of all earlier games would stay in memory.
        if (scene != CurrentName && GetSceneType(scene) == SceneType.Game) Assets.UnloadUnused();
        // The files of the scene are read while the screen is being covered and the voice says the name of the game.
        Scenes.Preload(PathOf(scene));
        while (Fader.Animating) yield return null;
        yield return Wait.Seconds(wait);
        if (openDestination != null) scene = openDestination;
        openDestination = null;

        // A scene that cannot be loaded leads to the map.
        string[] attempts = [scene, CurrentMapName.Get(), CurrentMapName.Default];
        foreach (var attempt in attempts.Distinct())
        {
            gameLoaded = false;
            var load = Scenes.Load(PathOf(attempt));
            yield return load;
            if (load?.Scene != null) break;
        }
        Leaving = false;
        yield return Uncover(CurrentName, start);
    }

    /// <summary>The scene of a game is in a folder of its own.</summary>
    private static string PathOf(string scene) =>
        GetSceneType(scene) == SceneType.Game ? $"{GamesFolder}{scene}/{scene}" : scene;

    private IEnumerator UncoverNextFrame(string scene, double start)
    {
        // The objects of the scene exist only from the next frame on.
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
        // All pictures are sent to the GPU now. Otherwise some would be sent in the first frames of the game and slow these frames down.
        PictureUploads.Finish();
        // Each collection moves the objects that survive it up by one generation. After two collections the loaded objects are in the
        // oldest generation, so collections during the game need not move them.
        GC.Collect(1);
        GC.Collect(1);
        Fader.Hide();
        loading = false;
        EngineConsole.Log(FormattableString.Invariant($"Scene {scene} loading time : {Time.Now - start:0.###}"));
        SceneLoaded.Raise();
    }
}
