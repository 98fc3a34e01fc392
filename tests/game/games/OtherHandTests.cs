/*
 * Puts two fingers on the screen and checks which one the game obeys. A play script first brings
 * the game to the wanted state, then touches are sent by finger number, and stepping the host lets
 * the game read them. Some tests compare InputMT.mousePosition with the pixel of one finger;
 * others look at the game's state, the parent of a held thing or the lines that are heard. Points
 * are mostly written in world units, and Pixel needs the main camera of a started scene to convert
 * them.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Calligraphy;
using Kelvo.ToolKit.Pipes;

namespace JollyDish.Tests.Games;

/// <summary>While one finger pulls, rubs or draws, a child may touch the screen with the other hand.</summary>
public sealed class OtherHandTests : GameTest
{
    /// <summary>
    /// The first finger goes from (x, y) to (toX, toY), and the other one lands at (otherX, otherY)
    /// while the first is halfway.
    /// </summary>
    [Theory]
    [InlineData("WASHING", "wait $$WASHING/muddy", -385, -150, -385, 50, 575, 42)]
    [InlineData("PICCA", "wait Kitchen in Roll", 0, -250, 0, 50, -700, 100)]
    [InlineData("PICCA", "repeat until Kitchen in Cut\ninclude shared/pizza.play\nend", -600, 0, -300, 0, 0, -100)]
    [InlineData("PHOTOROBOT", "wait Game$portrait/1 in Rest", 300, 250, -100, 250, 0, -350)]
    [InlineData("COLOURING", "wait Game in Choose\ntap Game$next\nwait Game in Paint", -100, 0, 100, 0, 100, -150)]
    public void It_does_not_take_over(string scene, string before, float x, float y, float toX, float toY, float otherX, float otherY)
    {
        Begin(scene, before);
        Slide(new(x, y), new(toX, toY), new(otherX, otherY));
    }

    /// <summary>
    /// Here the resting hand comes first, as finger 1, and even slides 100 units to the left.
    /// Finger 2 then lands on the tool and must become the pointer, although finger 1 is never
    /// lifted.
    /// </summary>
    [Theory]
    [InlineData("FUN_KITCHEN", "wait Knife", "Knife")]
    [InlineData("PICCA", "repeat until Kitchen in Cut\ninclude shared/pizza.play\nend", "Cutter")]
    [InlineData("TRACING", "wait Game in Trace and Paper/Handle", "Handle")]
    [InlineData("WASH_STATION", "wait Letter.PipeFigure.Current.WaitsForFinger", "Handle")]
    [InlineData("GAS_STATION", "wait Game in Choose\ntap Fuels/notes\nwait Letter.PipeFigure.Current.WaitsForFinger", "Handle")]
    [InlineData("CAKE", "wait Game in Wait", "Bag")]
    [InlineData("COLOURING", "wait Game in Choose\ntap Game$next\nwait Game in Paint", "Easel")]
    [InlineData("FUN_KITCHEN", "wait Knife", "Knife", -150, 0)]
    [InlineData("PICCA", "repeat until Kitchen in Cut\ninclude shared/pizza.play\nend", "Cutter", -200, 0)]
    [InlineData("COLOURING", "wait Game in Choose\ntap Game$next\nwait Game in Paint", "Easel", 0, 150)]
    public void It_may_rest_on_the_screen_and_slide_before_a_stroke_begins(
        string scene, string before, string tool, float x = -300, float y = -500)
    {
        Begin(scene, before);
        Vector2 start = Host.Find(tool).Transform.Position;
        Host.TouchDown(1, Pixel(new(x, y)));
        Host.Step(3);
        Host.TouchMove(1, Pixel(new(x - 100, y)));
        Host.StepSeconds(1);
        Host.TouchDown(2, Pixel(start));
        Host.Step(3);
        // The tool is pulled to the point mirrored through the origin, far from finger 1, so the
        // final comparison shows which finger is followed.
        Host.TouchMove(2, Pixel(-start));
        Host.Step(2);
        Assert.Equal(Pixel(-start), (Vector2)InputMT.mousePosition);
    }

    /// <summary>
    /// Finger 1 swings between x = -100 and x = -100 + move for 20 strokes of 5 frames. Swings of
    /// 10 units count as painting and keep the crayon; swings of 2 units count as trembling and
    /// lose it to finger 2.
    /// </summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(2, false)]
    public void It_takes_the_crayon_from_a_finger_that_only_trembles_but_not_from_one_that_goes_on_with_a_small_spot(float move, bool keeps)
    {
        Begin("COLOURING", "wait Game in Choose\ntap Game$next\nwait Game in Paint");
        Vector2 spot = new(-100, 0), other = new(100, -150);
        Host.TouchDown(1, Pixel(new(-200, 0)));
        Host.Step(3);
        for (var stroke = 0; stroke < 20; stroke++)
        {
            Host.TouchMove(1, Pixel(spot + new Vector2(stroke % 2 * move, 0)));
            Host.Step(5);
        }
        Host.TouchDown(2, Pixel(other));
        Host.Step(3);
        // The fingers are on opposite sides of the middle, finger 1 on the left, so a pointer left
        // of the middle still belongs to finger 1.
        Assert.Equal(keeps, InputMT.mousePosition.x < Pixel(Vector2.Zero).x);
    }

    /// <summary>
    /// The first hand slides 300 units up, but over the bare table. That must not count as work
    /// with the pin, so the finger that lands on the pin gets the pointer.
    /// </summary>
    [Fact]
    public void It_takes_the_rolling_pin_although_the_first_hand_has_slid_over_the_table()
    {
        Begin("PICCA", "wait Kitchen in Roll");
        var pin = Host.PixelOf(Host.Find("Pin"));
        Host.TouchDown(1, Pixel(new(-600, -300)));
        Host.Step(3);
        Host.TouchMove(1, Pixel(new(-600, 0)));
        Host.Step(3);
        Host.TouchDown(2, pin);
        Host.Step(3);
        Assert.Equal((Vector2)pin, (Vector2)InputMT.mousePosition);
    }

    [Fact]
    public void It_does_not_break_off_a_stroke_of_cream()
    {
        Begin("CAKE", "wait Game in Wait");
        Vector2 start = Host.Find("Bag").Transform.Position;
        // The other finger lands 200 units to the right of the bag, while the first one has drawn
        // half of its 100 units upwards.
        Slide(start, start + new Vector2(0, 100), start + new Vector2(200, -50));
    }

    [Fact]
    public void It_does_not_break_off_the_flow_of_water()
    {
        Begin("GAS_STATION", "wait Game in Choose\ntap Fuels/notes\nwait Letter.PipeFigure.Current.WaitsForFinger");
        var way = Host.Find("Letter").GetComponent<PipeFigure>()!.WayAhead;
        // Slide goes in a straight line from point 0 to point 5 of the way, so the pipe needs at
        // least six points and its first stretch must be nearly straight for the water to follow.
        Slide(way[0], way[5], way[0] + new Vector2(150, -200));
    }

    [Fact]
    public void It_may_rest_on_the_paper_when_a_traced_stroke_is_let_go_halfway()
    {
        Begin("TRACING", "wait Game in Trace and Paper/Handle\nwait 2");
        var way = Host.Find("Paper").GetComponent<LetterTracingHost>()!.Way;
        Host.TouchDown(1, Pixel(way[0]));
        Host.Step(3);
        // The second finger lands before the tracing goes on and stays down after finger 1 is
        // lifted at the third point. If the pointer jumped to it at that moment, the stroke would
        // seem to run off the letter and WRONG would be heard.
        Host.TouchDown(2, Pixel(new(-400, -430)));
        foreach (var point in way[..3])
        {
            Host.TouchMove(1, Pixel(point));
            Host.Step(5);
        }
        Host.TouchUp(1, Pixel(way[2]));
        Host.Step(3);
        Assert.False(Host.Hears("WRONG"));
    }

    [Fact]
    public void It_does_not_bring_a_held_slice_to_the_guest_that_it_touches()
    {
        // The script serves one slice to the first guest, so that this guest is already fed when
        // the second finger touches him. A slice that jumped there from the first finger would be
        // refused with WRONG.
        Begin("PICCA", """
            repeat until Kitchen in Serve
              include shared/pizza.play
            end
            wait Kitchen.ServeSlices.wanted
            drag Kitchen.ServeSlices.wanted Guests/*[0]
            wait 3
            """);
        var fedGuest = Host.Find("Guests").Transform.GetChild(0);
        Host.TouchDown(1, Host.PixelOf(Host.Find("Slice")));
        Host.Step(5);
        Host.TouchDown(2, Host.PixelOf(fedGuest.SceneObject));
        Host.Step(10);
        Assert.False(Host.Hears("WRONG"));
    }

    [Fact]
    public void It_does_not_bring_a_held_piece_of_fruit_to_the_blender_that_it_touches()
    {
        Begin("FUN_KITCHEN", """
            repeat until Game$meal in Share
              include shared/fruit.play
            end
            wait $$FUN_KITCHEN/next
            """);
        var piece = Globals.Get<SceneObject>("FUN_KITCHEN/next")!;
        // The parent is remembered before the touch, because a piece that went to the blender
        // would no longer hang under it.
        var slices = piece.Transform.Parent;
        Host.TouchDown(1, Host.PixelOf(piece));
        Host.Step(5);
        Host.TouchDown(2, Host.PixelOf(Host.Find("Blender")));
        Host.StepSeconds(1);
        Assert.Equal(slices, piece.Transform.Parent);
    }

    [Theory]
    [InlineData("CREATION", "Tell")]
    [InlineData("FACTORY", "Told")]
    public void It_may_rest_on_the_screen_before_the_voice_says_what_to_do(string scene, string state)
    {
        StartGame(scene);
        Host.StepSeconds(1);
        // This finger is never lifted, so the game has to reach the state with a touch held all
        // the time.
        Host.TouchDown(1, Pixel(new(-300, -700)));
        PlayToEnd($"wait Game was {state}");
    }

    /// <summary>
    /// Strokes are painted until the button shows, which takes long and needs the greater patience.
    /// Finger 1 then stays on the button while finger 2 touches the easel, and the game must not
    /// leave Paint.
    /// </summary>
    [Theory]
    [InlineData("HangBack")]
    [InlineData("Done")]
    public void It_may_rest_on_a_button_beside_the_picture_that_the_first_hand_paints(string button)
    {
        Begin("COLOURING", $"""
            patience 600
            wait Game in Choose
            tap Game$next
            wait Game in Paint
            repeat until {button}
              drag Game$page.ColouringPage.NextStroke for 2
              wait Game$page.ColouringPage.sheet.CompletenessIsCalculated
            end
            """);
        Host.TouchDown(1, Host.PixelOf(Host.Find(button)));
        Host.StepSeconds(0.5f);
        Host.TouchDown(2, Host.PixelOf(Host.Find("Easel")));
        Host.StepSeconds(0.5f);
        PlayToEnd("expect Game in Paint");
    }

    [Fact]
    public void It_may_rest_on_the_screen_while_nobody_takes_another_picture_and_the_next_game_comes()
    {
        Begin("COLOURING", "include win/COLOURING.play\nwait Game in Linger");
        Host.TouchDown(1, Pixel(new(-1000, -620)));
        // The finger from the line before is still down, so a held touch must not keep the game in
        // Linger.
        PlayToEnd("patience 90\nwait Game in Leave");
    }

    [Fact]
    public void It_may_rest_on_the_screen_during_a_long_ride_and_the_voice_asks_for_nothing()
    {
        // The wagon is filled with right answers until the ride of round 3 begins. The finger then
        // rests through the ride until Game arrives, and WHO must not be heard.
        Begin("ROLLER_COASTER", """
            repeat until Game in Ride and $$Game/Round = 3
              wait 0.3
              if Game in Play
                drag Game$right $$ROLLER_COASTER/wagon
              end
            end
            """);
        Host.TouchDown(1, Pixel(new(-300, -700)));
        PlayToEnd("wait Game in Arrive\nexpect no heard WHO");
    }

    /// <summary>
    /// The half second after the script lets things settle before a test reads their positions or
    /// touches them.
    /// </summary>
    private void Begin(string scene, string before)
    {
        StartGame(scene);
        PlayToEnd(before + "\nwait 0.5");
    }

    /// <summary>The first finger pauses halfway, and the second one lands. The pointer must stay with the first finger.</summary>
    private void Slide(Vector2 from, Vector2 to, Vector2 other)
    {
        Host.TouchDown(1, Pixel(from));
        Host.Step(3);
        for (var frame = 1; frame <= 20; frame++)
        {
            Host.TouchMove(1, Pixel(Vector2.Lerp(from, to, frame / 20f)));
            Host.Step();
            // Only frame 10 goes on to the pause and the second touch. The pause matters because a
            // finger that stands still is the likeliest to lose the pointer, and the ten frames
            // left show that it still leads.
            if (frame != 10) continue;
            Host.StepSeconds(0.3f);
            Host.TouchDown(2, Pixel(other));
        }
        Assert.Equal(Pixel(to), (Vector2)InputMT.mousePosition);
    }

    /// <summary>
    /// The camera is looked up at each call, so this works only after a scene with a main camera
    /// has started.
    /// </summary>
    private static Vector2 Pixel(Vector2 point) => Camera.Main!.WorldToScreen(point);
}
