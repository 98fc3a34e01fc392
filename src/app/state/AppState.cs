using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.App;

/// <summary>What the whole app shares: open views, locks, the interface's container, screen class, languages and the parental gate.</summary>
public sealed partial class AppState : GlobalSingletonBehaviour<AppState>
{
    private AppSettings _appSettings = null!;
    private VornAppAspectRatio _aspect;
    private int _aspectIndex;
    private SceneObject? _uiContainer;
    private VornAppUIViewMode _uiViewMode;

    public AppState() => (_aspect, _aspectIndex, loadingSceneIndex) = (VornAppAspectRatio.AspectOthers, -1, -1);

    /// <summary>The gate that all grown-up actions pass.</summary>
    public IParentalGateService? parentalGateSvc { get; set; }

    /// <summary>The build index of the scene that was last asked for.</summary>
    public int loadingSceneIndex { get; set; }

    /// <summary>The next load goes to the banner scene.</summary>
    public bool forceLoadBanner;
    public bool forceCreateUIContainer = true;
    public Vector3 uiContainerLocalPos = new(0, 0, 10);

    /// <summary>Sprite buttons refuse touches.</summary>
    public bool lockWidgets;
    public bool breakScroll;

    public VornAppPlatform platform => EnumExtensions.Platform;

    /// <summary>The open views; a change is told on the event bus.</summary>
    public VornAppUIViewMode uiViewMode
    {
        get => _uiViewMode;
        set
        {
            if (_uiViewMode == value) return;
            _uiViewMode = value;
            Messenger.Dispatch(AMEvents.uiViewMode, value);
        }
    }

    public VornAppUIViewMode UIViewMode { get => uiViewMode; set => uiViewMode = value; }

    /// <summary>Any view but a dummy.</summary>
    public bool isShowUIView => (_uiViewMode & ~VornAppUIViewMode.DummyView) != 0;
    public bool isShowParentalGate => _uiViewMode.HasFlag(VornAppUIViewMode.ParentalGateView);
    public bool isShowCrossPromotion => _uiViewMode.HasFlag(VornAppUIViewMode.CrossPromotionView);
    public bool isShowFadingView => _uiViewMode.HasFlag(VornAppUIViewMode.FadingView);
    public bool isShowDummyView => _uiViewMode.HasFlag(VornAppUIViewMode.DummyView);
    public bool IsShowUIView => isShowUIView;
    public bool IsShowParentalGate => isShowParentalGate;
    public bool IsShowCrossPromotion => isShowCrossPromotion;
    public bool IsShowFadingView => isShowFadingView;
    public bool IsShowDummyView => isShowDummyView;

    public VornAppAspectRatio aspect =>
        _aspect == VornAppAspectRatio.AspectOthers ? _aspect = VnCommonUtils.GetAspectRatio(null) : _aspect;

    /// <summary>0 to 3.</summary>
    public int aspectIndex => _aspectIndex < 0 ? _aspectIndex = VnCommonUtils.GetAspectRatioToIndex(null) : _aspectIndex;

    /// <summary>Below the main camera; made when missing.</summary>
    public SceneObject? uiContainer
    {
        get
        {
            if (_uiContainer) return _uiContainer;
            if (!Camera.Main) return null;
            _uiContainer = Camera.Main.SceneObject.FindChild(AppConfig.UIContainerName);
            return _uiContainer || !forceCreateUIContainer ? _uiContainer : _uiContainer = CreateContainer(Camera.Main.Transform);
        }
    }

    public SceneObject? UIContainer => uiContainer;

    /// <summary>For a graph that opens a view of its own; false while another is open.</summary>
    public bool ApplyStateMachineUIView()
    {
        if (isShowUIView) return false;
        _uiViewMode |= VornAppUIViewMode.StateMachineView;
        return true;
    }

    public void ResetStateMachineUIView() => _uiViewMode &= ~VornAppUIViewMode.StateMachineView;

    public void ResetAspect()
    {
        (_aspect, _aspectIndex) = (VornAppAspectRatio.AspectOthers, -1);
        VnCommonUtils.ResetAspect();
    }

    /// <summary>By build index; a negative one means 1.</summary>
    public void LoadScene(int index)
    {
        loadingSceneIndex = index < 0 ? 1 : index;
        var banner = _appSettings.scene.bannerIndex;
        // A build without a banner scene goes where it was asked to.
        var toBanner = forceLoadBanner && banner >= 0;
        forceLoadBanner = false;
        Scenes.Load(toBanner ? banner : loadingSceneIndex);
    }

    public void LoadScene(bool banner)
    {
        if (banner) forceLoadBanner = false;
        var index = banner && _appSettings.scene.bannerIndex >= 0 ? _appSettings.scene.bannerIndex : _appSettings.scene.mainIndex;
        Scenes.Load(index);
    }

    protected override void DoAwake()
    {
        _appSettings = AppSettings.instance;
        Input.MultiTouch = false;
        Screen.NeverSleeps = _appSettings.ui.sleepTimeout == -1;
        loadingSceneIndex = _appSettings.scene.mainIndex;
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
        (container.Transform.LocalPosition, container.Transform.LocalScale) = (uiContainerLocalPos, Vector3.One);
        container.AddComponent<AdaptUIContainer>();
        return container;
    }
}
