using Kelvo.ToolKit.FoodMap;

namespace JollyDish.Tests.Games;

/// <summary>Some games show the child what to do in a way of their own, and not with the hint hand.</summary>
public sealed class OwnHintTests : GameTest
{
    private const string CutPizza = "repeat until Pizza in Ask\n include shared/pizza.play\n end";

    [Theory]
    [InlineData("PICCA", CutPizza, true)]
    [InlineData("PICCA", CutPizza, false)]
    [InlineData("CAKE", "wait Game in Ready|Wait", true)]
    [InlineData("CAKE", "wait Game in Ready|Wait", false)]
    public void The_hand_comes_only_while_the_parents_allow_hints(string scene, string untilStroke, bool allowed)
    {
        StartGame(scene);
        HelpHandState.Set(allowed);
        var alpha = allowed ? 1 : 0;
        PlayToEnd($"{untilStroke}\n wait 0.6\n expect Guide.MeshRenderer.SharedMaterial.Color.a = {alpha}");
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_hero_demonstrates_shots_only_while_the_parents_allow_hints(bool allowed)
    {
        StartGame("SUPERHERO");
        HelpHandState.Set(allowed);
        PlayToEnd("wait Hero in Aim\n wait 5");
        Assert.Equal(allowed, Host.Find("Hero").Transform.EulerAngles.z > 0);
    }
}
