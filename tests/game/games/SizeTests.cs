/*
 * Wins whole games by script while it measures one named thing just before each frame is drawn.
 * Win starts the game, hangs Measure on the camera and plays on, and the fields keep the greatest
 * change between two frames. At least 0.05 shows that the thing was seen to change, and at most
 * 0.5 that it did not do so at a stroke.
 */
using Kelvo.Engine;

namespace JollyDish.Tests.Games;

/// <summary>What is suddenly there or gone looks like a fault, and small children miss where it came from.</summary>
public sealed class SizeTests : GameTest
{
    /// <summary>
    /// The size starts at 0, so a thing that is already there counts as grown in the first measured
    /// frame.
    /// </summary>
    private float size, largestGrowth, largestLoss;

    [Theory]
    [InlineData("FORMS_COLORS", "Riders/Cart(Clone)")]
    [InlineData("FUN_KITCHEN", "Cup")]
    [InlineData("PHOTOROBOT", "Stage/Portrait(Clone)")]
    public void What_joins_a_game_grows_into_sight(string game, string thing)
    {
        Win(game, thing);
        Assert.InRange(largestGrowth, 0.05f, 0.5f);
    }

    [Theory]
    [InlineData("JOLLY_ELEVATOR", "Shelves/New Object/Weight/Look")]
    [InlineData("PICCA", "Back")]
    public void What_makes_room_for_the_next_one_shrinks_out_of_sight(string game, string thing)
    {
        Win(game, thing);
        Assert.InRange(largestLoss, 0.05f, 0.5f);
    }

    private void Win(string game, string thing)
    {
        StartGame(game);
        PlayToEnd("wait Frame");
        Camera.Main!.SceneObject.AddComponent<BeforeDrawing>().Call = () => Measure(Search.Find(thing));
        PlayToEnd($"include win/{game}.play");
    }

    private void Measure(SceneObject? thing)
    {
        // A thing that is absent counts as size 0. One that vanishes at full size therefore loses
        // 1 at once and fails the test.
        var now = thing?.Transform.WorldScale.x ?? 0;
        largestGrowth = Math.Max(largestGrowth, now - size);
        largestLoss = Math.Max(largestLoss, size - now);
        size = now;
    }
}
