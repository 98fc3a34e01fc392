/*
 * Tests the actions of the sweet shop game, first by themselves and then in the running game. A
 * test of a single action builds a few scene objects, sets the action's fields, calls Enter and
 * reads what it left in the scene or in a variable. An action that takes time also needs Host.Step
 * to move the clock, followed by a call of its Update. Where events matter, the action sits in a
 * Graph on a StateMachine, and stepping the host is enough. The last two tests play the game by a
 * script of waits and taps.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class SweetShopTests : GameTest
{
    /// <summary>
    /// The wanted width is set on the box collider alone. The polygon collider is added before it
    /// and keeps its default shape, so an action that measures the object has to choose the box.
    /// </summary>
    private static SceneObject Boxed(float width)
    {
        var thing = new SceneObject("Thing");
        thing.AddComponent<PolygonCollider2D>();
        thing.AddComponent<BoxCollider2D>().Size = new(width, 100);
        return thing;
    }

    /// <summary>
    /// The row is measured against a box 400 wide: 3 * 200 + 2 * 20 = 640, and 640 / 400 = 1.6.
    /// Letters of 50 need only 190, which would give 0.475, but 0.9 is expected, so a box for small
    /// letters stops shrinking there.
    /// </summary>
    [Theory]
    [InlineData(200, 1.6f, false)]
    [InlineData(50, 0.9f, false)]
    [InlineData(200, 1.6f, true)]
    public void The_box_fits_three_letters_and_two_gaps(float letterWidth, float scale, bool isAppearing)
    {
        var gift = new SceneObject("Gift");
        var box = Boxed(400);
        box.Transform.SetParent(gift.Transform);
        var bow = Child(gift, "Bow");
        // The box stands off the origin and has a scale of 3, so the test also shows that the
        // places are centred on the box and that its earlier scale does not enter into the new
        // one.
        box.Transform.Position = new(30, 0, 0);
        box.Transform.LocalScale = new(3, 3, 3);
        SceneObject?[] places = [new("1"), new("2"), new("3")];
        // The child has just tapped the letter.
        var letter = Boxed(letterWidth);
        // The bounce is still running when the action measures the letter. The expected numbers
        // rest on the plain width, so the momentary scale must not count.
        letter.Transform.Bounce();
        Host.StepSeconds(0.1f);
        // In this case Appear is already at work on the same three objects when the action sets
        // their scale. The same numbers are expected as without it, so the size must still hold
        // after both have run.
        if (isAppearing)
            foreach (var thing in new[] { gift, box, bow }) new Appear { target = thing }.Enter();
        new QX_CSF_CreateBoxSize { letter = letter, box = box, boxBow = bow, silhouettes = places, distanceBettwenLetters = 20 }.Enter();
        Host.StepSeconds(1);
        Assert.Equal(scale, box.Transform.LocalScale.x, 0.001f);
        Assert.Equal(0.9f, bow.Transform.LocalScale.x);
        // Neighbouring places are one letter and one gap apart. For a width of 200 that is 30 -
        // 220 = -190, then 30, then 30 + 220 = 250.
        Assert.Equal([10 - letterWidth, 30, 50 + letterWidth], places.Select(place => MathF.Round(place!.Transform.Position.x)));
    }

    /// <summary>
    /// The steps are the way from one quarter to the other, counted as 1 to 4, plus a full round of
    /// 4. From 3 to 1 is -2, which becomes 2 and then 6; from 2 to 2 counts as a whole round, so 8.
    /// The clip's number is the start plus one, so -1 gives Flask_Turn0.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 6, "Flask_Turn2")]
    [InlineData(3, 1, 6, "Flask_Turn4")]
    [InlineData(2, 2, 8, "Flask_Turn3")]
    [InlineData(-1, 0, 5, "Flask_Turn0")]
    public void A_spin_goes_round_more_than_once(int from, int to, int steps, string firstClip)
    {
        var spin = new QX_CSF_FlaskRotateJump { startRotate = from, rotateTo = to, jump = 0 };
        var turn = new QX_CSF_FlaskRotate { startRot = from, storeAnimName = "" };
        spin.Enter();
        turn.Enter();
        Assert.Equal((steps, firstClip), (spin.jump.Value, turn.storeAnimName.Value));
    }

    [Fact]
    public void A_gift_that_turns_about_two_axes_turns_to_the_end()
    {
        var gift = new SceneObject("Gift");
        // Both axes have to arrive before the action finishes. If it stopped when the first one
        // was done, the comparison below would be off by more than 0.3 degrees.
        var turn = new QX_CSF_RotateObject { sceneObject = gift, moveSpeed = 60f, finishRotX = 30f, finishRotZ = 30f };
        turn.Enter();
        for (; !turn.Finished; turn.Update()) Host.Step();
        // The angle between two rotations is compared, because different Euler angles can describe
        // the same rotation.
        Assert.InRange(Quaternion.Angle(gift.Transform.LocalRotation, Quaternion.Euler(30, 0, 30)), 0, 0.3f);
    }

    [Fact]
    public void A_gift_that_is_turned_back_halfway_stands_upright_again()
    {
        var gift = new SceneObject("Gift");
        // Going out and back twice lets an error that each turn leaves behind add up, so that it
        // shows at the end.
        foreach (var angle in new[] { 50, 0, 50, 0 })
        {
            // Each state of a graph has an action of its own.
            var turn = new QX_CSF_RotateObject { sceneObject = gift, moveSpeed = 90f, finishRotX = angle, finishRotY = angle };
            turn.Enter();
            // The number of frames is fixed and Finished is not asked, so a turn may be left
            // through Exit before it reaches its angle. The next action then has to start from
            // whatever rotation it finds.
            for (var frame = 0; frame < 25; frame++)
            {
                Host.Step();
                turn.Update();
            }
            turn.Exit();
        }
        Assert.InRange(Quaternion.Angle(gift.Transform.LocalRotation, Quaternion.Identity), 0, 0.3f);
    }

    [Fact]
    public void A_gift_tells_its_own_machine_when_it_has_turned()
    {
        var machine = new SceneObject("Gift").AddComponent<StateMachine>();
        // The event is given no receiver, so it has to reach the machine that runs the action. No
        // moveSpeed is set either, and the state must still have changed after three steps.
        machine.Graph = new Graph()
            .State("Turn", _ => new QX_CSF_RotateObject { sceneObject = machine.SceneObject, finishRotZ = 90f, sendEvent = "TURNED" })
            .On("TURNED", "Open")
            .State("Open");
        Host.Step(3);
        Assert.Equal("Open", machine.ActiveState);
    }

    [Fact]
    public void A_gift_that_wobbles_can_be_turned_upright()
    {
        var gift = new SceneObject("Gift");
        gift.Transform.LocalEulerAngles = new(0, 0, 10);
        // The wobble also writes the rotation and is still running when the turn begins.
        gift.Transform.Wobble();
        Host.StepSeconds(0.1f);
        var turn = new QX_CSF_RotateObject { sceneObject = gift, moveSpeed = 200f, finishRotZ = 0f };
        turn.Enter();
        for (; !turn.Finished; turn.Update()) Host.Step();
        // Waiting on after the turn has finished would reveal a wobble that goes on and tilts the
        // gift again.
        Host.StepSeconds(1);
        Assert.InRange(Quaternion.Angle(gift.Transform.LocalRotation, Quaternion.Identity), 0, 0.3f);
    }

    /// <summary>
    /// The key "b" stands twice, with 2 and 3, and the first one counts. A key that is missing, or
    /// of another type than the list, leaves -1 in place, and the action finishes all the same.
    /// </summary>
    [Theory]
    [InlineData("b", 2)]
    [InlineData("x", -1)]
    [InlineData(7, -1)]
    public void A_look_up_takes_the_first_match_or_leaves_the_value(object key, int expected)
    {
        // The action writes into this same variable, so the result can be read here after Enter.
        Var<int> value = -1;
        var lookUp = new QX_CSF_DictionaryForMe { keys = new ArrayVar<string>(["a", "b", "b"]), values = new ArrayVar<int>([1, 2, 3]) };
        lookUp.key = key is string text ? new Var<string>(text) : new Var<int>((int)key);
        lookUp.value = value;
        lookUp.Enter();
        Assert.Equal((expected, true), (value.Value, lookUp.Finished));
    }

    [Fact]
    public void A_look_up_takes_lists_that_are_written_in_the_action()
    {
        Var<int> value = -1;
        new QX_CSF_DictionaryForMe { keys = new(["a", "b"]), values = new([1, 2]), key = new Var<string>("b"), value = value }.Enter();
        Assert.Equal(2, value.Value);
        // The variable still holds 2 from the first look-up, so reading 4 proves that the second
        // one wrote to it. Here the keys are numbers instead of text.
        new QX_CSF_DictionaryForMe { keys = new([0.5f, 1]), values = new([3, 4]), key = new Var<float>(1), value = value }.Enter();
        Assert.Equal(4, value.Value);
    }

    /// <summary>
    /// The two windows have aspects of 1024 / 768 = 1.33 and 1365 / 768 = 1.78. The wider one gets
    /// the smaller size, which shows less of the scene, and a lower camera.
    /// </summary>
    [Theory]
    [InlineData(1024, 0, 820)]
    [InlineData(1365, -80, 680)]
    public void The_camera_comes_closer_on_a_wide_window(int width, float y, float size)
    {
        // Starting at 5 makes the expected 0 a value that the action must have set, not one that
        // was there before.
        var camera = AddCamera(y: 5);
        var follower = new SceneObject("Follower");
        camera.Aspect = width / 768f;
        // The null entry must be passed over, while the follower gets the same height as the
        // camera.
        new QX_CSF_CameraAspect { goList = new[] { follower, null } }.Enter();
        Assert.Equal((y, y, size), (camera.Transform.Position.y, follower.Transform.Position.y, camera.Size));
    }

    /// <summary>
    /// The bounds reach from the middle to one edge, so a text that fills its box reaches 0.5 of
    /// the width. With a quarter left free it is 0.5 * 0.75 = 0.375.
    /// </summary>
    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(0.25f, 0.375f)]
    public void A_text_is_sized_to_fill_its_box_less_the_free_share(float free, float reachOfWidth)
    {
        var text = new SceneObject("Text").AddComponent<RichText>();
        text.Text = "W";
        text.BoxSize = new(400, 400);
        text.Rebuild();
        var size = text.FontSize;
        var reach = MathF.Max(text.TextBounds.Max.x, text.TextBounds.Max.y);
        new QX_CSF_Test { goWithTMP = text.SceneObject, weightProcent = free }.Enter();
        // The reach was measured at the old font size, so it is scaled by new size over old size
        // instead of being measured again.
        Assert.Equal(reachOfWidth, reach * text.FontSize / size / text.Area.width, 0.001f);
    }

    /// <summary>
    /// The range itself is outside: at distance 4 of 5 the event comes at once, at exactly 5 it
    /// does not. Without everyFrame the action then finishes; with it, it goes on checking until
    /// the point has moved.
    /// </summary>
    [Theory]
    [InlineData(4, false, "Near")]
    [InlineData(5, false, "Finished")]
    [InlineData(5, true, "Near")]
    public void A_point_within_range_sends_its_event_at_once_or_when_it_comes_near(float x, bool everyFrame, string state)
    {
        var check = new QX_CSF_CheckDistanceV3 { value = new Vector2(x, 0), range = 5f, everyFrame = everyFrame };
        // The point at 50 stays out of range in all cases and comes first in the list, so an
        // action that took the first entry without measuring would end in "Far".
        check.events = [new() { value = new Vector2(50, 0), fsmEvent = "FAR" }, new() { value = Vector2.Zero, fsmEvent = "NEAR" }];
        var machine = new SceneObject("Game").AddComponent<StateMachine>();
        machine.Graph = new Graph().State("Check", _ => check).On("FAR", "Far").On("NEAR", "Near").On("FINISHED", "Finished")
            .State("Far").State("Near").State("Finished");
        Host.Step(2);
        check.value.Value = Vector2.Zero;
        Host.Step(2);
        Assert.Equal(state, machine.ActiveState);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_colour_fade_with_no_time_or_no_material_finishes_at_once(bool drawn)
    {
        var letter = new SceneObject("Letter");
        if (drawn) letter.AddComponent<MeshRenderer>().SharedMaterial = new("KelvoUber/RGBA/TC/Blend: Alpha");
        // No time is set, so even with waitEndChangeColor there is nothing to wait for. Without
        // go, the action works on its Owner.
        var fade = new QX_CSF_LetterMaterial { Owner = letter, color = Color.Red, waitEndChangeColor = true };
        fade.Enter();
        Assert.True(fade.Finished);
        if (drawn) Assert.Equal(Color.Red, letter.GetComponent<MeshRenderer>()!.Material!.Color);
    }

    [Fact]
    public void A_letter_that_is_still_hidden_is_coloured_too_but_not_what_is_switched_off_in_it()
    {
        var letter = new SceneObject("Letter");
        SceneObject[] parts = [letter, Child(letter, "Icing"), Child(letter, "Bow")];
        foreach (var part in parts) part.AddComponent<MeshRenderer>().SharedMaterial = new("KelvoUber/RGBA/TC/Blend: Alpha");
        // The bow is switched off itself, whereas the icing is hidden only because its parent is.
        // The action has to look at each part's own switch, and must not skip everything under a
        // hidden letter.
        parts[2].SetActive(false);
        letter.SetActive(false);
        new QX_CSF_LetterMaterial { Owner = new("Game"), go = letter, color = Color.Red }.Enter();
        Assert.Equal([Color.Red, Color.Red, Color.White], parts.Select(part => part.GetComponent<MeshRenderer>()!.Material!.Color));
    }

    [Fact]
    public void The_colour_fade_of_an_earlier_state_does_not_undo_that_of_a_later_one()
    {
        var letter = new SceneObject("Letter");
        letter.AddComponent<MeshRenderer>().SharedMaterial = new("KelvoUber/RGBA/TC/Blend: Alpha");
        var machine = new SceneObject("Game").AddComponent<StateMachine>();
        // "Red" does not wait for its fade, so "Blue" begins while red still has most of its
        // second to run. Blue is done after 0.1 s, and a red fade that went on would have the last
        // word by the time of the check.
        machine.Graph = new Graph()
            .State("Red", _ => new QX_CSF_LetterMaterial { go = letter, color = Color.Red, timeToChangeColor = 1f }).On("FINISHED", "Blue")
            .State("Blue", _ => new QX_CSF_LetterMaterial { go = letter, color = Color.Blue, timeToChangeColor = 0.1f });
        Host.StepSeconds(2);
        Assert.Equal(Color.Blue, letter.GetComponent<MeshRenderer>()!.Material!.Color);
    }

    [Fact]
    public void Three_letters_that_would_name_a_disease_change_their_order_and_get_costumes_of_their_own_colours()
    {
        StartGame("SWEET_SHOP");
        // The order of packing, S, T, D, is what would spell the word, so the dancers are expected
        // as S, D, T.
        foreach (var letter in "STD")
        {
            // The game asks for the only letter that is not learned yet.
            foreach (var each in LSController.lsSettings.CurrentRatings) each.rating = each.chr == $"{letter}" ? 0 : 20;
            PlayToEnd("wait Game in Ask\ntap Game$sweet\nwait Game in Offer\ntap Game$flask\nwait Game in Packed");
        }
        PlayToEnd("wait Game in Enjoy");
        var troupe = Search.All<Transform>().Single(each => each.Name == "Troupes").Children.Single(each => each.SceneObject.ActiveSelf);
        var sweets = troupe.Children.Select(dancer => dancer.GetComponentInChildren<ThickLetter>()!).ToArray();
        Assert.Equal("SDT", string.Concat(sweets.Select(sweet => sweet.Name)));
        // Each costume must be nearer in colour to its own letter than to the other two. That
        // would fail if the letters changed places and the costumes did not.
        Assert.All(sweets, sweet => Assert.Equal(sweet, sweets.MinBy(other => Distance(ColourOf(other), CostumeOf(sweet)))));
    }

    [Fact]
    public void A_letter_that_is_packed_while_a_tapped_gift_bounces_keeps_its_size()
    {
        StartGame("SWEET_SHOP");
        // Tapping until the state is reached keeps the gift bouncing at the very moment when the
        // letter is put into it. A scale taken over from the bounce would remain on the letter.
        PlayToEnd("""
            wait Game in Ask
            tap Game$sweet
            wait Game in Offer
            tap Game$flask
            wait Game in Pack
            repeat until Game was Packed
              tap Gift/Box
            end
            """);
        Host.StepSeconds(0.5f);
        var packed = Host.Find("Packed").Transform.Children.Single();
        Assert.Equal(Vector3.One, packed.LocalScale);
    }

    private static Color ColourOf(Component thing) => thing.GetComponent<MeshRenderer>()!.Material!.Color;

    /// <summary>
    /// The costume is a sibling of the sweet under the same dancer, and its first child carries the
    /// colour.
    /// </summary>
    private static Color CostumeOf(ThickLetter sweet) =>
        ColourOf(sweet.Transform.Parent!.Children.Single(part => part.Name == "Costume").GetChild(0));

    /// <summary>
    /// Sums the differences of the three channels and leaves alpha out. That is enough to tell
    /// which colour is nearest.
    /// </summary>
    private static float Distance(Color a, Color b) => MathF.Abs(a.r - b.r) + MathF.Abs(a.g - b.g) + MathF.Abs(a.b - b.b);
}
