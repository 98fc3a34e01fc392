/*
 * Plays whole games through short scripts and checks what clumsy touches do to them: repeated
 * taps, a resting hand, presses that are broken off, and fingers lost for a moment. A test starts
 * a game, plays it to the state in question, and then makes the touch either in the script or
 * through the Host. The outcome is read from the letter ratings, the sounds heard, or an expect in
 * the script. Where the random choices matter, the generator is seeded before the game starts.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Games;

/// <summary>Small children often tap twice, and lean on the screen with the other hand.</summary>
public sealed class HastyTapTests : GameTest
{
    /// <summary>
    /// Each row gives the state in which the game takes an answer and a search for something other
    /// than the right one. Some searches ask for more, such as standing still or being touchable,
    /// because the thing could not be tapped otherwise.
    /// </summary>
    [Theory]
    [InlineData("SANDWICH", "Ask", "Plates/*/Seat/* where $wrong != Game$wanted")]
    [InlineData("FACTORY_OF_COOKIES", "Ask", "Belt/*/* where $wrong != Game$cookie")]
    [InlineData("SWEET_SHOP", "Ask", "Tray/*/* where $wrong != Game$sweet")]
    [InlineData("ROLLER_COASTER", "Play", "Friend* where $wrong != Game$right and $wrong in Stand")]
    [InlineData("ISLAND_CAR", "Stand", "Cans/*/Point/Can where $wrong != $$ISLAND_CAR/right and touchable $wrong")]
    [InlineData("TONGUE_FOOD", "Play", "Letters/*/* where $wrong != Game$right")]
    [InlineData("WINTER_CANNON", "Play", "Traffic/Sled* where $wrong in Other and $wrong.Transform.Position.x < 800")]
    public void A_wrong_thing_that_is_tapped_three_times_counts_as_one_mistake(string game, string state, string wrong)
    {
        // The seed has to come before StartGame, so that the choices drawn while the game starts
        // are the same in each run.
        Rng.Seed(1);
        StartGame(game);
        PlayToEnd($"""
            wait Game in {state}
            find wrong in {wrong}
            repeat 3
              tap $wrong
              wait 0.2
            end
            wait 1.3
            """);
        // Single also demands that no second letter was touched by the taps. A rating of 0.9, down
        // from 1, is what one mistake leaves.
        Assert.Equal(0.9f, Assert.Single(LSController.lsSettings.CurrentRatings, letter => letter.rating != 1).rating);
    }

    /// <summary>
    /// Here choices names the object whose children can be chosen, and right names the variable of
    /// the Game machine that holds the wanted thing.
    /// </summary>
    [Theory]
    [InlineData("SANDWICH", "Ask", "Plates", "wanted")]
    [InlineData("ROLLER_COASTER", "Play", "Queue", "right")]
    public void A_hand_that_only_rests_on_a_wrong_thing_has_not_chosen_it(string game, string state, string choices, string right)
    {
        Rng.Seed(1);
        StartGame(game);
        PlayToEnd($"wait Game in {state}\nwait 1");
        var wanted = Host.Find("Game").GetComponent<StateMachine>()!.Get<SceneObject>(right)!;
        // The wanted thing may lie deeper than the choice itself, as a food does on the seat of a
        // plate, so the test goes up from it and takes the first choice that does not contain it.
        var wrong = Host.Find(choices).Transform.Children.First(choice => !wanted.Transform.IsChildOf(choice)).SceneObject;
        // Finger 1 goes down on the wrong thing and stays there while finger 2 makes a full tap on
        // the right one. The rating must rise to 2, as for a right answer, with nothing taken off
        // for the resting finger.
        Host.TouchDown(1, Host.PixelOf(wrong));
        Host.StepSeconds(0.5f);
        Host.TouchDown(2, Host.PixelOf(wanted));
        Host.Step(5);
        Host.TouchUp(2, Host.PixelOf(wanted));
        Host.StepSeconds(0.5f);
        Assert.Equal(2, Assert.Single(LSController.lsSettings.CurrentRatings, letter => letter.rating != 1).rating);
    }

    /// <summary>
    /// Each press script ends with the finger still down, in some rows after a drag or an aim. The
    /// last column is a condition that holds only if the game has not taken the press as a move.
    /// </summary>
    [Theory]
    [InlineData("WINTER_CANNON", "wait Cannon in Ready and Game in Play\npress Cannon\nmove @0,440", "no heard SHOT")]
    [InlineData("JOLLY_ELEVATOR", "wait Game in Ask\nfind weight in Shelves/*/Weight\npress $weight\nmove Ghost", "Game in Ask")]
    [InlineData("SUPERHERO", "wait Hero in Aim\nwait 1\npress Hero/Cloak\nmove $$SUPERHERO/right", "Hero in Aim and $$Game/Round = 1")]
    [InlineData("CREATION", "wait Game in Ask and Shelves in Still\npress Game$next", "Worn/*.count = 0")]
    [InlineData("CAFE", "wait Game in Seat and $$CAFE/waiting.count > 1\nwait 1\npress $$CAFE/waiting[0]", "no heard COLLECT")]
    public void A_press_that_is_broken_off_is_no_move(string game, string press, string untouched)
    {
        StartGame(game);
        BreakOff(press, untouched);
    }

    /// <summary>
    /// The stages of the kitchen are reached by playing the shared pizza script until the wanted
    /// one comes. The thing to press is then asked of the step itself, through its wanted field.
    /// </summary>
    [Theory]
    [InlineData("Sauce", "PourSauce", "Kitchen.PourSauce.wanted")]
    [InlineData("Top", "LayToppings", "Kitchen.LayToppings.laid = 0")]
    [InlineData("Serve", "ServeSlices", "no heard BITE")]
    public void In_the_pizza_kitchen_it_is_none_either(string stage, string step, string untouched)
    {
        StartGame("PICCA");
        BreakOff($"""
            repeat until Kitchen in {stage}
              include shared/pizza.play
            end
            wait Kitchen.{step}.wanted
            wait 1
            press Kitchen.{step}.wanted
            """, untouched);
    }

    /// <summary>In a tap with two fingers, the second finger breaks off the press of the first, and presses one frame later.</summary>
    [Theory]
    [InlineData("FACTORY", "Game in Ask", "Game$right", "SPLASH")]
    [InlineData("SCALES", "Game in AskSpare", "Game$next", "COLLECT")]
    [InlineData("PICCA", "Kitchen in Sauce", "Kitchen.PourSauce.wanted", "SQUIRT")]
    [InlineData("PICCA", "Kitchen in Serve", "Kitchen.ServeSlices.wanted", "BITE")]
    public void The_tap_right_after_a_press_that_was_broken_off_counts(string game, string ready, string thing, string sound)
    {
        Rng.Seed(1);
        StartGame(game);
        // One script serves all rows: the drag brings a game with things to carry forward to its
        // later state, and the included script does the same where there is a Kitchen.
        PlayToEnd($"""
            repeat until {ready}
              if Game in Ask
                drag Game$next Game$goal
              end
              if Kitchen
                include shared/pizza.play
              end
            end
            wait {thing}
            wait 1
            press {thing}
            """);
        // Just one frame passes between losing the focus and getting it back, so the next tap
        // comes as close as possible behind the broken press. The sound proves that this tap was
        // taken.
        Host.Focus(false);
        Host.Step();
        Host.Focus(true);
        PlayToEnd($"tap InputMT::LastPressed\nhear {sound}");
    }

    /// <summary>
    /// The right thing is made to appear a second time, so that the press falls within its
    /// appearing, 12 frames after the start.
    /// </summary>
    [Theory]
    [InlineData("SPACEPORT", "Ask", "Port/Fill", "DRAG")]
    [InlineData("SUPERHERO", "Play", "Board/Show", "POP")]
    public void A_thing_answers_while_it_still_appears(string game, string state, string appears, string sound)
    {
        StartGame(game);
        PlayToEnd($"wait Game in {state}\nwait 2");
        var thing = Globals.Get<SceneObject>($"{game}/right")!;
        StateMachine.Send(thing, appears);
        Host.Step(12);
        // Silence is checked first, so that the sound heard two frames later can come from the
        // press alone.
        Assert.False(Host.Hears(sound));
        Host.Pointer.Press(Host.PixelOf(thing));
        Host.Step(2);
        Assert.True(Host.Hears(sound));
    }

    /// <summary>
    /// The finger is away for 0.05 second and comes down again where it left, and the thing must
    /// still be held. The text in ready follows the word wait, so the FACTORY row can bring further
    /// lines, which tap the jumper before it is pressed.
    /// </summary>
    [Theory]
    [InlineData("SANDWICH", "Game in Ask", "Plates/*/Seat/*", "@0,400", "Game in Carry")]
    [InlineData("WASHING", "Game in Ask", "Bed/*/* where $thing in Wait", "@0,300", "$thing in Carried")]
    [InlineData("FORMS_COLORS", "Game$next", "Game$next", "@0,300", "$thing in Carried")]
    [InlineData("VODOPROVOD_SC", "Game$next", "Game$next", "@0,300", "$thing in Carried")]
    [InlineData("FACTORY", "Game in Ask\nlet jumper = Game$right\ntap $jumper", "$jumper", "@-300,300", "Game in Carried")]
    public void A_thing_that_the_finger_loses_for_a_moment_is_still_under_it(string game, string ready, string thing, string place,
        string held)
    {
        Rng.Seed(1);
        StartGame(game);
        PlayToEnd($"""
            wait {ready}
            wait 1
            find thing in {thing}
            press $thing
            wait 0.2
            move {place}
            wait 0.1
            release
            wait 0.05
            press {place}
            wait 0.05
            expect {held}
            """);
    }

    /// <summary>
    /// The first guest is dressed in a loop, because after each drag the game either asks for the
    /// next piece or is complete. The last line is the check itself: the script can end only if the
    /// game comes to Teach, although a hat was tapped while the shelves were rolling.
    /// </summary>
    [Fact]
    public void Who_dresses_the_second_guest_while_the_shelves_roll_still_sees_how_to_move_them()
    {
        StartGame("CREATION");
        PlayToEnd("""
            repeat until Game in Complete
              wait Game in Ask|Complete
              if Game in Ask
                drag Game$next $$CREATION/model
                wait 0.6
              end
            end
            tap Shutter
            wait $$Game/Round = 2 and Game in Roll
            find hat in Items/*/SHL* where touchable $hat
            tap $hat
            wait Shelves in Still
            wait Game in Teach
            """);
    }

    /// <summary>
    /// The press script must leave the finger down, or there would be nothing to break off. The 2
    /// seconds after the focus is back give a late reaction time to show before the condition is
    /// checked.
    /// </summary>
    private void BreakOff(string press, string untouched)
    {
        PlayToEnd(press);
        Host.Step(5);
        Host.Focus(false);
        Host.Step(5);
        Host.Focus(true);
        PlayToEnd($"wait 2\nexpect {untouched}");
    }
}
