using JollyDish.Tests.FoodMap;
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.CategoryMap;

/// <summary>Games 0 and 1 can be opened and are for counting, game 2 is alone in the puzzles, and the nine others teach letters.</summary>
public abstract class CategoryMapTest : FoodMapTest
{
    protected const string Icons = "ICONS";

    protected CategoryMapTest()
    {
        JollyDishes.PlayerPrefs.SetInt("poll/DontShowAgain", 1);
        foreach (var (index, game) in GamesOrder.Instance.games.Index())
            game.Category = index switch { < 2 => "COUNTING", 2 => "PUZZLES", _ => "LETTERS" };
    }

    protected static IEnumerable<string> Tiles => Search.First<PaginationControl>()!.Transform.Children.Select(tile => tile.Name);

    /// <summary>The one page that is shown, which must be that of the strip's current tile.</summary>
    protected static string Page
    {
        get
        {
            var shown = Assert.Single(Search.All<SetIconsPositions>()).Name;
            Assert.Equal(shown, Search.First<PaginationControl>()!.curItem!.Name);
            return shown;
        }
    }

    protected static SceneObject Icon(string name) => Search.First<SetIconsPositions>()!.Transform.Find(name)!.SceneObject;

    protected void Choose(string category, float seconds = 1.5f)
    {
        Host.Tap(Search.First<PaginationControl>()!.Transform.Find(category)!.SceneObject);
        Host.StepSeconds(seconds);
    }

    protected void Swipe(float fromX, float toX, float y, int frames = 20)
    {
        Host.Drag(new Vector2(fromX, y), new Vector2(toX, y), frames);
        Host.StepSeconds(3);
    }
}
