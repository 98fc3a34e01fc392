using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>One line of the list of games.</summary>
public sealed class GameEntry
{
    public string Scene = "";
    public string Category = "";

    /// <summary>The name of the game's tune. Empty for a game that plays its music itself.</summary>
    public string Music = "";

    /// <summary>
    /// The file in the sound folder "_GAMES" that says the game's name. Empty for a game that uses the file from
    /// <see cref="GamesOrder.UsualVoiceOf"/>.
    /// </summary>
    public string Voice = "";

    public AudioClip? LoadMusic() => Music.Length == 0 ? null : Assets.Load<AudioClip>("Sounds/Music/" + Music);
}

/// <summary>The games of the collection and their categories. Maps, scene types and music all follow this one list.</summary>
public sealed class GamesOrder : DataAsset, IStoreHooks
{
    private const string Path = "GamesOrder";

    /// <summary>The games in the order of the food map. Loading drops the games whose scene does not exist.</summary>
    public List<GameEntry> games = [];

    /// <summary>
    /// The scene for each game index. Loading appends only those scenes of <see cref="games"/> that are missing here, so earlier indices
    /// stay as they are.
    /// </summary>
    public List<string> vs = [];

    /// <summary>Each game's music, at the game's index.</summary>
    public List<AudioClip?> audioClips = [];
    public AudioClip? menu;

    /// <summary>Upper-case names; a category's number is its position plus 1.</summary>
    public List<string> category = [];

    /// <summary>The categories in the order in which the menu shows them.</summary>
    public List<string> categoryMenu = [];

    // Each of these lists has one entry for each category, in the order of the list "category".
    public List<Color> categoryColor = [];

    /// <summary>The hue and the brightness of the category's picture.</summary>
    public List<Vector2> colorsInHSV = [];

    /// <summary>The place of the category's large picture beside the title.</summary>
    public List<Vector2> iconPos = [];

    public static GamesOrder Instance => LoadOrNew<GamesOrder>(Path);

    /// <summary>Returns the path of a game's icon. Games without an icon of their own get the default icon.</summary>
    public static string IconOf(string scene) => OwnIconOf(scene) ?? "Pictures/Icons/DEFAULT";

    internal static string? OwnIconOf(string scene) =>
        new[] { $"Games/{scene}/ICON", "Pictures/Icons/" + scene }.FirstOrDefault(path => Assets.Load<PictureFile>(path));

    /// <summary>The file in the sound folder "_GAMES" that says a game's name.</summary>
    public static string SpokenNameOf(string scene)
    {
        var voice = Instance.games.Find(game => game.Scene == scene)?.Voice;
        return string.IsNullOrEmpty(voice) ? UsualVoiceOf(scene) : voice;
    }

    /// <summary>
    /// The name of the sound file, unless the list of games names another. Do not change these names, because the analytics reports contain
    /// them too.
    /// </summary>
    public static string UsualVoiceOf(string scene) => scene switch
    {
        "COUNT_TO_5" => "COUNTING",
        "AMBAR_LEVELS_SC" => "HIDE_AND_SEEK",
        "PICCA" or "PICCA_LEVELS" => "ANGLES_PARTS_AND_WHOLES",
        "FORMS_COLORS" => "SHAPES_COLORS",
        "PICKUPS" => "SORTING_1",
        "CREATION" => "CREATIVE",
        "HELICOPTERS" => "SIZES_2",
        _ => scene,
    };

    /// <summary>Gives the category's colour, or white when it has none.</summary>
    public Color ColorOf(string name)
    {
        var place = category.IndexOf(name);
        return place >= 0 && place < categoryColor.Count ? categoryColor[place] : Color.White;
    }

    /// <summary>Gives the game's category, or null for a scene that is no game.</summary>
    public string? CategoryOf(string scene) => games.Find(game => game.Scene == scene)?.Category;

    /// <summary>Counts from 1, and gives 0 for a name that is no category.</summary>
    public int CategoryNumber(string? name) => category.IndexOf(name ?? "") + 1;

    public void Add(GameEntry game)
    {
        games.Add(game);
        Index(game);
    }

    public void BeforeStoring() { }

    public void AfterLoading()
    {
        games.RemoveAll(game => !Scenes.Exists(game.Scene));
        games.ForEach(Index);
    }

    private void Index(GameEntry game)
    {
        if (vs.Contains(game.Scene)) return;
        vs.Add(game.Scene);
        audioClips.Add(game.LoadMusic());
    }
}
