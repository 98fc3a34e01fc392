using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>On an icon's picture: cuts it to the icon's frame.</summary>
public interface IIconMask
{
    void ApplyMask();
}

/// <summary>The category map's icons and the game that is being played; both outlive scenes.</summary>
public static class IconsPool
{
    public const string IconsContainerPath = "Prefabs/MAP/ICONS_CONTAINER/", PlacesContainerPath = "Prefabs/MAP/PLACES_CONTAINER/";

    private static readonly Dictionary<string, SceneObject?> templatesCache = [];
    private static readonly Dictionary<string, Shader?> shadersCache = [];
    private static GamesOrder? order;

    static IconsPool() => Statics.OnReset(() =>
    {
        ClearCache();
        IconsList.Clear();
        (PoolSceneObject, order) = (null, null);
        CurrentCategory = CurrentGame = FreeGamesOrder = "";
    });

    public static List<SceneObject> IconsList { get; } = [];

    /// <summary>Unused places wait below this, inactive.</summary>
    public static Transform? PoolSceneObject { get; set; }

    /// <summary>The shared list of games until a map sets another.</summary>
    public static GamesOrder Order { get => order ?? GamesOrder.Instance; set => order = value; }

    /// <summary>The category number as text.</summary>
    public static string CurrentCategory { get; set; } = "";

    /// <summary>See <see cref="GameIndexData"/>.</summary>
    public static string CurrentGame { get; set; } = "";

    /// <summary>The games open to the child, each written like <see cref="CurrentGame"/>, joined by "_".</summary>
    public static string FreeGamesOrder { get; set; } = "";

    public static SceneObject? LoadTemplateWithCache(string path) =>
        templatesCache.TryGetValue(path, out var known) ? known : templatesCache[path] = Assets.Load<SceneObject>(path);

    public static Shader? LoadShaderWithCache(string name) =>
        shadersCache.TryGetValue(name, out var known) ? known : shadersCache[name] = Shader.Find(name);

    public static void ClearCache()
    {
        templatesCache.Clear();
        shadersCache.Clear();
    }

    /// <summary>A new, inactive place in the pool. Null for a bad name or when its frame or picture does not exist.</summary>
    public static SceneObject? CreateAdditionalIco(string icoString)
    {
        if (!IconNames.IsValid(icoString)) return null;
        var size = icoString[^1];
        if (LoadTemplateWithCache($"{IconsContainerPath}{size}/{IconNames.GamePart(icoString)}") is not { } pictureTemplate) return null;
        if (LoadTemplateWithCache(PlacesContainerPath + size) is not { } frameTemplate) return null;

        var place = SceneObject.Clone(frameTemplate, PoolSceneObject);
        place.SetActive(false);
        place.Name = icoString;
        var picture = SceneObject.Clone(pictureTemplate, place.Transform.GetChild(0));
        picture.Name = pictureTemplate.Name;
        picture.Transform.LocalPosition = new(0, 0, -1);
        IconsList.Add(place);
        picture.GetComponentInChildren<IIconMask>(includeInactive: true)?.ApplyMask();
        return place;
    }
}
