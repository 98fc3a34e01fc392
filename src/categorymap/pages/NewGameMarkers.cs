using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Knows which games the child has opened.</summary>
public class NewIconController1 : Script
{
    /// <summary>Game indexes as text.</summary>
    [NotCopied] public List<string> loadedGameList = [];

    public static string? FirstLetterToUpper(string? text) => text is [var first, .. var rest] ? char.ToUpperInvariant(first) + rest : text;

    /// <summary>Turns icon names into game indexes. Names with a C belong to promo slots and are removed.</summary>
    public static void CleanLoadedGamesList(List<string> names)
    {
        names.RemoveAll(name => name == "" || name.Contains('C'));
        for (var i = 0; i < names.Count; i++) names[i] = IconNames.GamePart(names[i]);
    }

    public void Init() => loadedGameList = GamesIn(Omnix_GetNextGame.LoadedKey);

    protected static List<string> GamesIn(string key)
    {
        List<string> names = [.. PlayerPrefs.GetString(key).Split('_')];
        CleanLoadedGamesList(names);
        return names;
    }
}

/// <summary>Shows the mark "NEW" on each icon until the icon's game has been opened.</summary>
public sealed class MenuNewIconController : NewIconController1
{
    protected override void OnWake() => Scenes.ActiveChanged += ActivateNewIcon;

    protected override void OnEnable() => ActivateNewIcon(null, null);

    protected override void OnDestroy() => Scenes.ActiveChanged -= ActivateNewIcon;

    private void ActivateNewIcon(Scene? previous, Scene? next)
    {
        Init();
        foreach (var place in Transform.Children)
            place.Find("NEW")?.SceneObject.SetActive(!loadedGameList.Contains(IconNames.GamePart(place.Name)));
    }
}

/// <summary>Shows a mark on a category's tile while a game of the category was never opened. The tile is named like the category.</summary>
public sealed class CategoryNewIconControll : NewIconController1
{
    public string categoryGamesPrefs = IconNames.LayoutKey;

    /// <summary>The mark. Null stands for the first child of the tile's second child.</summary>
    public SceneObject? attention;

    public List<string> GetIconsIndexes(string category) => GamesIn(categoryGamesPrefs + IconNames.Recase(category));

    protected override void OnEnable()
    {
        attention ??= Transform.GetChild(1).GetChild(0).SceneObject;
        ActivateIcons();
        // When the map starts, the layouts are stored only after OnEnable, so the mark is set again at the end of the frame.
        StartRoutine(VnRoutineHelper.WaitEndOfFrameThenCallback(ActivateIcons));
    }

    private void ActivateIcons()
    {
        Init();
        attention?.SetActive(GetIconsIndexes(Name).Except(loadedGameList).Any());
    }
}
