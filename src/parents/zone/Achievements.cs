using JollyDishes;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Parents;

/// <summary>Achieved, and announced.</summary>
public enum StateOfAchievement { get = 0, got = 1 }

/// <summary>How many finished games each category's medal takes.</summary>
internal static class MedalGoals
{
    public const int Usual = 10;

    /// <summary>From a text such as "v1 LETTERS=10 MATH=5", in its order; null while there is none.</summary>
    public static OrderedDictionary<string, int>? Read()
    {
        if (PlayerPrefs.GetString(QJ_ParentZonePrefsKeys.SequenceCategoryRemoteSettings) is not { Length: > 0 } text) return null;
        OrderedDictionary<string, int> goals = [];
        foreach (var parts in text.Split(' ').Skip(1).Select(token => token.Split('=')))
            goals[parts[0]] = StringUtils.ParseInt(parts.ElementAtOrDefault(1) ?? "");
        return goals;
    }

    /// <summary>The same for the medal's window and for the zone, also when the text forgets the category.</summary>
    public static int Of(string category) => Read()?.GetValueOrDefault(category, Usual) ?? Usual;

    public static float Percent(int played, int needed) => played == 0 ? 0 : played >= needed ? 100 : 100f * played / needed;
}

/// <summary>The earned medals, stored as "LETTERS:got MATH:get " in the order in which they came.</summary>
public static class QJ_ParentZoneInformationAboutObtainingAchievements
{
    internal static string Stored
    {
        get => PlayerPrefs.GetString(QJ_ParentZonePrefsKeys.AchievementsInCategories);
        set => PlayerPrefs.SetString(QJ_ParentZonePrefsKeys.AchievementsInCategories, value);
    }

    private static string Category => QJ_ParentZoneCurrentCategory.CurrentCategoryName;

    /// <summary>After a finished game was counted.</summary>
    public static void CheckObtainingAchievements()
    {
        var played = QJ_ParentZoneCategoryProgress.ProgressCategory.GetCountAllGamesPlayed(Category);
        if (Category != "" && MedalGoals.Percent(played, ReadSequenceCategory()) >= 100) SaveAchievementsInCategory();
    }

    /// <summary>The goal of the current category.</summary>
    public static int ReadSequenceCategory() => MedalGoals.Of(Category);

    public static void SaveAchievementsInCategory()
    {
        if (!Stored.Contains(Category)) Stored += $"{Category}:{StateOfAchievement.get} ";
    }
}
