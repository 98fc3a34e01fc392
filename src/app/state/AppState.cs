using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.App;

/// <summary>
/// What the whole app shares: open views, locks, the interface's container, screen class, languages and the parental gate. Some properties
/// have a second name that begins with a capital letter.
/// </summary>
public sealed partial class AppState : GlobalSingletonBehaviour<AppState>
{
    /// <summary>With this sleepTimeout, the screen stays on.</summary>
    private const int NeverSleep = -1;

    private AppSettings appSettings = null!;

    /// <summary>AspectOthers until the screen is measured.</summary>
    private VornAppAspectRatio knownAspect = VornAppAspectRatio.AspectOthers;

    /// <summary>-1 until the screen is measured.</summary>
    private int knownAspectIndex = -1;
    private SceneObject? knownContainer;

    /// <summary>The main camera for which <see cref="knownContainer"/> was found.</summary>
    private Camera? containerCamera;
    private VornAppUIViewMode openViews;

    private bool HasBannerScene => appSettings.scene.bannerIndex >= 0;

    /// <summary>The gate that all grown-up actions pass.</summary>
    public IParentalGateService? parentalGateSvc { get; set; }

    /// <summary>The build index that <see cref="LoadScene(int)"/> was last asked for, also when the banner scene came first.</summary>
    public int loadingSceneIndex { get; set; } = -1;

    /// <summary>The next load goes to the banner scene.</summary>
    public bool forceLoadBanner;
    public bool forceCreateUIContainer = true;
    public Vector3 uiContainerLocalPos = new(0, 0, 10);

    /// <summary>Sprite buttons refuse touches.</summary>
    public bool lockWidgets;

    /// <summary>Strips of items stand still while this is on. The end of a view switches it off.</summary>
    public bool breakScroll;

    public VornAppPlatform platform => EnumExtensions.Platform;

    /// <summary>The open views; a change is told on the event bus.</summary>
    public VornAppUIViewMode uiViewMode
    {
        get => openViews;
        set
        {
            if (openViews == value) return;
            openViews = value;
            Messenger.Dispatch(AMEvents.uiViewMode, value);
        }
    }

    public VornAppUIViewMode UIViewMode { get => uiViewMode; set => uiViewMode = value; }

    /// <summary>True while any view other than a dummy is open.</summary>
    public bool isShowUIView => (openViews & ~VornAppUIViewMode.DummyView) != 0;
    public bool isShowParentalGate => openViews.HasFlag(VornAppUIViewMode.ParentalGateView);
    public bool isShowCrossPromotion => openViews.HasFlag(VornAppUIViewMode.CrossPromotionView);
    public bool isShowFadingView => openViews.HasFlag(VornAppUIViewMode.FadingView);
    public bool isShowDummyView => openViews.HasFlag(VornAppUIViewMode.DummyView);
    public bool IsShowUIView => isShowUIView;
    public bool IsShowParentalGate => isShowParentalGate;
    public bool IsShowCrossPromotion => isShowCrossPromotion;
    public bool IsShowFadingView => isShowFadingView;
    public bool IsShowDummyView => isShowDummyView;

    public VornAppAspectRatio aspect
    {
        get
        {
            if (knownAspect == VornAppAspectRatio.AspectOthers) knownAspect = VnCommonUtils.GetAspectRatio(null);
            return knownAspect;
        }
    }

    /// <summary>The index goes from 0 to 3.</summary>
    public int aspectIndex
    {
        get
        {
            if (knownAspectIndex < 0) knownAspectIndex = VnCommonUtils.GetAspectRatioToIndex(null);
            return knownAspectIndex;
        }
    }

    /// <summary>
    /// The child of the main camera that holds the views. With <see cref="forceCreateUIContainer"/>, a missing container is created.
    /// </summary>
    public SceneObject? uiContainer
    {
        get
        {
            // A game that is loaded over a map has a main camera of its own, and does not show the map's container.
            var camera = Camera.Main ?? containerCamera;
            if (knownContainer && camera == containerCamera) return knownContainer;
            if (!camera) return null;
            containerCamera = camera;
            knownContainer = camera.SceneObject.FindChild(AppConfig.UIContainerName);
            if (!knownContainer && forceCreateUIContainer) knownContainer = CreateContainer(camera.Transform);
            return knownContainer;
        }
    }

    public SceneObject? UIContainer => uiContainer;

    /// <summary>
    /// Notes that a graph shows a view of its own. Returns false if a view is open already. The event bus is not told, for old scenes.
    /// </summary>
    public bool ApplyStateMachineUIView()
    {
        if (isShowUIView) return false;
        openViews |= VornAppUIViewMode.StateMachineView;
        return true;
    }

    /// <summary>Notes that the graph's view is closed. The event bus is not told about this either.</summary>
    public void ResetStateMachineUIView() => openViews &= ~VornAppUIViewMode.StateMachineView;

    public void ResetAspect()
    {
        knownAspect = VornAppAspectRatio.AspectOthers;
        knownAspectIndex = -1;
        VnCommonUtils.ResetAspect();
    }

    /// <summary>
    /// Finds the scene by its build index. A negative index stands for 1 and not for the main scene of the settings, for old scenes.
    /// </summary>
    public void LoadScene(int index)
    {
        loadingSceneIndex = index < 0 ? 1 : index;
        var showsBanner = forceLoadBanner && HasBannerScene;
        forceLoadBanner = false;
        Scenes.Load(showsBanner ? appSettings.scene.bannerIndex : loadingSceneIndex);
    }

    /// <summary>Loads the banner scene or the main scene. A build without a banner scene always loads the main scene.</summary>
    public void LoadScene(bool banner)
    {
        if (!banner)
        {
            Scenes.Load(appSettings.scene.mainIndex);
            return;
        }

        // The banner that forceLoadBanner asks for is loaded now.
        forceLoadBanner = false;
        Scenes.Load(HasBannerScene ? appSettings.scene.bannerIndex : appSettings.scene.mainIndex);
    }

    protected override void DoAwake()
    {
        appSettings = AppSettings.instance;
        // Only one finger counts until InitInputMT has started the pointer layer.
        Input.MultiTouch = false;
        Screen.NeverSleeps = appSettings.ui.sleepTimeout == NeverSleep;
        loadingSceneIndex = appSettings.scene.mainIndex;
        Screen.Resized += ResetAspect;
    }

    protected override void DoDestroy()
    {
        Screen.Resized -= ResetAspect;
        LocalPrefs.Save();
    }

    private SceneObject CreateContainer(Transform camera)
    {
        var container = new SceneObject(AppConfig.UIContainerName);
        container.Transform.SetParent(camera);
        container.Transform.LocalPosition = uiContainerLocalPos;
        container.Transform.LocalScale = Vector3.One;
        container.AddComponent<AdaptUIContainer>();
        return container;
    }
}
