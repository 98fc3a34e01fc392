using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Loads the icons of other apps, and puts them into the slots of each map.</summary>
public sealed class CrossPromotionService : Script, IInitializeModule
{
    private const int MostPromos = 16;

    [NotCopied] public SceneObject? ParentForCrossPromoIcons;

    private ILanguage? language;

    static CrossPromotionService() => Statics.OnReset(() => CrossPromoIconNoLoaded = null);

    public static event Action? CrossPromoIconNoLoaded;

    public static CrossManager? CrossManager => CrossPromoHelper.Manager;

    public static bool IsOn => ApplicationData.CrossPromoEnable;
    public static int CountIconsForCurrentLanguage => CrossPromoHelper.Count;

    [NotCopied] public bool Initialized { get; private set; }
    [NotCopied] public bool IconArePlaced { get; private set; }

    public void Construct(ILanguage appLanguage) => language = appLanguage;

    public void Initialize()
    {
        SceneObject.SetActive(true);
        if (language != null) CrossManager?.SetNumberOfPromosForLanguage(language.Current, MostPromos);
        CrossManager?.LoadPromoForCurrentLanguage();
        Initialized = true;
    }

    public void CreateCrossPromoIcon(SceneObject[] slots)
    {
        IconArePlaced = true;
        LogicCrossPromotionIconPlacement.SetLogicAndCreateIcons(slots, CountIconsForCurrentLanguage);
    }

    public void SetIconsToPlace(SceneObject parent)
    {
        ParentForCrossPromoIcons = parent;
        IconArePlaced = false;
        // A slot that the scene has switched off is never used. The other slots are off until they get an icon.
        var offered = Array.FindAll(parent.GetRootChild(), slot => slot.ActiveSelf);
        foreach (var slot in offered) slot.SetActive(false);
        if (IsOn && offered.Length > 0 && CountIconsForCurrentLanguage > 0) CreateCrossPromoIcon(offered);
        else CrossPromoIconNoLoaded.Raise();
    }
}

public static class LogicCrossPromotionIconPlacement
{
    public const string PlaceName = "IconPlace";
    private const float InFront = -20;

    static LogicCrossPromotionIconPlacement() => Statics.OnReset(() => IconsArePlaced = null);

    public static event Action? IconsArePlaced;

    /// <summary>
    /// Puts the first icon into the first slot, the second icon into the second slot, and so on. A slot without an icon stays off.
    /// </summary>
    public static void SetLogicAndCreateIcons(SceneObject[] slots, int count)
    {
        for (var i = 0; i < Math.Min(count, slots.Length); i++)
        {
            var hasIcon = CreateIcon(slots[i], i);
            slots[i].SetActive(hasIcon);
        }
        IconsArePlaced.Raise();
    }

    private static bool CreateIcon(SceneObject slot, int index)
    {
        if (slot.FindChildByName(PlaceName) is not { } place) return false;
        if (CrossPromotionService.CrossManager?.GetIconCopyByIndex(index) is not { } copy) return false;
        copy.PositionForAnalytics = index + 1;
        copy.SetParent(place.Transform, resetToParent: true);
        copy.SetPosition(new(0, 0, InFront), positionIsLocal: true);
        var button = copy.SceneObject.FindChildByName("TOUCH_CTRL");
        button?.AddComponent<ReactionForSwipe>();
        button?.AddComponent<ReactionForClick>();
        return true;
    }
}
