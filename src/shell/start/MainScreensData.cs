using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>Marks the template of a main screen with its category.</summary>
public sealed class CategoryData : Script
{
    public StartScreenCategory Category;
}

public sealed class MainScreenData
{
    public SceneObject? Template;

    public bool Shows(StartScreenCategory category) => Template?.GetComponent<CategoryData>()?.Category == category;
}

/// <summary>The main screens as authored, and in the order in which they are shown.</summary>
public sealed class MainScreensData : DataAsset
{
    public List<MainScreenData> Screens = [], RuntimeScreens = [];

    /// <summary>The index of the screen that shows a category; null when none does.</summary>
    public int? PageOf(StartScreenCategory category) => RuntimeScreens.FindIndex(s => s.Shows(category)) is >= 0 and var page ? page : null;
}

/// <summary>Puts the main screens into the order that is chosen remotely.</summary>
public sealed class MainScreenRemoteReorder : Script
{
    public MainScreensData data = null!;

    /// <summary>A list that names no number or no screen is an exception and changes nothing.</summary>
    public void ReorderScreensScriptable() => data.RuntimeScreens =
        [.. RemotesData.StartScreenRemotes.Screens.Value.Split(',')
            .Select(place => data.Screens[int.Parse(place, CultureInfo.InvariantCulture)])];
}
