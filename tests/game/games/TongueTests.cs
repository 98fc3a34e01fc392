/*
 * Tests how the tongue game deals its letters, moves its cards and shoots the tongue. The first
 * tests call Enter on one action and read its results. Two groups then cover the shot: some press
 * a finger in the real game, others build a bare head with AddHunter and, where needed, a letter
 * with AddTarget. The bare action belongs to no state machine, so its Update has to be called by
 * hand after each Host.Step. LongestTongue does this for one tap.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class TongueTests : GameTest
{
    [Fact]
    public void A_turn_is_dealt_anew_with_the_right_letter_among_other_capitals()
    {
        // The index of -1 and the old letter are left over from an earlier turn, as it were, and
        // both must be replaced.
        var deal = new QY_TEF_LATTERRANDOM { nameFood = "A", countRandomLatter = 4, numTrueLatter = -1, arrayRandomLatter = new(["Я"]) };
        deal.Enter();
        var letters = deal.arrayRandomLatter.Items;
        Assert.Equal(("A", 4), (letters[deal.numTrueLatter.Value], letters.Distinct().Count()));
        Assert.All(letters, letter => Assert.Matches("^[A-Y]$", letter));
    }

    [Fact]
    public void The_right_letter_comes_to_stand_at_every_place_among_the_others()
    {
        var places = new HashSet<int>();
        // The place is random. If all three are equally likely, the chance that one of them is
        // missing after 100 turns is about 3 * (2/3)^100, which is next to nothing.
        for (var turn = 0; turn < 100; turn++)
        {
            var add = new QY_TEF_Latter_manager { trueChar = "A", arrayLatter = new(["B", "C"]) };
            add.Enter();
            places.Add(add.arrayLatter.Items.IndexOf("A"));
        }
        Assert.Equal([0, 1, 2], places.Order());
    }

    /// <summary>
    /// A length of 4 fills both lists up with their last entries, and a length of 1 cuts them down
    /// to the first. The two lists keep equal lengths, so their entries still belong together.
    /// </summary>
    [Theory]
    [InlineData(4, new[] { 3, 5, 5, 5 }, new[] { 0, 1, 1, 1 })]
    [InlineData(1, new[] { 3 }, new[] { 0 })]
    public void Added_steps_repeat_the_last(int length, int[] letters, int[] extras)
    {
        var add = new QY_CHAMELEON_ArrayAdd { arrayLatter = new([3, 5]), arrayInteractiv = new([0, 1]), needLenghtArray = length };
        add.Enter();
        Assert.Equal(letters, add.arrayLatter.Items);
        Assert.Equal(extras, add.arrayInteractiv.Items);
    }

    /// <summary>
    /// Two of the five are on from the start. Wanting 1 leaves both on, and wanting 9 stops at the
    /// five there are.
    /// </summary>
    [Theory]
    [InlineData(4, 4)]
    [InlineData(1, 2)]
    [InlineData(9, 5)]
    public void Extras_are_only_ever_switched_on(int wanted, int shown)
    {
        SceneObject[] extras = [.. Enumerable.Range(0, 5).Select(i => new SceneObject { ActiveSelf = i < 2 })];
        new QY_CHAMELEON_OTHER_CONTROL { otherGO = new(extras), countActiveGO = wanted }.Enter();
        Assert.Equal(shown, extras.Count(extra => extra.ActiveSelf));
    }

    [Theory]
    [InlineData(3, 2)]
    [InlineData(2, 0)]
    public void After_the_last_letter_the_first_moves_to_the_free_place_or_stays(int places, int goal)
    {
        var group = new SceneObject();
        var first = new SceneObject();
        var last = new SceneObject();
        first.Transform.Parent = group.Transform;
        last.Transform.Parent = group.Transform;
        last.Transform.LocalPosition = Vector3.Right;
        // The last letter was moved before, so it is the first one's turn. Places 0 and 1 are
        // taken; with a third place the goal is 2, and without one it is the letter's own place,
        // 0. The upward vector only shows that the goal was written.
        var choose = new QY_CHAMELEON_RandomMoveLetter { parent = group, oldLetter = last, positionMove = Vector3.Up };
        choose.arrayPositionLetter = new(Enumerable.Range(0, places).Select(i => Vector3.Right * i));
        choose.Enter();
        Assert.Equal((first, Vector3.Right * goal), (choose.oldLetter.Value, choose.positionMove.Value));
    }

    [Fact]
    public void A_flight_swings_forth_and_back_and_ends_on_its_point()
    {
        var card = new SceneObject { Transform = { Position = new(100, 0, 0) } };
        var flight = new QY_TEF_Beziers_Move_Pow3 { sceneObject = card, finishPos = new Vector3(110, 0, 0), timeMove = 1f };
        // Equal limits leave no choice of height. A cubic curve whose two inner points are 4 off
        // the line is 3 * 0.5 * 0.5 * 4 = 3 off it halfway, to either side.
        flight.minHeight = 4f;
        flight.maxHeight = 4f;
        flight.Enter();
        List<Vector3> way = [];
        // The limit of 70 ends the loop if the flight does not finish. One second is 60 steps, so
        // 61 or 62 are expected.
        while (!flight.Finished && way.Count < 70)
        {
            Host.Step();
            flight.Update();
            way.Add(card.Transform.Position);
        }
        // The card is almost at its goal after a third of the time, almost back at the start after
        // two thirds, and then lands exactly.
        Assert.Equal(108.5, way[18].x, 0.1);
        Assert.Equal(3, MathF.Abs(way[30].y), 0.01);
        Assert.Equal(101.5, way[42].x, 0.1);
        Assert.Equal(new(110, 0, 0), way[^1]);
        Assert.InRange(way.Count, 61, 62);
    }

    [Fact]
    public void A_shot_that_goes_on_while_its_state_is_entered_again_does_not_cut_off_the_next_shot()
    {
        StartGame("TONGUE_FOOD");
        PlayToEnd("wait Game in Play\nwait 1");
        var head = Host.Find("Head");
        var tongue = head.Transform.GetChild(0).SceneObject;
        var finger = Camera.Main!.WorldToScreen(new(-200, -430));
        Host.Tap(finger);
        Host.Step(8);
        var machine = head.GetComponent<StateMachine>()!;
        // Switching the machine off and on enters the state again while the first shot is still on
        // its way.
        machine.Enabled = false;
        machine.Enabled = true;
        Host.Step(5);
        Host.Pointer.Press(finger);
        // The finger stays down, so the next shot follows once the first is over. Anything left of
        // the first shot that hides the tongue later would show in the 60 frames below.
        Host.StepUntil(() => !tongue.ActiveSelf);
        Host.StepUntil(() => tongue.ActiveSelf);
        for (var frame = 0; frame < 60; frame++)
        {
            Host.Step();
            Assert.True(tongue.ActiveSelf);
        }
    }

    [Theory]
    [InlineData(0.6f)]
    [InlineData(1.5f)]
    public void The_tongue_of_a_smaller_or_larger_head_reaches_the_finger_too(float headScale)
    {
        StartGame("TONGUE_FOOD");
        PlayToEnd("wait Game in Play\nwait 1");
        var head = Host.Find("Head").Transform;
        head.LocalScale = Vector3.One * headScale;
        var finger = new Vector2(-200, -330);
        Host.Pointer.Press(Camera.Main!.WorldToScreen(finger));
        Host.StepSeconds(1);
        // The tip is measured in world space, so the head's scale must have been allowed for in
        // the length of the shot.
        var tip = (Vector2)head.GetChild(0).GetChild(0).Position;
        Assert.Equal(0, Vector2.Distance(finger, tip), 40f);
    }

    [Fact]
    public void A_finger_that_is_down_when_the_game_opens_gets_a_shot_from_the_mouth()
    {
        StartGame("TONGUE_FOOD");
        // The finger is pressed before the game has made a single step, so the first shot may not
        // rely on anything that is only set up later.
        Host.Pointer.Press(new(350, 100));
        Host.Step();
        var finger = Camera.Main!.ScreenToWorld(new(350, 100));
        var tip = Host.Find("Head").Transform.GetChild(0).GetChild(0);
        for (var frame = 0; frame < 20; frame++)
        {
            Host.Step();
            // Checked in each frame, because a tongue that started in a wrong direction or place
            // could still end at the finger.
            Assert.True(tip.Position.y > finger.y - 30);
        }
        Assert.Equal(finger.x, tip.Position.x, 30f);
    }

    [Fact]
    public void The_first_shot_of_a_character_that_has_become_smaller_is_long_enough()
    {
        var hunt = AddHunter(null);
        var animal = new SceneObject("Animal").Transform;
        // The action was entered at full size, so a length remembered from Enter would be wrong
        // after the shrinking.
        hunt.Owner.Transform.SetParent(animal);
        animal.LocalScale = new(0.5f, 0.5f, 1);
        // Now the head is 200 away from the middle, and its tongue is 200 long.
        Assert.Equal(1.05f, LongestTongue(hunt), 0.01f);
    }

    [Fact]
    public void A_character_that_had_shrunk_to_nothing_shoots_again()
    {
        var hunt = AddHunter(null);
        // The parent stands exactly at the head, so scaling it changes the size of the head but
        // not its place.
        var animal = new SceneObject("Animal") { Transform = { Position = hunt.Owner.Transform.Position } }.Transform;
        hunt.Owner.Transform.SetParent(animal);
        animal.LocalScale = Vector3.Zero;
        // This shot's length does not matter. It only has to leave nothing behind, such as a
        // division by zero, that would spoil the next one.
        LongestTongue(hunt);
        animal.LocalScale = Vector3.One;
        Assert.Equal(1.05f, LongestTongue(hunt), 0.01f);
    }

    /// <summary>
    /// Below the given parent any name is struck; elsewhere "_Butterfly" is and "Flower" is not.
    /// With no parent given, a plain letter is struck too. "Letters" and "Meadow" only choose the
    /// case here and are not names of objects.
    /// </summary>
    [Theory]
    [InlineData("Letters", "B", true)]
    [InlineData("Letters", "_Butterfly", true)]
    [InlineData("Meadow", "_Butterfly", true)]
    [InlineData("Meadow", "Flower", false)]
    [InlineData(null, "B", true)]
    public void The_tongue_strikes_letters_and_decoys_wherever_they_are(string? parentOfLetters, string name, bool isStruck)
    {
        var target = AddTarget(name);
        var letters = parentOfLetters == "Letters" ? target.Transform.Parent!.SceneObject : new SceneObject();
        var hunt = AddHunter(parentOfLetters == null ? null : letters);
        Host.Pointer.Press(Host.PixelOf(target));
        var furthest = 0f;
        for (var frame = 0; frame < 60; frame++)
        {
            Host.Step();
            hunt.Update();
            furthest = MathF.Max(furthest, target.Transform.Position.Magnitude);
        }
        Assert.Equal(isStruck, furthest > 50);
    }

    [Fact]
    public void A_letter_that_is_struck_quickly_again_and_again_stays_at_its_place()
    {
        var letter = AddTarget("B");
        var hunt = AddHunter(letter.Transform.Parent!.SceneObject);
        var furthest = 0f;
        for (var frame = 0; frame < 120; frame++)
        {
            // A press every 15 frames, held for 6, makes eight taps a quarter of a second apart,
            // so a new push may come before the letter is back.
            if (frame % 15 == 0) Host.Pointer.Press(Host.PixelOf(letter));
            if (frame % 15 == 6) Host.Pointer.Release();
            Host.Step();
            hunt.Update();
            furthest = MathF.Max(furthest, letter.Transform.Position.Magnitude);
        }
        Host.StepSeconds(1);
        // A single push moves the letter more than 50; staying under 150 shows that the pushes do
        // not add up.
        Assert.InRange(furthest, 50, 150);
        Assert.Equal(Vector3.Zero, letter.Transform.Position);
    }

    [Fact]
    public void After_a_right_catch_no_eye_follows_the_finger_not_even_in_a_face_that_is_shown_later()
    {
        // "A" is the food that AddHunter asks for, and it stands in the middle of the view, where
        // LongestTongue taps.
        var letter = AddTarget("A");
        var hunt = AddHunter(letter.Transform.Parent!.SceneObject);
        // The face is inactive, so a search that covers only active objects would miss this eye.
        var eye = Child(hunt.Owner, "OtherFace", active: false).AddComponent<Looker>();
        LongestTongue(hunt);
        Assert.Equal(LookerBase.LookModes.Object, eye.lookMode);
    }

    /// <summary>Taps the middle of the view, and returns the greatest scale that the tongue reaches.</summary>
    private float LongestTongue(QY_CHAMELEON_CONTROLER_TONGUE hunt)
    {
        var tongue = hunt.Owner.Transform.GetChild(0);
        var longest = 0f;
        Host.Pointer.Press(Camera.Main!.WorldToScreen(Vector3.Zero));
        for (var frame = 0; frame < 60; frame++)
        {
            Host.Step();
            hunt.Update();
            // Letting go after the first frame makes this a tap, so the tongue goes out and comes
            // back within the 60 frames. That is why the greatest scale is kept and not the last.
            if (frame == 0) Host.Pointer.Release();
            longest = MathF.Max(longest, tongue.LocalScale.y);
        }
        return longest;
    }

    private static SceneObject AddTarget(string name)
    {
        // The collider is on a child, so a hit has to be traced up to the named object. All of it
        // stands at the origin, which lets the tests use the distance from there as the push.
        var target = Child(Child(new SceneObject(), "Flies"), name);
        Child(target, "Card").AddComponent<SphereCollider>().Radius = 200;
        return target;
    }

    /// <summary>
    /// Builds the least that the action needs and enters it. The order of the children matters:
    /// tests reach the tongue and its tip by index. The head is 400 from the middle and the mesh is
    /// 400 long, so a shot to the middle needs a scale of about 1.
    /// </summary>
    private QY_CHAMELEON_CONTROLER_TONGUE AddHunter(SceneObject? letters)
    {
        AddCamera();
        var head = new SceneObject("Head") { Transform = { Position = new(-400, 0, 0) } };
        var tongue = Child(head, "Tongue");
        tongue.Transform.LocalScale = new(1, 0.05f, 1);
        tongue.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(100, 400);
        Child(tongue, "Tip");
        Child(tongue, "Animation");
        var hunt = new QY_CHAMELEON_CONTROLER_TONGUE
        { Owner = head, sceneObject = head, nameFood = "A", coefficientScaleToMove = 12f };
        if (letters) hunt.parentOther = letters;
        // One step gives the new objects their first frame before Enter looks at them.
        Host.Step();
        hunt.Enter();
        return hunt;
    }
}
