using Kelvo.Engine;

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

public sealed class MainScreensData : DataAsset
{
    /// <summary>The main screens in the order in which they were authored.</summary>
    public List<MainScreenData> Screens = [];

    /// <summary>The main screens in the order in which they are shown.</summary>
    public List<MainScreenData> RuntimeScreens = [];

    /// <summary>The index of the screen that shows a category; null when none does.</summary>
    public int? PageOf(StartScreenCategory category)
    {
        var page = RuntimeScreens.FindIndex(screen => screen.Shows(category));
        return page < 0 ? null : page;
    }
}
