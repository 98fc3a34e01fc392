namespace Kelvo.ToolKit.Parents;

/// <summary>What the parents' zone stores.</summary>
public static class QJ_ParentZonePrefsKeys
{
    public const string CountCompleteGamesPlayed = "parentZone/CountCompleteGamesPlayed";
}
