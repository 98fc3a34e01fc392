/*
 * Covers the rules of the pizza game, from the numbers of a level and the cutting of the sauce to
 * dishes, guests and the rolling pin. Single actions and components are set up by hand, with
 * AddCamera where the shape of the window counts. Tests about a dish held at the wrong moment play
 * the real kitchen by script, because they depend on how its states follow each other.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class PizzaRulesTests : GameTest
{
    /// <summary>
    /// The text lists guests, pieces, angle, scale, unwanted foods and the way to roll. At level 0
    /// a window of aspect 2 gets 2 pieces of 180 degrees, and a narrower one gets 4 of 90.
    /// </summary>
    [Theory]
    [InlineData(0, 2f, "2 2 180 0.2 -1 Simple")]
    [InlineData(0, 1.78f, "4 4 90 0.3 -1 Simple")]
    [InlineData(5, 2f, "2 2 0 0.2 -1 Simple")]
    [InlineData(7, 2f, "7 6 60 0.3 -1 TwoTouches")]
    [InlineData(10, 2f, "6 6 60 0.3 3 TwoTouches")]
    [InlineData(13, 2f, "7 6 60 0.3 12 Accelerometer")]
    [InlineData(16, 2f, "-1 -1 -1 -1 -1 Simple")]
    public void A_level_gives_guests_pieces_angle_scale_unwanted_foods_and_the_way_to_roll(int number, float aspect, string expected)
    {
        AddCamera().Aspect = aspect;
        var level = new WJ_PICCA_LEVEL_MANAGMENT { LEVEL = number, SkalkaMoveValue = WJ_PICCA_LEVEL_MANAGMENT.SkalkaMoveType.Simple };
        // Minus one marks a value that the action has not written. It remains for the unwanted
        // foods of the early levels, and in all five numbers at level 16.
        level.PersCount = -1;
        level.PiecesCount = -1;
        level.UnnecessaryFood = -1;
        level.PiecesAngle = -1f;
        level.PieceScale = -1f;
        level.Enter();
        Variable[] told =
            [level.PersCount, level.PiecesCount, level.PiecesAngle, level.PieceScale, level.UnnecessaryFood, level.SkalkaMoveValue];
        Assert.Equal(expected, string.Join<Variable>(" ", told));
    }

    /// <summary>
    /// Builds three parts that lie exactly on each other, 4 wide and 2 high, each with a highlight
    /// as its child.
    /// </summary>
    private static SceneObject Sauce()
    {
        var layer = new SceneObject("Sauce");
        for (var i = 0; i < 3; i++) Card("Highlight", 0, 0, 4, 2, Card("Part", 0, 0, 4, 2, layer));
        return layer;
    }

    /// <summary>
    /// With two colours the first part fits a triangle with the corners (-2, 1), (2, 1) and (2,
    /// -1), whose middle is (2/3, 1/3). One colour splits nothing, and the action does not finish.
    /// </summary>
    [Theory, InlineData(2, 2 / 3f, 1 / 3f), InlineData(3, -0.65f, 0.5f), InlineData(1, 0, 0)]
    public void The_first_part_of_a_split_sauce_stands_on_its_middle_and_is_drawn_where_it_was(int colors, float x, float y)
    {
        var layer = Sauce();
        var split = new WJ_SetSousCount { ColorCount = colors, Parent = layer };
        split.Enter();
        var part = layer.Transform.GetChild(0);
        Assert.Equal(colors > 1, split.Finished);
        Assert.Equal(0, Vector3.Distance(new(x, y), part.Position), tolerance: 1e-4f);
        // The part has moved to its own middle, but its picture must not move with it, so the
        // centre of what is drawn stays at the origin.
        Assert.Equal(0, part.GetComponent<Renderer>()!.Bounds.center.Magnitude, tolerance: 1e-4f);
    }

    /// <summary>
    /// A scale of 0 leaves the layer without any size in the world, so the split must not depend on
    /// that size.
    /// </summary>
    [Theory, InlineData(0.5f), InlineData(0)]
    public void A_small_sauce_can_be_split_again_into_all_its_parts(float firstScale)
    {
        var layer = Sauce();
        layer.Transform.LocalScale = new(firstScale, firstScale, 1);
        new WJ_SetSousCount { ColorCount = 2, Parent = layer }.Enter();
        // Without a ColorCount the second split uses all three parts. Its first part stands at
        // (-0.65, 0.5) as in the test above, halved by the scale of the layer to (-0.325, 0.25).
        new WJ_SetSousCount { Parent = layer }.Enter();
        layer.Transform.LocalScale = new(0.5f, 0.5f, 1);
        var part = layer.Transform.GetChild(0);
        Assert.Equal(0, Vector3.Distance(new(-0.325f, 0.25f), part.Position), tolerance: 1e-4f);
        Assert.Equal(new Vector2(2, 1), (Vector2)part.GetComponent<Renderer>()!.Bounds.Size);
    }

    [Theory, InlineData(2.1f, 1), InlineData(1.49f, 2), InlineData(1.33f, 3), InlineData(1.7f, 4)]
    public void The_dishes_wait_where_the_shape_of_the_window_says(float aspect, float x)
    {
        AddCamera().Aspect = aspect;
        // The places get different x values while the component is being added, so startPos.x
        // tells which of them was taken. An aspect of 1.7 fits none of the three shapes and keeps
        // the 4.
        var dishes = new SceneObject().AddComponent<ZJ_PizzaPlatePos>(at =>
        {
            at.start1520x720.x = 1;
            at.start3x2.x = 2;
            at.start4x3.x = 3;
            // This is the place for a shape without a place of its own.
            at.startPos.x = 4;
        });
        Assert.Equal(x, dishes.startPos.x);
    }

    [Fact]
    public void A_dish_that_a_quick_child_takes_between_two_kinds_of_toppings_gives_the_next_one()
    {
        StartGame("PICCA");
        // The first loop lays one kind of topping until no place is left. The same dish is pressed
        // right then, before the next kind is asked for, and must lay something more while it is
        // held over the board.
        PlayToEnd("""
            repeat until Kitchen in Top
              include shared/pizza.play
            end
            wait Kitchen.LayToppings.wanted
            wait still Dishes
            let dish = Kitchen.LayToppings.wanted
            repeat until no Kitchen.LayToppings.places.count
              drag $dish Board
              wait 0.1
            end
            let laid = Kitchen.LayToppings.laid
            press $dish
            move Board for 0.5
            release
            wait 0.5
            expect Kitchen.LayToppings.laid > $laid
            """);
    }

    [Fact]
    public void A_dish_that_was_held_when_one_pizza_was_full_lays_nothing_on_the_next_by_itself()
    {
        StartGame("PICCA");
        // Whenever no dish is wanted the script holds the first one, so a dish is in the hand when
        // the pizza is full. The next pizza must start with nothing laid.
        PlayToEnd("""
            repeat until Kitchen in Top
              include shared/pizza.play
            end
            wait still Dishes
            repeat until no Kitchen in Top
              if Kitchen.LayToppings.wanted
                tap Kitchen.LayToppings.wanted
              else
                hold Dishes/*[0] for 0.5
              end
              wait 0.05
            end
            repeat until Kitchen in Top
              include shared/pizza.play
            end
            expect Kitchen.LayToppings.laid = 0
            """);
    }

    [Fact]
    public void The_guest_who_slept_dances_on_after_a_touch()
    {
        var guest = EngineObject.Clone(Assets.Load<SceneObject>("Prefabs/TIGER")!);
        guest.AddComponent<StateMachine>(machine => machine.Graph = Assets.Load<Graph>("Games/PICCA/SLEEPER"));
        Host.Step();
        StateMachine.Broadcast("Game/Won");
        var puppet = guest.GetComponent<Character>()!.Puppet!;
        puppet.Play("PERS_DANCE");
        // The touch makes the guest play something that does not loop, and afterwards the looping
        // dance has to come back without another message.
        StateMachine.Broadcast("MouseMT/Down");
        Host.Step();
        Assert.False(puppet.IsLooping);
        Host.StepUntil(() => puppet.IsLooping);
    }

    [Fact]
    public void The_pin_sounds_when_it_rolls_but_not_when_it_was_moved_while_hidden()
    {
        // The sound must not start by itself when the pin is shown, or the check after SetActive
        // would mean nothing.
        var sound = new SceneObject("Pin").AddComponent<AudioSource>(made => made.PlayOnEnable = false);
        sound.Clip = new("rolling", new float[48000], 1, 48000);
        var pin = sound.SceneObject;
        pin.AddComponent<QV_PICCA_Skalka>();
        Host.Step();
        pin.SetActive(false);
        // The jump of 250 units happens while the pin is inactive. If the old position were still
        // remembered when it is shown again, the jump would be taken for rolling.
        pin.Transform.Position = new(0, -250);
        pin.SetActive(true);
        Host.Step(2);
        Assert.False(sound.Playing);
        pin.Transform.Position = new(0, -240);
        Host.Step();
        Assert.True(sound.Playing);
    }
}
