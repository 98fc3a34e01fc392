using Kelvo.ToolKit.FoodMap;

namespace JollyDish.Tests.Games;

/// <summary>In these games a hand shows the first stroke at once, without waiting for a child who does nothing.</summary>
public sealed class GuideHandTests : GameTest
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
}
