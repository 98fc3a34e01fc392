using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

/// <summary>An older name for <see cref="Medals"/>. Always uses the category of the game that was finished most recently.</summary>
public static class QJ_ParentZoneInformationAboutObtainingAchievements
{
    private static string Category => QJ_ParentZoneCurrentCategory.CurrentCategoryName;

    public static void CheckObtainingAchievements() => Medals.Check(Category);
    public static int ReadSequenceCategory() => Medals.GoalOf(Category);
    public static void SaveAchievementsInCategory() => Medals.Give(Category);
}
