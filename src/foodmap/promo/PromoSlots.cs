using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Its children are the map's promo slots.</summary>
public sealed class CrossPromoParentInitialize : Script
{
    protected override void OnWake()
    {
        if (!CrossPromotionService.IsOn)
            foreach (var slot in SceneObject.GetRootChild()) slot.SetActive(false);
        ApplicationManager.Instance?.crossPromotionService.ParentForCrossPromoIcons = SceneObject;
    }
}

/// <summary>Switches its slot off when the icon went missing while the app was away.</summary>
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

/// <summary>On a promo's button: a tap clears the navigation buttons away, and they come back when the promo's view closes.</summary>
public sealed class ReactionForClick : SwipeListener
{
    private bool onSwipe;

    protected override void SetSwiping(bool swiping) => onSwipe = swiping;

    /// <summary>Only a release on the icon opens the view, and only the view's end brings the buttons back.</summary>
    private void OnMouseUpAsButtonMT()
    {
        if (IsActiveAndEnabled && !onSwipe) NavigationButtonsManager.Instance?.HideAllNavigationButtons();
    }
}

public enum CrossLoadedState { Loaded = 0, NotLoaded = 1, Nothing = 2 }

/// <summary>Learns whether this visit of the map has promo icons.</summary>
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

/// <summary>Keeps the fader down until the slots are settled.</summary>
public sealed class CrossPromoActionBeforeSceneLoaded : PromoOutcome, IActionBeforeSceneLoaded
{
    public IEnumerator ActionBeforeSceneLoaded() => WaitLoadedOrNot();
}

/// <summary>Switches on the layout with or without promos, then tells that the map's layout is final.</summary>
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
