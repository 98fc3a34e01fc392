using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.Shell;

/// <summary>A place for one icon.</summary>
public sealed class CrossPromoPlaceholder
{
    public Transform IconParent = null!;
    public Vector3 IconLocalPosition;
    public float IconSize = 210;

    public void SetActive(bool active) => IconParent.SceneObject.SetActive(active);
}

/// <summary>Puts one promo icon into each place of the start screen. Places without an icon are hidden.</summary>
public sealed class StartScreenCrossPromoController : Script
{
    public List<CrossPromoPlaceholder> CrossPromoPlace = [];

    [Inject] private IViewState? views;

    /// <summary>Whether there are icons to show, or a network that may bring some.</summary>
    public bool IsCrossPromoEnabled => Network.Reach != Reach.None || LoadedIconsCount > 0;
    public int LoadedIconsCount => CrossPromoHelper.Count;

    public void InstantiateCrossPromo()
    {
        for (var i = 0; i < CrossPromoPlace.Count; i++)
        {
            var place = CrossPromoPlace[i];
            var isFilled = i < LoadedIconsCount && SetIconCopyToCrossPromoPlace(place, i);
            if (!isFilled) place.SetActive(false);
        }
    }

    public void DisableCrossPromoPlaceholders()
    {
        foreach (var place in CrossPromoPlace) place.SetActive(false);
    }

    /// <summary>Returns false when there is no icon with this index.</summary>
    public bool SetIconCopyToCrossPromoPlace(CrossPromoPlaceholder place, int index)
    {
        if (CrossManager.instance.GetIconCopyByIndex(index) is not { } copy) return false;
        copy.PositionForAnalytics = index + 1;
        copy.SetParent(place.IconParent, resetToParent: false);
        copy.SetPosition(place.IconLocalPosition, positionIsLocal: true);
        copy.SetSize(Vector3.One * place.IconSize);
        return true;
    }

    /// <summary>An icon must not open its banner above a view that has just opened, or while the game is loading.</summary>
    protected override void OnUpdate()
    {
        var isFree = views?.CurrentView == null && !StartScreenLoader.SceneLoading;
        foreach (var place in CrossPromoPlace)
            if (place.IconParent.GetComponentInChildren<OpenUIViewPromo>() is { } icon)
                icon.widgetSettings.canExecute = isFree;
    }

    protected override void OnWake()
    {
        if (IsCrossPromoEnabled) InstantiateCrossPromo();
        else DisableCrossPromoPlaceholders();
    }
}
