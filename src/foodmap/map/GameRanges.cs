using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

public enum MapType { DefaultMap = 0, LettersMap = 1, DigitMap = 2 }

public interface IMiniGame
{
    string Name { get; }
}

public sealed record MiniGameInfoDefaultMap(string Name) : IMiniGame;

/// <summary>The order of the games on another map. A script in the app's template gives it, and it goes before the usual order.</summary>
public interface IGameRoute
{
    /// <summary>Names the next game, which then counts as opened. Null when the child did not come from that map.</summary>
    string? NextAfter(string game);
}

/// <summary>For each game, the game that follows it.</summary>
public sealed class GameRangeCollections : KeptInstance<GameRangeCollections>
{
    public Dictionary<MapType, Dictionary<string, IMiniGame>> RangesCollection { get; } = [];

    /// <summary>The last game leads to the first. Once there is a table, it stays.</summary>
    public void FillOnce(IReadOnlyList<string> games)
    {
        if (RangesCollection.Count > 0) return;
        Dictionary<string, IMiniGame> range = [];
        for (var i = 0; i < games.Count; i++) range[games[i]] = new MiniGameInfoDefaultMap(games[(i + 1) % games.Count]);
        RangesCollection[MapType.DefaultMap] = range;
    }

    /// <summary>The game that follows; null for a scene that is not on the map.</summary>
    public string? NextAfter(string game) => RangesCollection.GetValueOrDefault(MapType.DefaultMap)?.GetValueOrDefault(game)?.Name;

    protected override void OnWake() => Claim(destroyNow: true);
}

/// <summary>Reads the order of the games from the map's icons.</summary>
public sealed class GameRangeCollectorDefaultMap : Script, IActionBeforeSceneLoaded
{
    /// <summary>Their children are the icons, each named like its game's scene.</summary>
    public List<SceneObject> gamesGroups = [];

    /// <summary>The order is known for this opening of the map.</summary>
    [NotCopied] public bool Initialized { get; private set; }

    public IEnumerator ActionBeforeSceneLoaded()
    {
        while (!Initialized) yield return null;
        Initialized = false;
    }

    protected override void OnStart()
    {
        var icons = gamesGroups.SelectMany(group => group.Transform.Children);
        GameRangeCollections.Instance?.FillOnce([.. icons.Select(icon => icon.Name)]);
        Initialized = true;
    }
}
