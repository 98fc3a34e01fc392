/*
 * Holds the storage keys and text terms of the parents' zone as constants, some of them aliases of
 * constants that other classes define.
 */
namespace Kelvo.ToolKit.Parents;

/// <summary>The keys of the values that the parents' zone stores and reads, and the terms of its texts.</summary>
public static class QJ_ParentZonePrefsKeys
{
    public const string PollCompleted = "poll/PollCompleted", PollDontShowAgain = "poll/DontShowAgain";
    public const string SelectedGender = "poll/SelectedGender", SelectedAge = "poll/SelectedAge";
    public const string SelectedInterests = "poll/SelectedInterests";
    public const string CategoriesOrderBasedOnInterests = "poll/CategoriesOrderBasedOnInterests";
    /// <summary>
    /// An alias of the play record's own key, so both names reach the same stored value.
    /// </summary>
    public const string CountCompleteGamesPlayed = Content.PlayRecord.Key;
    public const string AchievementsInCategories = Content.Medals.Key, StatusNumber = "parentZone/StatusNumber";
    public const string CategoryGames = Content.IconNames.LayoutKey, SequenceCategoryRemoteSettings = Content.Medals.GoalsKey;
    public const string TermAge = "Texts/POLL/AGE_", TermPassSurvey = "Texts/PARENT_ZONE/TAKE_SURVEY";
    /// <summary>
    /// A prefix that the status completes with the number of medals, so 3 medals give
    /// "Texts/PARENT_ZONE/STATUS_3".
    /// </summary>
    public const string TermStatus = "Texts/PARENT_ZONE/STATUS_";
}
