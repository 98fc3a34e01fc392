/*
 * Checks how finished games are counted in a text in PlayerPrefs, and how medals and favourites
 * are derived from it. A test seeds the stored text or the current category, triggers a count or a
 * reading, and compares what is stored or returned. The finished game is identified by the active
 * scene's name together with the stored category.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Parents;

namespace JollyDish.Tests.Parents;

public sealed class PlayRecordTests : GameTest
{
    private const string Key = "parentZone/CountCompleteGamesPlayed";

    /// <summary>
    /// The record is a row of "category.game count " entries, each with a closing space. A counted
    /// entry moves to the end: "LETTERS.A 1 X.B 1 " becomes "X.B 1 LETTERS.A 2 ". A win from
    /// FAVOURITES raises an entry the game already has and adds none, and a scene outside the games
    /// order changes nothing. In a damaged record a word without a dot is dropped and an unreadable
    /// count becomes 0.
    /// </summary>
    [Theory]
    [InlineData("", "A", "LETTERS", "LETTERS.A 1 ")]
    [InlineData("LETTERS.A 1 X.B 1 ", "A", "LETTERS", "X.B 1 LETTERS.A 2 ")]
    [InlineData("LETTERS.A 1 ", "A", "MATH", "LETTERS.A 1 MATH.A 1 ")]
    [InlineData("LETTERS.A 2 MATH.A 1 ", "A", "FAVOURITES", "LETTERS.A 2 MATH.A 2 ")]
    [InlineData("X.B 1 ", "A", "FAVOURITES", "X.B 1 ")]
    [InlineData("X.B 1 ", "NO_GAME", "X", "X.B 1 ")]
    [InlineData("damaged 7 X.B many ", "A", "", "X.B 0 .A 1 ")]
    public void A_finished_game_is_counted_in_the_stored_record(string before, string scene, string category, string after)
    {
        IconsPool.Order = new GamesOrder { vs = ["A", "B"] };
        PlayerPrefs.SetString(Key, before);
        PlayerPrefs.SetString("Omnix/curCategory", category);
        Scenes.SetActive(Scenes.Create(scene));
        QJ_ParentZoneController.ListenerFinishGame();
        Assert.Equal(after, PlayerPrefs.GetString(Key));
    }

    /// <summary>
    /// Nine wins are stored, so this one is the tenth; the medal goes to LETTERS, where the game
    /// was counted before.
    /// </summary>
    [Fact]
    public void A_win_from_the_favourites_can_earn_the_medal_of_the_games_own_category()
    {
        PlayerPrefs.SetString(Key, "LETTERS.A 9 ");
        PlayRecord.Add("A", IconNames.Favourites);
        Assert.Equal("LETTERS:get ", Medals.Stored);
    }

    [Fact]
    public void A_graph_can_report_the_end_of_its_game()
    {
        StartGame("TEXT");
        IconsPool.Order = new GamesOrder { vs = ["TEXT"] };
        PlayerPrefs.SetString("Omnix/curCategory", "MATH");
        Host.StepSeconds(1);
        var told = 0;
        QJ_ParentZoneController.OnFinishGameTrigger += () => told++;
        new Call { call = "QJ_ParentZoneController.ListenerFinishGame" }.Enter();
        Assert.Equal((1, "MATH.TEXT 1 "), (told, PlayerPrefs.GetString(Key)));
    }

    [Fact]
    public void Without_a_category_there_is_no_medal()
    {
        QJ_ParentZoneInformationAboutObtainingAchievements.SaveAchievementsInCategory();
        Assert.Equal("", Medals.Stored);
    }

    /// <summary>
    /// A adds up to 1 + 2 = 3 and ties with B. It comes first because its entry stands earlier in
    /// the record.
    /// </summary>
    [Fact]
    public void Favourites_add_up_all_categories_and_keep_their_order_on_a_tie()
    {
        PlayerPrefs.SetString(Key, "X.A 1 X.B 3 X.C 5 Y.A 2 X.D 1 ");
        QJ_ParentZoneInfoGames.ReadCountCompleteGamesPlayed();
        Assert.Equal([("C", 5), ("A", 3), ("B", 3)], QJ_ParentZoneInfoGames.GetFavoriteGames(3).Select(g => (g.Name, g.CountComplete)));
    }
}
