using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

public enum MapType { DefaultMap = 0, LettersMap = 1, DigitMap = 2 }

public interface IMiniGame
{
    string Name { get; }
}

public sealed record MiniGameInfoDefaultMap(string Name) : IMiniGame;

/// <summary>
/// Knows the order of the games on a map of its own. If the app's template has a script with this interface, the script is asked for the
/// next game first, and the usual order is used only if the script returns null.
/// </summary>
public interface IGameRoute
{
    /// <summary>Returns the next game, or null if the player did not come from this script's map.</summary>
    string? ChooseNext();
}

/// <summary>For each game, the game that follows it.</summary>
public sealed class GameRangeCollections : KeptInstance<GameRangeCollections>
{
    public Dictionary<MapType, Dictionary<string, IMiniGame>> RangesCollection { get; } = [];

    /// <summary>Stores which game follows each game. The first game follows the last one. Only the first call has an effect.</summary>
    public void FillOnce(IReadOnlyList<string> games)
    {
        if (RangesCollection.Count > 0) return;
        Dictionary<string, IMiniGame> range = [];
        for (var i = 0; i < games.Count; i++) range[games[i]] = new MiniGameInfoDefaultMap(games[(i + 1) % games.Count]);
        RangesCollection[MapType.DefaultMap] = range;
    }

    /// <summary>Returns the game that follows, or null if the scene is not a game on the map.</summary>
    public string? NextAfter(string game) => RangesCollection.GetValueOrDefault(MapType.DefaultMap)?.GetValueOrDefault(game)?.Name;

    protected override void OnWake() => Claim(destroyNow: true);
}

/// <summary>Reads the order of the games from the map's icons.</summary>
public sealed class GameRangeCollectorDefaultMap : Script, IActionBeforeSceneLoaded
{
    /// <summary>The children of these objects are the icons. Each icon has the name of its game's scene.</summary>
    public List<SceneObject> gamesGroups = [];

    /// <summary>
    /// The signal that the order of the games is known. As with an <see cref="AutoResetEvent"/>, the code that waits for it also resets it.
    /// </summary>
    [NotCopied] public bool Initialized { get; private set; }

    public IEnumerator ActionBeforeSceneLoaded()
    {
        while (!Initialized) yield return null;
        // Only old code needs this reset, because the next scene has a collector of its own.
        Initialized = false;
    }

    protected override void OnStart()
    {
        var icons = gamesGroups.SelectMany(group => group.Transform.Children);
        GameRangeCollections.Instance?.FillOnce([.. icons.Select(icon => icon.Name)]);
        Initialized = true;
    }
}
