using System.Collections;
using JollyDishes.Remote;
using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The root of the app that the play button opens. It starts the modules of the app in order and then opens the map.</summary>
public sealed class ApplicationManager : KeptInstance<ApplicationManager>, IRoutineRunner
{
    public const string Template = "Prefabs/FoodMap/Application";
    private const int FramesAfterModule = 2;
    private const float CrossPromoSeconds = 1;

    public CreateSceneContext createSceneContext = null!;
    public RateUsController rateUsController = null!;
    public NavigationButtonsManager navigationButtonsManager = null!;
    public MiniGameManager miniGameManager = null!;
    public CrossPromotionService crossPromotionService = null!;
    public Fader fader = null!;

    /// <summary>The map that the start-up opens.</summary>
    public string firstMap = CurrentMapName.Default;

    /// <summary>
    /// The start-up waits this many frames before it sets the remote defaults, and as many frames afterwards, so that new objects can
    /// start.
    /// </summary>
    public int settleFrames = 50;

    private IContributorLifeCycle? lifeCycle;

    public IFader Fader => fader;
    [NotCopied] public SceneLoader SceneLoader { get; private set; } = null!;
    [NotCopied] public bool Initialized { get; private set; }

    private IInitializeModule[] GameModules => [rateUsController, navigationButtonsManager, miniGameManager];

    /// <summary>
    /// Games and maps need the app. When such a scene opens before the app has started, as with <c>--scene</c>, the app starts at once and
    /// without pauses.
    /// </summary>
    public static void StartAround(string scene)
    {
        if (Instance || !SceneTypes.NeedsApp(scene) || Assets.Load<SceneObject>(Template) is not { } template) return;
        Clone(template).GetComponent<ApplicationManager>()!.InitializeAtOnce(scene);
    }

    public void Construct(IContributorLifeCycle contributorLifeCycle) => lifeCycle = contributorLifeCycle;

    public void Destroy() => Destroy(SceneObject);

    protected override void OnWake()
    {
        if (Claim(destroyNow: true)) return;
        // The first manager still runs if a tester has left the map through the overlay. Nothing else would lead to the map again.
        if (Instance is { Initialized: true }) SceneManager.Instance?.LoadScene(firstMap, waitBeforeLoadScene: 0);
    }

    protected override void OnEnable() => Scenes.Loaded += RememberMap;
    protected override void OnDisable() => Scenes.Loaded -= RememberMap;

    protected override void OnStart()
    {
        if (!Initialized)
        {
            StartRoutine(Initialize());
            return;
        }
        // StartAround has already initialized the app. This line in the log explains why the usual start-up does not follow.
        EngineConsole.Log("Application manager initialized");
    }

    private static void RememberMap(Scene scene, LoadMode mode)
    {
        if (SceneManager.GetSceneType(scene.Name) == SceneType.Map) CurrentMapName.SetScene(scene);
    }

    private IEnumerator Initialize()
    {
        Open();
        fader.Show();
        Scenes.Preload(firstMap);
        yield return WaitInitializeModules(createSceneContext);
        yield return new WaitFrames(settleFrames);
        RemoteDataInitialize.Initialize();
        yield return new WaitFrames(settleFrames);
        ApplyLanguageAndHints();
        yield return WaitInitializeModules(GameModules);
        if (CrossPromotionService.IsOn) yield return WaitForCrossPromotion(CrossPromotionService.CrossManager!);
        Initialized = true;
        SceneManager.Instance?.LoadScene(firstMap, waitBeforeLoadScene: 0);
    }

    private void InitializeAtOnce(string scene)
    {
        Open();
        createSceneContext.Initialize();
        RemoteDataInitialize.Initialize();
        ApplyLanguageAndHints();
        foreach (var module in GameModules) module.Initialize();
        if (CrossPromotionService.IsOn) crossPromotionService.Initialize();
        // Usually the map stores the order of the games. Here a game may open before any map, so the order is stored now.
        GameRangeCollections.Instance?.FillOnce(GamesOrder.Instance.vs);
        Initialized = true;
        // The scene stays covered until it is ready. Receive waits for that, and then lifts the fader.
        fader.Cover();
        SceneManager.Instance?.Receive(scene);
    }

    private void Open()
    {
        lifeCycle?.Open();
        SceneLoader = new(this);
        ApplicationData.ApplicationLaunches++;
    }

    private static void ApplyLanguageAndHints()
    {
        // This starts to load the voices of the child's language.
        AudioAssetBundleDishOne.Initialize();
        // Set also writes the value to the variables from which the games read it.
        HelpHandState.Set(HelpHandState.Get());
        GameLanguage.Publish();
    }

    /// <summary>Waits for one second in all, so that the promo icons can arrive. Without a catalogue of promos, it does not wait.</summary>
    private IEnumerator WaitForCrossPromotion(CrossManager manager)
    {
        var end = Time.Now + (CrossPromoHelper.HasCatalogue ? CrossPromoSeconds : 0);
        while (!manager.Initialized && Time.Now < end) yield return null;
        yield return WaitInitializeModules(crossPromotionService);
        while (Time.Now < end) yield return null;
    }

    private static IEnumerator WaitInitializeModules(params IInitializeModule[] modules)
    {
        foreach (var module in modules)
        {
            module.Initialize();
            while (!module.Initialized) yield return null;
            yield return new WaitFrames(FramesAfterModule);
        }
    }
}
