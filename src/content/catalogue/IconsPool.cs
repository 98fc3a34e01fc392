using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>Sits on an icon's picture and cuts it to the icon's frame.</summary>
public interface IIconMask
{
    void ApplyMask();
}

/// <summary>
/// The icons of the category map, and the game that is being played. Both stay when the scene changes. A place is a frame together with
/// the icon in it.
/// </summary>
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

    /// <summary>The parent of the places that are not in use.</summary>
    public static Transform? PoolSceneObject { get; set; }

    /// <summary>The shared list of games, unless a map has set a list of its own.</summary>
    public static GamesOrder Order { get => order ?? GamesOrder.Instance; set => order = value; }

    /// <summary>The category number as text.</summary>
    public static string CurrentCategory { get; set; } = "";

    /// <summary>The category number and the game index, as <see cref="GameIndexData"/> writes them.</summary>
    public static string CurrentGame { get; set; } = "";

    /// <summary>The games open to the child, each written like <see cref="CurrentGame"/>, joined by "_".</summary>
    public static string FreeGamesOrder { get; set; } = "";

    /// <summary>Notes the game whose scene has loaded, and its category. A scene that is no game changes nothing.</summary>
    public static void NoteGame(GamesOrder games, string scene)
    {
        var index = games.vs.IndexOf(scene);
        if (index < 0) return;
        var category = games.CategoryNumber(PlayerPrefs.GetString("Omnix/curCategory"));
        CurrentCategory = StringUtils.PrintInt(category);
        CurrentGame = new GameIndexData(category, index).ToString();
    }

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

    /// <summary>Makes an inactive place in the pool. Returns null for a bad name or when the frame or the picture does not exist.</summary>
    public static SceneObject? CreateAdditionalIco(string icoString)
    {
        var place = CreatePlace(icoString, PoolSceneObject, IconsContainerPath, PlacesContainerPath);
        if (place) IconsList.Add(place);
        return place;
    }

    /// <summary>Makes an inactive place with a picture and a frame from the given folders, and does not add it to the pool.</summary>
    public static SceneObject? CreatePlace(string name, Transform? parent, string pictures, string frames)
    {
        if (!IconNames.IsValid(name)) return null;
        var sizeLetter = name[^1];
        var game = IconNames.Number(name[..^1]);
        if (LoadTemplateWithCache(frames + sizeLetter) is not { } frame) return null;
        var folder = $"{pictures}{sizeLetter}/";
        if (PictureTemplate(folder, game) is not { } picture) return null;
        var place = SceneObject.Clone(frame, parent);
        place.SetActive(false);
        place.Name = name;
        // The frame's first child holds the picture.
        var holder = place.Transform.GetChild(0);
        CopyPicture(picture, game, holder);
        return place;
    }

    /// <summary>
    /// Makes the picture of a game from the game's own template in the folder. If there is none, the folder's template "Game" is used,
    /// which serves any game. The name of the picture is the game index.
    /// </summary>
    public static SceneObject? CreatePicture(string folder, int game, Transform parent) =>
        PictureTemplate(folder, game) is { } template ? CopyPicture(template, game, parent) : null;

    private static SceneObject CopyPicture(SceneObject template, int game, Transform parent)
    {
        var picture = SceneObject.Clone(template, parent);
        picture.Name = FormattableString.Invariant($"{game}");
        // The picture stands before its frame.
        picture.Transform.LocalPosition = new(0, 0, -1);
        // Only the template "Game" has a GamePicture. PictureTemplate uses this template only for a game that Order.vs has.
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
