using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// The parent of the map's promo slots. It asks for their icons itself, because it may appear later than the rest of the map.
/// </summary>
public sealed class CrossPromoParentInitialize : Script
{
    private static CrossPromotionService? Service => ApplicationManager.Instance?.crossPromotionService;

    protected override void OnWake()
    {
        if (!CrossPromotionService.IsOn)
        {
            foreach (var slot in SceneObject.GetRootChild()) slot.SetActive(false);
            return;
        }
        // The app starts without this service while promos are switched off. They may have been switched on since then.
        if (Service is { Initialized: false } service) service.Initialize();
    }

    protected override void OnStart() => Service?.SetIconsToPlace(SceneObject);
}

/// <summary>
/// Belongs to a promo slot. The icon in the slot may be removed while the app is paused, so an empty slot is switched off after a pause.
/// </summary>
public sealed class CrossPromoIconContainer : Script
{
    private const int FramesAfterResume = 5;

    protected override void OnPause(bool paused)
    {
        if (!paused && SceneObject.ActiveInHierarchy) StartRoutine(CheckIcon());
    }

    private IEnumerator CheckIcon()
    {
        yield return new WaitFrames(FramesAfterResume);
        if (SceneObject.FindChildByName(LogicCrossPromotionIconPlacement.PlaceName) is not { Transform.ChildCount: > 0 })
            SceneObject.SetActive(false);
    }
}

/// <summary>
/// Belongs to the button of a promo. Hides the navigation buttons when the promo's banner or the store opens. They come back when the
/// banner closes or the user returns from the store.
/// </summary>
[Needs(typeof(OpenUIViewPromo))]
public sealed class ReactionForClick : SwipeListener
{
    private bool onSwipe;

    // A press that opens nothing must leave the navigation buttons alone, because nothing would bring them back.
    protected override void OnWake() => GetComponent<OpenUIViewPromo>()!.BannerOpened += (_, _) => HideNavigationButtons();

    protected override void SetSwiping(bool swiping) => onSwipe = swiping;

    private void HideNavigationButtons()
    {
        if (!onSwipe) NavigationButtonsManager.Instance?.HideAllNavigationButtons();
    }
}

/// <summary>Whether there are promo icons. Nothing means that this is not known yet.</summary>
public enum CrossLoadedState { Loaded = 0, NotLoaded = 1, Nothing = 2 }

/// <summary>Knows whether promo icons were placed on the map since the map was opened.</summary>
public abstract class PromoOutcome : Script
{
    protected CrossLoadedState crossPromoState = CrossLoadedState.Nothing;

    protected IEnumerator WaitLoadedOrNot()
    {
        while (crossPromoState == CrossLoadedState.Nothing && CrossPromotionService.IsOn) yield return null;
    }

    protected override void OnEnable()
    {
        LogicCrossPromotionIconPlacement.IconsArePlaced += Placed;
        CrossPromotionService.CrossPromoIconNoLoaded += NotPlaced;
    }

    protected override void OnDisable()
    {
        LogicCrossPromotionIconPlacement.IconsArePlaced -= Placed;
        CrossPromotionService.CrossPromoIconNoLoaded -= NotPlaced;
    }

    private void Placed() => crossPromoState = CrossLoadedState.Loaded;
    private void NotPlaced() => crossPromoState = CrossLoadedState.NotLoaded;
}

/// <summary>Keeps the screen covered until the promo icons are placed, or until it is known that there are none.</summary>
public sealed class CrossPromoActionBeforeSceneLoaded : PromoOutcome, IActionBeforeSceneLoaded
{
    public IEnumerator ActionBeforeSceneLoaded() => WaitLoadedOrNot();
}

/// <summary>
/// Switches on the map's layout with promos or the layout without promos, and then announces that the layout is complete. When promos are
/// switched off, the map keeps the layout of the scene.
/// </summary>
public sealed class DefaultMapAdaptateCrossPromo : PromoOutcome, IActionBeforeSceneLoaded
{
    private const int FramesToSettle = 5;

    public AspectAdaptation? loaded, notLoaded;

    static DefaultMapAdaptateCrossPromo() => Statics.OnReset(() => Adaptated = null);

    public static event Action? Adaptated;

    [NotCopied] public bool Initalized { get; private set; }

    public IEnumerator ActionBeforeSceneLoaded()
    {
        while (!Initalized) yield return null;
    }

    protected override void OnWake() => StartRoutine(ChooseLayout());

    private IEnumerator ChooseLayout()
    {
        yield return WaitLoadedOrNot();
        if (crossPromoState == CrossLoadedState.Loaded) loaded?.Enabled = true;
        if (crossPromoState == CrossLoadedState.NotLoaded) notLoaded?.Enabled = true;
        yield return new WaitFrames(FramesToSettle);
        Adaptated.Raise();
        Initalized = true;
    }
}
