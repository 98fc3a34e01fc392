using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

/// <summary>The older name of <see cref="PlayRecord"/>.</summary>
public static class QJ_ParentZoneInfoGames
{
    /// <summary>A record under its older name. It can be added to <see cref="Games"/>.</summary>
    public sealed class Game : PlayedGame;

    public static List<PlayedGame> Games => PlayRecord.Games;

    public static void Initialize() => PlayRecord.Read();
    public static void ReadCountCompleteGamesPlayed() => PlayRecord.Read();
    public static void SaveCountCompleteGamesPlayed() => PlayRecord.Save();
    public static void ChangeCountCompleteGamesPlayed() =>
        PlayRecord.Count(QJ_ParentZoneCurrentGame.CurrentSceneName, QJ_ParentZoneCurrentCategory.CurrentCategoryName);
    public static List<PlayedGame> GetFavoriteGames(int count) => PlayRecord.Favourites(count);
}
