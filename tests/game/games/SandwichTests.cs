/*
 * Runs the letter, plate, decoration and camera actions of the sandwich game on small made-up
 * stacks, and plays the real game once by script. Letters and decorations are drawn by one action
 * that is entered several times, because it has to remember what it has used. Plates and camera
 * get a new action for each round, so only what the earlier round left in the scene can disturb
 * the next one.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class SandwichTests : GameTest
{
    /// <summary>A parent with a child for each character, which is both its name and its label.</summary>
    internal static SceneObject Stack(string letters)
    {
        var stack = new SceneObject("Stack");
        foreach (var letter in letters.Select(char.ToString))
        {
            var child = new SceneObject(letter);
            child.AddComponent<FoodLangManager>().OriginalLetter = letter;
            child.Transform.SetParent(stack.Transform);
        }
        return stack;
    }

    [Fact]
    public void Letters_do_not_repeat_and_those_of_another_language_are_forgotten()
    {
        var cake = new SceneObject("Cake");
        // The templates are capitals and the foods are small letters, so the match must ignore
        // case. Ж has no food and must not be drawn. Three turns use up A, B and C, and the fourth
        // begins again. Sorting keeps the order of the draw out of the check.
        var create = new QJ_SDW_CreateLetter { lettersStack = Stack("ABCЖ"), foodsStack = Stack("abc"), cakeForPaste = cake };
        for (var i = 0; i < 4; i++) create.Enter();
        Assert.Equal(["A", "B", "C"], cake.Transform.Children.Take(3).Select(letter => letter.Name).Order());
        // From now on only Ж is a food. The fifth letter, at index 4, can be no other, whatever
        // was drawn before.
        create.foodsStack = Stack("Ж");
        create.Enter();
        Assert.Equal("Ж", cake.Transform.GetChild(4).Name);
    }

    [Fact]
    public void A_letter_without_a_template_does_not_use_up_a_turn()
    {
        var cake = new SceneObject("Cake");
        // Here the food Ж lacks a template. Four turns must still give two rounds of A and B; a
        // turn lost on Ж would leave fewer than four letters.
        var create = new QJ_SDW_CreateLetter { lettersStack = Stack("AB"), foodsStack = Stack("ABЖ"), cakeForPaste = cake };
        for (var i = 0; i < 4; i++) create.Enter();
        Assert.Equal(["A", "A", "B", "B"], cake.Transform.Children.Select(letter => letter.Name).Order());
    }

    [Theory]
    [InlineData(5, 4 / 3f, 2.4f, new float[] { -266.67f, 150, 0, 150, 266.67f, 150, -133.33f, -150, 133.33f, -150 })]
    [InlineData(2, 16 / 9f, 2.7f, new float[] { 0, 150, 0, -150 })]
    [InlineData(2, 2.5f, 5.4f, new float[] { -300, 0, 300, 0 })]
    public void Plates_lie_in_centred_rows_also_in_later_rounds(int count, float aspect, float scale, float[] points)
    {
        var camera = AddCamera();
        var stack = Stack("123456");
        camera.Size = 300;
        camera.Aspect = aspect;
        // At an aspect of 4/3 the view is 800 by 600. Five plates take two rows with up to three
        // in each, so a cell is 266.67 wide and 300 high. Nine tenths of the smaller side, 240,
        // divided by this box of 100 gives the scale of 2.4.
        stack.Transform.GetChild(0).SceneObject.AddComponent<BoxCollider2D>().Size = new(100, 100);
        // The round of six leaves its own scales and places behind. The next round must measure
        // and hide plates correctly in spite of them.
        new QJ_SDW_CreatePlatesForChoice { platesStack = stack, platesCount = 6 }.Enter();
        new QJ_SDW_CreatePlatesForChoice { platesStack = stack, platesCount = count }.Enter();
        var shown = stack.Transform.Children.Where(plate => plate.SceneObject.ActiveSelf).ToList();
        Assert.Equal(points, shown.SelectMany(plate => new[] { MathF.Round(plate.Position.x, 2), plate.Position.y }));
        Assert.All(shown, plate => Assert.Equal(scale, plate.LocalScale.x, 0.001f));
    }

    [Fact]
    public void All_decorations_are_used_before_one_comes_again()
    {
        var positions = Stack("123");
        var decorate = new QJ_SDW_ManageDecoration { decorationStack = Stack("ABCDEFG"), positionsStack = positions };
        var used = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            decorate.Enter();
            // Three rounds on three positions use nine decorations, so only the first seven can
            // all differ. Single also fails if the decoration of the round before still hangs
            // there.
            used.AddRange(positions.Transform.Children.Select(position => position.Children.Single().Name));
        }
        Assert.Equal(7, used.Take(7).Distinct().Count());
    }

    [Theory]
    [InlineData(1.5f, 5.79f)]
    [InlineData(2, 5)]
    public void Only_a_narrow_view_is_widened_and_only_once(float aspect, float size)
    {
        var camera = AddCamera();
        camera.Size = 5;
        camera.Aspect = aspect;
        // Each pass stands for another state with its own action. An aspect of 1.5 is narrower
        // than 1.78 and widens the view, but the second and third pass must find nothing left to
        // do.
        for (var state = 0; state < 3; state++) new QJ_SDW_AdaptCamera { minWidth = 1.78f, minHeight = 1f }.Enter();
        Assert.Equal(size, camera.Size, 0.01f);
    }

    [Fact]
    public void The_badge_of_a_food_that_is_touched_as_it_begins_to_dance_still_shrinks()
    {
        // The seed makes the random choices of the game repeatable, so that the script meets the
        // same round each time.
        Rng.Seed(1);
        StartGame("SANDWICH");
        PlayToEnd("""
            repeat until Game in Close
              wait Game in Ask or Game in Close
              if Game in Ask
                tap Game$wanted
              end
            end
            find plate in Plates/* where $plate in Cheer
            tap $plate
            wait $plate in Squeal
            """);
        var touched = Host.Find("Plates").Transform.Children.Single(plate => plate.GetComponent<StateMachine>()!.ActiveState == "Squeal");
        var badge = touched.Find("Badge")!.SceneObject;
        // The badge must still be there at the moment of the touch, or its absence 0.3 seconds
        // later would prove nothing.
        Assert.True(badge.ActiveSelf);
        Host.StepSeconds(0.3f);
        Assert.False(badge.ActiveSelf);
    }
}
