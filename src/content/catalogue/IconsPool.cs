using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Sits on an icon's picture and cuts it to the icon's frame.</summary>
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
        PoolSceneObject = null;
        order = null;
        CurrentCategory = "";
        CurrentGame = "";
        FreeGamesOrder = "";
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

    public static SceneObject? LoadTemplateWithCache(string path)
    {
        if (!templatesCache.TryGetValue(path, out var template))
        {
            template = Assets.Load<SceneObject>(path);
            templatesCache.Add(path, template);
        }
        return template;
    }

    public static Shader? LoadShaderWithCache(string name)
    {
        if (!shadersCache.TryGetValue(name, out var shader))
        {
            shader = Shader.Find(name);
            shadersCache.Add(name, shader);
        }
        return shader;
    }

    public static void ClearCache()
    {
        templatesCache.Clear();
        shadersCache.Clear();
    }

    /// <summary>A new, inactive place in the pool. The result is null for a bad name or when its frame or picture does not exist.</summary>
    public static SceneObject? CreateAdditionalIco(string icoString)
    {
        var place = CreatePlace(icoString, PoolSceneObject, IconsContainerPath, PlacesContainerPath);
        if (place) IconsList.Add(place);
        return place;
    }

    /// <summary>A new, inactive place with picture and frame from any folders. The pool does not list it.</summary>
    public static SceneObject? CreatePlace(string name, Transform? parent, string pictures, string frames)
    {
        if (!IconNames.IsValid(name) || LoadTemplateWithCache(frames + name[^1]) is not { } frame) return null;
        var folder = $"{pictures}{name[^1]}/";
        var game = IconNames.Number(name[..^1]);
        if (PictureTemplate(folder, game) == null) return null;
        var place = SceneObject.Clone(frame, parent);
        place.SetActive(false);
        place.Name = name;
        CreatePicture(folder, game, place.Transform.GetChild(0));
        return place;
    }

    /// <summary>A game's picture, named by its index: from the folder's template of that name, else from the one for any game.</summary>
    public static SceneObject? CreatePicture(string folder, int game, Transform parent)
    {
        if (PictureTemplate(folder, game) is not { } template) return null;
        var picture = SceneObject.Clone(template, parent);
        picture.Name = FormattableString.Invariant($"{game}");
        picture.Transform.LocalPosition = new(0, 0, -1);
        picture.GetComponent<GamePicture>()?.Show(Order.vs[game]);
        picture.GetComponentInChildren<IIconMask>(includeInactive: true)?.ApplyMask();
        return picture;
    }

    private static SceneObject? PictureTemplate(string folder, int game)
    {
        if (LoadTemplateWithCache(FormattableString.Invariant($"{folder}{game}")) is { } own) return own;
        return game >= 0 && game < Order.vs.Count ? LoadTemplateWithCache(folder + "Game") : null;
    }
}

/// <summary>Sits on the icon template that serves any game.</summary>
public sealed class GamePicture : Script
{
    public Picture picture = null!;
    public LocalizedText label = null!;

    public void Show(string scene)
    {
        picture.Show(GamesOrder.IconOf(scene));
        label.Term = "Texts/" + scene;
    }
}
