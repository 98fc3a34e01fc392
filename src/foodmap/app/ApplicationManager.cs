using System.Collections;
using JollyDishes.Remote;
using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The root of the app behind the play button: starts its modules in order and opens the map. The modules end with it.</summary>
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

    /// <summary>The pause before and after the remote defaults are set.</summary>
    public int settleFrames = 50;

    private IContributorLifeCycle? lifeCycle;

    public IFader Fader => fader;
    [NotCopied] public SceneLoader SceneLoader { get; private set; } = null!;
    [NotCopied] public bool Initialized { get; private set; }

    private IInitializeModule[] GameModules => [rateUsController, navigationButtonsManager, miniGameManager];

    /// <summary>Starts the app without its pauses when a game or the map is opened from outside, as <c>--scene</c> does.</summary>
    public static void StartAround(string scene)
    {
        if (Instance || !SceneTypes.NeedsApp(scene) || Assets.Load<SceneObject>(Template) is not { } template) return;
        Clone(template).GetComponent<ApplicationManager>()!.InitializeAtOnce(scene);
    }

    public void Construct(IContributorLifeCycle contributorLifeCycle) => lifeCycle = contributorLifeCycle;

    public void Destroy() => Destroy(SceneObject);

    protected override void OnWake() => Claim(destroyNow: true);
    protected override void OnEnable() => Scenes.Loaded += RememberMap;
    protected override void OnDisable() => Scenes.Loaded -= RememberMap;

    protected override void OnStart()
    {
        if (Initialized) EngineConsole.Log("Application manager initialized");
        else StartRoutine(Initialize());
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
        ApplyPreferences();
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
        ApplyPreferences();
        foreach (var module in GameModules) module.Initialize();
        if (CrossPromotionService.IsOn) crossPromotionService.Initialize();
        // Usually the map tells the order of the games, but here a game may open before any map.
        GameRangeCollections.Instance?.FillOnce(GamesOrder.Instance.vs);
        Initialized = true;
        fader.Cover();
        SceneManager.Instance?.Receive(scene);
    }

    private void Open()
    {
        lifeCycle?.Open();
        SceneLoader = new(this);
        ApplicationData.ApplicationLaunches++;
    }

    private static void ApplyPreferences()
    {
        AudioAssetBundleDishOne.Initialize();
        HelpHandState.Set(HelpHandState.Get());
        GameLanguage.Publish();
    }

    /// <summary>The promo icons get one second in all to arrive.</summary>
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
