/*
 * Checks how foods are arranged, resized, boxed, drawn and faded on a plate, and how the counting
 * game uses them. Most tests call Lay, which fills the shared fields plate, foods and runner, then
 * enter one action and read the outcome through Places or the scales of the foods. Lay has to come
 * first, because the fields are null before it. The tests that need voices and touches start the
 * whole counting game instead.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class PlateTests : GameTest
{
    private SceneObject plate = null!, foods = null!, runner = null!;

    /// <summary>
    /// Plate, foods and runner become children of one holder, so scaling the holder scales the dish
    /// with all that lies on it. The picture of a food sits two levels below it, on HEAD, so its
    /// width has to be found among its descendants.
    /// </summary>
    private void Lay(float plateWidth, int count, float foodWidth)
    {
        var holder = new SceneObject("Holder");
        plate = Show(Child(holder, "Plate"), plateWidth);
        foods = Child(holder, "Foods");
        runner = Child(holder, "Runner");
        for (var i = 0; i < count; i++) Show(Child(Child(Child(foods, "Food"), "BODY"), "HEAD"), foodWidth);
    }

    private static SceneObject Show(SceneObject target, float size)
    {
        target.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(size, size);
        target.AddComponent<MeshRenderer>().SharedMaterial = new("KelvoUber/RGBA/T/Blend: Alpha");
        return target;
    }

    /// <summary>
    /// Rounds to two digits, so a third can be written as 0.33 in the expected places. They are
    /// local to the row of foods and not to the world.
    /// </summary>
    private float[] Places(Func<Vector3, float> axis) => [.. foods.Transform.Children.Select(f => MathF.Round(axis(f.LocalPosition), 2))];

    /// <summary>
    /// Four foods 60 wide stand 60 apart around the middle, from -90 to 90, and alternate between
    /// two heights. Hidden foods must get the same places as shown ones.
    /// </summary>
    [Theory]
    [InlineData(60, new[] { -90f, -30, 30, 90 }, new[] { 80f, 20, 80, 20 })]
    [InlineData(200, new[] { -67.5f, 67.5f }, new[] { 50f, 50 })]
    [InlineData(200, new[] { -67.5f, 67.5f }, new[] { 50f, 50 }, false)]
    public void Foods_line_up_in_the_middle_of_the_plate(float foodWidth, float[] x, float[] y, bool areShown = true)
    {
        Lay(400, x.Length, foodWidth);
        foods.SetActive(areShown);
        new JW_HOL_OnTarelka { Owner = runner }.Enter();
        Assert.Equal(x, Places(p => p.x));
        Assert.Equal(y, Places(p => p.y));
    }

    /// <summary>The foods' width counts in the world. A dish that has yet to grow has none.</summary>
    [Theory, InlineData(1, 60), InlineData(0.5f, 30), InlineData(0, 60)]
    public void Foods_that_are_still_growing_get_their_full_room(float dishScale, float step)
    {
        Lay(400, 4, 60);
        // At a scale of 0.5 a food is 30 wide in the world, so the places are -45, -15, 15 and 45.
        // At 0 there is nothing to measure and the full 60 is used.
        foods.Transform.Parent!.LocalScale = new(dishScale, dishScale, 1);
        new Appear { target = foods, children = true }.Enter();
        new JW_HOL_OnTarelka { Owner = runner }.Enter();
        Assert.Equal([-1.5f * step, -0.5f * step, 0.5f * step, 1.5f * step], Places(p => p.x));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_box_around_the_foods_shrinks_when_some_are_taken_away(bool areShown)
    {
        Lay(400, 2, 60);
        foods.SetActive(areShown);
        // The foods now reach from -30 to 130, which makes the box 160 wide.
        foods.Transform.GetChild(1).LocalPosition = new(100, 0);
        var fit = new JW_HOL_AddCollider { Owner = foods };
        fit.Enter();
        var box = foods.GetComponent<BoxCollider>()!;
        Assert.Equal(160, box.Size.x);
        // The box is switched off and one food removed before the second fit, which must reuse the
        // same box, switch it on and shrink it to 60.
        box.Enabled = false;
        foods.Transform.GetChild(1).Discard();
        fit.Enter();
        Assert.Same(box, Assert.Single(foods.GetComponents<BoxCollider>()));
        Assert.Equal((60, true), (box.Size.x, box.Enabled));
    }

    [Fact]
    public void Foods_that_face_left_stay_on_the_plate()
    {
        Lay(400, 2, 200);
        // A mirrored food has a negative scale, which must not turn its width negative. The places
        // are those of unmirrored foods of 200.
        foreach (var food in foods.Transform.Children) food.LocalScale = new(-1, 1, 1);
        new JW_HOL_OnTarelka { Owner = runner }.Enter();
        Assert.Equal([-67.5f, 67.5f], Places(p => p.x));
    }

    /// <summary>
    /// The step fits the smaller of the food's width and the plate's share for one food: 1 for
    /// three foods of 1 on a plate of 4, but 4 / 3 for foods of 2. Seven foods make a row of three
    /// and a row of four.
    /// </summary>
    [Theory]
    [InlineData(4, 1, new[] { -1f, 0, 1 })]
    [InlineData(4, 2, new[] { -0.33f, 1, 2.33f })]
    [InlineData(4.2f, 1, new[] { -1.5f, -0.5f, 0.5f, 1.5f })]
    [InlineData(4.2f, 1, new[] { -1f, 0, 1, -1.5f, -0.5f, 0.5f, 1.5f })]
    public void A_composition_spaces_its_rows(float plateWidth, float foodWidth, float[] x)
    {
        Lay(plateWidth, x.Length, foodWidth);
        new XJ_Composition { Owner = foods, plate2 = plate, foodCount = x.Length }.Enter();
        Assert.Equal(x, Places(p => p.x));
    }

    [Fact]
    public void A_composition_has_the_full_room_of_a_plate_that_is_still_appearing_with_its_table()
    {
        Lay(4, 3, 1);
        // Both the plate and its holder are at the start of their growth, so the width they have
        // at this moment would be too small.
        foreach (var thing in new[] { plate, plate.Transform.Parent!.SceneObject }) new Appear { target = thing }.Enter();
        new XJ_Composition { Owner = foods, plate2 = plate }.Enter();
        Assert.Equal([-1f, 0, 1], Places(p => p.x));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Foods_that_had_to_shrink_are_as_large_as_a_food_that_is_added(bool isOneTapped)
    {
        Lay(400, 5, 140);
        var compose = new XJ_Composition { Owner = foods, plate2 = plate };
        compose.Enter();
        // The bounce changes the scale of one food for a while, and five frames later the second
        // composing may meet it in the middle of that. It must not be taken for the food's real
        // size.
        if (isOneTapped) foods.Transform.GetChild(0).Bounce();
        Host.Step(5);
        Show(Child(Child(Child(foods, "Food"), "BODY"), "HEAD"), 140);
        compose.Enter();
        Assert.All(foods.Transform.Children, food => Assert.Equal(0.9f, food.LocalScale.x));
    }

    [Fact]
    public void Foods_that_had_to_shrink_grow_alike_even_if_one_was_carried_away_and_back()
    {
        Lay(400, 5, 140);
        foods.Transform.Parent!.LocalScale = new(0.7f, 0.7f, 1);
        var compose = new XJ_Composition { Owner = foods, plate2 = plate };
        compose.Enter();
        var carried = foods.Transform.GetChild(0);
        // Leaving and rejoining a holder scaled by 0.7 can change the local scale of the carried
        // food, so that scale is no safe measure of its full size.
        carried.SetParent(null);
        carried.SetParent(foods.Transform);
        foreach (var eaten in foods.Transform.Children.Take(3)) eaten.Discard();
        compose.Enter();
        Assert.All(foods.Transform.Children, food => Assert.Equal(1, food.LocalScale.x));
    }

    [Fact]
    public void A_food_that_is_copied_from_the_plate_is_as_large_as_the_others()
    {
        Lay(1000, 5, 300);
        var compose = new XJ_Composition { Owner = foods, plate2 = plate };
        compose.Enter();
        // The copy takes over the scale that the first composing left on its model, and the second
        // composing must still bring all six to the same size.
        EngineObject.Clone(foods.Transform.GetChild(0).SceneObject, foods);
        compose.Enter();
        Assert.All(foods.Transform.Children, food => Assert.Equal(1, food.LocalScale.x));
    }

    [Fact]
    public void Ten_foods_make_an_arch_above_a_dip()
    {
        Lay(520, 10, 100);
        new XJ_Composition { Owner = foods, plate2 = plate, foodCount = 10 }.Enter();
        // The first five foods rise to 105 in the middle, and the other five sink to 3.33 in the
        // middle.
        Assert.Equal([75, 87, 105, 87, 75, 20, 10, 3.33f, 10, 20], Places(p => p.y));
    }

    [Fact]
    public void Who_serves_everything_during_the_instruction_is_not_asked_for_more()
    {
        // A fixed seed makes the game deal the same foods at each run.
        Rng.Seed(1);
        StartGame("COUNT_TO_5");
        // The foods are tapped as soon as the game allows, so the plate is full while the
        // instruction still goes on. The count must then be heard, but not the request for more.
        PlayToEnd("""
            repeat until Game in Enough
              wait Game in Few|Enough
              if Game in Few
                tap Game$next
                wait 0.1
              end
            end
            wait Game in Remind
            expect heard 1 and no heard GIVE
            """);
    }

    /// <summary>Thin foods stand so close together that those in front could take the touches of the others.</summary>
    [Fact]
    public void Each_food_on_the_plate_has_room_for_a_finger()
    {
        StartGame("COUNT_TO_5");
        Host.StepUntil(() => Search.Find("Game"));
        Host.Find("Game").GetComponent<StateMachine>()!.Set("treats", new[] { "LEMON" });
        PlayToEnd("""
            repeat until Served/*.count = 4
              find food in Row/*/* where $food = LEMON
              wait still $food
              tap $food
              wait 0.7
            end
            """);

        foreach (var food in Host.Find("Served").Transform.Children)
            foreach (var beside in (float[])[-75, 75])
            {
                // The ray goes down 75 units to the left and right of the middle of a food and
                // must meet that same food and not its neighbour. If it meets nothing, the test
                // fails as well.
                var touched = InputMT.Raycast(Camera.Main!.WorldToScreen(food.Position + new Vector3(beside, 0)));
                Assert.True(touched!.Transform.IsChildOf(food));
            }
    }

    [Fact]
    public void A_drawn_number_is_struck_out()
    {
        var numbers = new ArrayVar<int>([2, 3, 4]);
        // The array is both source and target, so the draw has to mark the number in place.
        var draw = new JW_HOL_randomINdex { arr = numbers, storeArr = numbers, storeIndex = 0 };
        draw.Enter();
        // Despite its name, storeIndex receives the number itself: drawing 3 gives 3 and leaves 2,
        // -1, 4. The next check is needed because an untouched array and an index still at 0 would
        // pass this one.
        Assert.Equal(((int[])[2, 3, 4]).Select(n => n == draw.storeIndex.Value ? -1 : n), numbers.Items);
        Assert.Contains(-1, numbers.Items);
    }

    [Fact]
    public void A_group_waits_once_and_then_fades_in_its_time_whatever_its_size()
    {
        Lay(400, 4, 60);
        var fade = new JW_HOL_Appeare_Dissapeare_Wait
        {
            objs = [foods],
            timeToFinish = 2,
            waiting = 1,
            dissappare = true,
            recursive = true,
        };
        fade.Enter();
        var frames = Host.StepUntil(() =>
        {
            fade.Update();
            return fade.Finished;
        });
        // One second of waiting and two of fading are 180 frames at 60 a second. If the four foods
        // waited one after another, it would take far longer.
        Assert.InRange(frames, 178, 184);
        Assert.All(foods.GetComponentsInChildren<MeshRenderer>(), renderer => Assert.Equal(0, renderer.Material!.Color.a));
    }
}
