using Kelvo.Engine;

namespace JollyDish.Tests.Games;

public sealed class WashingTests : GameTest
{
    /// <summary>The voice leaves a food's colour out, so that a red and a green apple would both be "apple".</summary>
    [Fact]
    public void No_round_has_two_foods_of_one_name()
    {
        var game = new SceneObject("Game").AddComponent<StateMachine>(it => it.Graph = Assets.Load<Graph>("Games/WASHING/GAME"));
        string[] names = [.. NamesIn("reds"), .. NamesIn("yellows"), .. NamesIn("others")];
        Assert.Equal(names.Distinct(), names);

        IEnumerable<string> NamesIn(string list)
        {
            var foods = Assert.IsType<ArrayVar>(game.Find(list), exactMatch: false);
            return foods.Select(food => $"{food}".Split('_')[0]).Distinct();
        }
    }
}
