using JollyDishes;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>A medal that was earned is <see cref="get"/>; once the map has announced it, it is <see cref="got"/>.</summary>
public enum StateOfAchievement { get = 0, got = 1 }

/// <summary>The medals of the categories: how many wins each takes, and which the child has.</summary>
public static class Medals
{
    public const string Key = "parentZone/AchievementsInCategories", GoalsKey = "parentZone_categories";
    public const int UsualGoal = 10;

    /// <summary>A text such as "LETTERS:got MATH:get ", with the medals in the order in which the child has earned them.</summary>
    public static string Stored
    {
        get => PlayerPrefs.GetString(Key);
        set => PlayerPrefs.SetString(Key, value);
    }

    /// <summary>
    /// The number of wins for each category's medal. Read from a text such as "v1 LETTERS=10 MATH=5"; null without a text.
    /// </summary>
    public static OrderedDictionary<string, int>? Goals()
    {
        if (PlayerPrefs.GetString(GoalsKey) is not { Length: > 0 } text) return null;
        OrderedDictionary<string, int> goals = [];
        foreach (var parts in text.Split(' ').Skip(1).Select(token => token.Split('=')))
            goals[parts[0]] = StringUtils.ParseInt(parts.ElementAtOrDefault(1) ?? "");
        return goals;
    }

    /// <summary>The wins that a category's medal needs. A category that is missing in the text has the usual goal.</summary>
    public static int GoalOf(string category) => Goals()?.GetValueOrDefault(category, UsualGoal) ?? UsualGoal;

    public static float Percent(int won, int needed)
    {
        // Without a win there is no medal, even if the stored goal is 0.
        if (won == 0) return 0;
        return won >= needed ? 100 : 100f * won / needed;
    }

    /// <summary>Gives the category's medal if its wins suffice.</summary>
    public static void Check(string category)
    {
        if (Percent(PlayRecord.WinsIn(category), GoalOf(category)) >= 100) Give(category);
    }

    public static void Give(string category)
    {
        if (category == "") return;
        var hasMedal = Stored.Split(' ').Any(medal => medal.StartsWith($"{category}:", StringComparison.Ordinal));
        if (!hasMedal) Stored += $"{category}:{StateOfAchievement.get} ";
    }
}
