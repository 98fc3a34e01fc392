using JollyDishes;
using JollyDishes.Remote;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// The page of a category. It takes its icons from the pool and sets them in two rows. The page is named like the category.
/// </summary>
[Needs(typeof(Rectangle))]
public sealed class SetIconsPositions : Script
{
    private const float WideAspect = 2;

    /// <summary>On screens that are wider than <see cref="WideAspect"/>, the margin is this many times as wide.</summary>
    private const float WideMarginFactor = 2.75f;

    public AdsHelper.GameCategory category;
    public string placesContainerPath = IconsPool.PlacesContainerPath;
    /// <summary>The content of the scroll view that shows the page.</summary>
    public SceneObject? Content;
    /// <summary>The distance between two columns, the distance between the two rows, and the room after the last column.</summary>
    public float Xdeley = 450, Ydeley = 450, additiveEndSpace = 350;
    /// <summary>The margin in columns.</summary>
    public float multStartSize;
    /// <summary>The share of its slot that a promo icon fills.</summary>
    public float multSizeCP = 0.9f;
    /// <summary>The icons of a page that is narrower than the view stand in its middle.</summary>
    public bool centred;
    [NotCopied] public string remoteOrder = "";

    private readonly List<(SceneObject place, int cell)> grid = [];
    private List<string> names = [];
    private int columns, promosGiven;

    public float IconsWidth => columns * Xdeley;

    /// <summary>Half the width of a small icon's frame.</summary>
    private float HalfIconSize => IconsPool.LoadTemplateWithCache(placesContainerPath + 'S')?.GetComponent<BoxCollider>()?.Size.x / 2 ?? 0;

    public void InitMapIconsPositions()
    {
        ReturnPlaces();
        if (category == AdsHelper.GameCategory.Favourites) remoteOrder = PageLayouts.OfFavourites();
        else if (category == AdsHelper.GameCategory.Videos) remoteOrder = VideosOrder();
        else GetOtherRemoteOrder();
        SetCrossPromoOrder();
        List<SceneObject> places = [];
        List<string> createdNames = [];
        foreach (var name in names)
        {
            if (CreateIco(name) is not { } place) continue;
            places.Add(place);
            createdNames.Add(name);
        }
        names = createdNames;
        var cells = PageLayouts.Cells(names, out columns);
        grid.AddRange(places.Zip(cells));
        Spread();
        SetCrossPromoIcon(names, 0, setAllIcons: true);
    }

    public void GetOtherRemoteOrder() => remoteOrder = PlayerPrefs.GetString(IconNames.LayoutKey + IconNames.Recase(Name));

    public void SetCrossPromoOrder() => names = PageLayouts.Fit(remoteOrder, CrossPromoHelper.Count);

    public void SetCrossPromoIcon(List<string> list, int position, bool setAllIcons)
    {
        for (var i = 0; i < Math.Min(list.Count, grid.Count); i++)
        {
            var isWanted = setAllIcons || i == position;
            if (!isWanted || !PageLayouts.IsSlot(list[i])) continue;
            var slot = grid[i].place;
            var isFilled = Fill(slot, i);
            slot.SetActive(isFilled);
        }
    }

    public void OnSceneLoaded(Scene? previous, Scene next)
    {
        if (next.Name != QJ_SceneLoader.MapSceneName) ReturnPlaces();
        else if (grid.Count == 0) InitMapIconsPositions();
    }

    protected override void OnWake()
    {
        Scenes.ActiveChanged += OnSceneLoaded;
        Screen.Refitted += Spread;
        InitMapIconsPositions();
    }

    protected override void OnDestroy()
    {
        Scenes.ActiveChanged -= OnSceneLoaded;
        Screen.Refitted -= Spread;
    }

    /// <summary>The page of videos stays empty unless a stored setting switches it on.</summary>
    private string VideosOrder() =>
        PlayerPrefs.HasKey(PageLayouts.VideosKey) ? AdsHelper.GetGamesCategoryForCountryType(category) : "";

    private SceneObject? CreateIco(string name)
    {
        if (PageLayouts.IsSlot(name))
        {
            if (IconsPool.LoadTemplateWithCache(placesContainerPath + 'C') is not { } frame) return null;
            var slot = Clone(frame, Transform);
            // A clone's own name would not end in 'C', and IsSlot would not recognise the slot.
            slot.Name = frame.Name;
            return slot;
        }
        var place = IconsPool.IconsList.FindLast(free => free && free.Name == name && free.Transform.Parent == IconsPool.PoolSceneObject);
        if (!place) EngineConsole.Log($"<color=red>Dont have need icon</color> {name} try create");
        place ??= IconsPool.CreateAdditionalIco(name);
        if (!place) EngineConsole.Log($"<color=red>Dont loaded need icon</color> {name}");
        place?.Transform.SetParent(Transform, keepWorld: false);
        place?.SetActive(true);
        // Favourites have all been opened before, so no favourite is marked as new.
        if (category == AdsHelper.GameCategory.Favourites) Destroy(place?.GetChildByName("NEW"));
        return place;
    }

    private void Spread()
    {
        var scrollView = Content?.Transform.Parent;
        // The parent of the scroll view is as wide as the screen.
        var screenWidth = (scrollView?.Parent as Rectangle)?.Size.x ?? 0;
        var margin = multStartSize * Xdeley;
        if (Camera.Main?.Aspect > WideAspect) margin *= WideMarginFactor;
        var width = Math.Max(screenWidth, IconsWidth + 2 * margin);
        var start = new Vector3(margin + HalfIconSize, 0, 0);
        var fitsIntoView = width == screenWidth;
        // The first icon stands in the middle of its column, half a column to the right of the column's left edge.
        if (centred && fitsIntoView) start.x = (width - IconsWidth + Xdeley) / 2;
        if (centred && grid is [(var only, _)])
        {
            // A high icon fills both rows. Any other single icon stands between the rows.
            var isHigh = only.Name.EndsWith('H');
            if (!isHigh) start.y = -Ydeley / 2;
        }
        foreach (var (place, cell) in grid)
        {
            var column = cell / 2;
            var row = cell % 2;
            place.Transform.LocalPosition = start + new Vector3(column * Xdeley, -row * Ydeley, 0);
        }
        // With some room at its end, even a short page can be scrolled.
        ((Rectangle)Transform).SetSize(axis: 0, width + additiveEndSpace);
    }

    /// <summary>Puts a promo icon into a slot. Returns false if there is none for the slot.</summary>
    private bool Fill(SceneObject slot, int position)
    {
        if (Search.First<ZX_CrossPromoHelper>() is not { } dealer) return false;
        if (!dealer.initCompleted) dealer.Init();
        var reserved = dealer.GetCategoryIcons(Name);
        if (reserved.Count == 0) return false;
        var promo = reserved[promosGiven % reserved.Count];
        promosGiven++;
        if (CrossPromoHelper.Manager?.GetIconCopyByIndex(promo) is not { } copy) return false;
        // Reports contain the index of the slot. An icon refuses the position 0, so the index 0 is reported as 1.
        copy.PositionForAnalytics = Math.Max(position, 1);
        copy.CategoryForAnalytics = category.ToString();
        var holder = slot.Transform.GetChild(0);
        copy.SetParent(holder, resetToParent: true);
        // The promo icon lies in front of the slot's frame, and a little above the middle.
        copy.SetPosition(new(0, 0.06f, -1), positionIsLocal: true);
        copy.SceneObject.GetChildByName("TOUCH_CTRL")?.AddComponent<Map_CrossScrollConnection>();
        // The frame is flat, but the promo icon needs some depth, or touches would not hit its collider.
        if (holder.GetComponent<Renderer>() is { } frame) copy.SetSize((frame.Bounds.Size * multSizeCP) with { z = 1 });
        return true;
    }

    /// <summary>
    /// Gives the games' icons back to the pool and destroys the promo slots. A destroyed slot exists until the frame ends, so it is taken
    /// off the page too.
    /// </summary>
    private void ReturnPlaces()
    {
        foreach (var (place, _) in grid.Where(entry => entry.place))
        {
            place.SetActive(false);
            place.Transform.SetParent(IconsPool.PoolSceneObject, keepWorld: false);
            if (PageLayouts.IsSlot(place.Name)) Destroy(place);
        }
        grid.Clear();
        promosGiven = 0;
    }
}
