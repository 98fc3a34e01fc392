using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>One page's share of the promo icons.</summary>
public sealed record ZX_CrossPromoData(string Category, int CrossPromoIconsCount, int CrossPromoStartIndex);

/// <summary>Deals the promo icons out to the pages in turn, beginning with the current page.</summary>
[AlsoNamed("PromoIconDealer")]
public sealed class ZX_CrossPromoHelper : Script
{
    [NotCopied] public OrderedDictionary<string, ZX_CrossPromoData> crossPromoDataDictionary { get; } = [];
    [NotCopied] public bool initCompleted { get; private set; }

    private static int Available => CrossPromoHelper.Manager?.CountIconsForCurrentLanguage() ?? 0;

    /// <summary>Only old code calls this.</summary>
    public static string? FirstLetterToUpper(string? text) => NewIconController1.FirstLetterToUpper(text);

    public void Init()
    {
        crossPromoDataDictionary.Clear();
        var order = CategoryOrder.All();
        var start = 0;
        var current = Math.Max(0, order.IndexOf(CategoryOrder.Current));
        var fromCurrent = order.Skip(current).Concat(order.Take(current));
        foreach (var category in fromCurrent)
        {
            var count = Math.Min(SlotsOf(category), Available);
            crossPromoDataDictionary[category] = new(category, count, start);
            start += count;
        }
        initCompleted = true;
    }

    /// <summary>The indexes of the icons for a page's slots.</summary>
    public List<int> GetCategoryIcons(string category)
    {
        var available = Available;
        if (available <= 0 || !crossPromoDataDictionary.TryGetValue(category, out var share)) return [];
        return [.. Enumerable.Range(share.CrossPromoStartIndex, share.CrossPromoIconsCount).Select(index => index % available)];
    }

    protected override void OnEnable()
    {
        // The first page that needs promo icons calls Init. On each return to the map, the icons are dealt out again here.
        if (initCompleted) Init();
        CrossManager.BannerOpened += HoldScrolling;
    }

    protected override void OnDisable() => CrossManager.BannerOpened -= HoldScrolling;

    private static void HoldScrolling(object sender, PromoItemEventArgs banner) => banner.SceneObject?.AddComponent<ScrollEnableControl>();

    private static int SlotsOf(string category)
    {
        if (category == IconNames.Favourites) return SlotsOfFavourites();
        var key = category == "VIDEOS" ? PageLayouts.VideosKey : IconNames.LayoutKey + IconNames.Recase(category);
        // A stored layout names its games like "12H" and "3S", and its promo slots like "1C".
        return PlayerPrefs.GetString(key).Count('C');
    }

    private static int SlotsOfFavourites()
    {
        var favourites = IconNames.GamesOf(IconNames.Favourites).Length;
        // An entry is the position of a promo slot, such as "3", or a position with a value, such as "3=1".
        var slots = IconNames.Split(PlayerPrefs.GetString(PageLayouts.FavouriteSlotsKey))
            .Select(entry => IconNames.Number(entry.Split('=')[0]));
        // Position 0 is before the first favourite, and the last possible position is after the last favourite.
        return slots.Count(position => position >= 0 && position <= favourites);
    }
}
