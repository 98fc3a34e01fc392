/*
 * Checks the list of games, the choice of the next game and the count of plays. The choice and the
 * count pass their state through PlayerPrefs and the static fields of IconsPool, so a test fills
 * these before it calls the code and reads the preferences afterwards.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;

namespace JollyDish.Tests;

public class CatalogueTests : GameTest
{
    [Fact]
    public void A_line_without_a_scene_is_passed_over_and_music_stays_at_the_games_index()
    {
        // Dropping NOWHERE moves TEXT to index 0, and its tune has to move along, since games and
        // clips are matched by index.
        var order = new GamesOrder { games = [new() { Scene = "NOWHERE", Music = "MAP" }, new() { Scene = "TEXT", Music = "MEADOW" }] };
        order.AfterLoading();
        Assert.Equal(["TEXT"], order.vs);
        Assert.Equal("MEADOW", Assert.Single(order.audioClips)!.Name);
    }

    [Fact]
    public void No_two_games_share_a_name()
    {
        var games = GamesOrder.Instance.vs;
        Assert.Distinct(games.Select(GamesOrder.SpokenNameOf));
        Assert.Distinct(games.Select(game => Localization.Text("Texts/" + game)));
    }

    /// <summary>
    /// The search starts after the current game and wraps round: from 7 in 4S_3S_5L_7H it passes 4,
    /// which is not open, and takes 3. It may come back to the current game, as in 5L_4S. A current
    /// game that is not open or not in the layout leads to ICONS. Plays count under S even for 7H.
    /// </summary>
    [Theory]
    [InlineData("2>5", "3S_5L_7H_2C", "G7", "_7H", "7S=1")]
    [InlineData("2>5", "5L_72_7H", "G7", "_7H", "7S=1")]
    [InlineData("2>7", "4S_3S_5L_7H", "G3", "_3S", "3S=1")]
    [InlineData("2>5", "5L_4S", "G5", "", "")]
    [InlineData("2>4", "3S_4S", "ICONS", "", "")]
    [InlineData("2>5", "3S_7H", "ICONS", "", "")]
    public void The_next_game_is_the_next_open_one_of_the_category(string current, string layout, string scene, string opened,
        string counts)
    {
        IconsPool.Order = new GamesOrder { vs = [.. Enumerable.Range(0, 8).Select(i => "G" + i)], category = ["MATH", "FORMS_AND_SIZES"] };
        IconsPool.CurrentGame = current;
        IconsPool.FreeGamesOrder = "1>0_2>3_2>5_2>7";
        PlayerPrefs.SetString("categoryGamesNew_FormsAndSizes", layout);
        var action = new Omnix_GetNextGame { nextSceneName = "" };
        action.Enter();
        Assert.Equal(scene, action.nextSceneName.Value);
        Assert.Equal((opened, counts), (PlayerPrefs.GetString("Omnix/LoadedGameList"), PlayerPrefs.GetString("Omnix/Favourites")));
    }

    [Fact]
    public void Counting_a_play_keeps_the_stored_favourites_and_the_order_of_equals()
    {
        // Game 7 rises from 2 to 3 and passes 3S, while 3S and 9S, both at 2, keep their order.
        PlayerPrefs.SetString("Omnix/Favourites", "12S=4_3S=2_7S=2_9S=2");
        FavouritesVariables.CountPlay(7);
        Assert.Equal("12S=4_7S=3_3S=2_9S=2", PlayerPrefs.GetString("Omnix/Favourites"));
    }
}
