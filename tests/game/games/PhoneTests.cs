/*
 * Covers the phone game in two ways: single actions are built by hand, given values and driven
 * through Enter and Update, and the whole game is played by script where calls, words and touches
 * work together. Tests of the whole game steer it by writing variables such as calls and letter
 * into its state machine before the step that reads them.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class PhoneTests : GameTest
{
    /// <summary>
    /// The sizes fit a straight line from 768 at an aspect of 1.33 down to 650 at 1.7, flat beyond
    /// both ends. For 1.5 that is 650 + 118 * 0.2 / 0.37 = 713.8.
    /// </summary>
    [Theory]
    [InlineData(1.25f, 768)]
    [InlineData(4 / 3f, 766.9)]
    [InlineData(1.5f, 713.8)]
    [InlineData(16 / 9f, 650)]
    public void The_camera_comes_nearer_in_wide_windows(float aspect, float size) =>
        Assert.Equal(size, QY_PHONE_CAMERAPOSITION.SizeFor(aspect, 1.7f), 0.1);

    [Fact]
    public void The_calling_friend_is_spelled_and_the_masked_one_stays_for_23_seconds()
    {
        const int masked = 4; // its place among the calls
        StartGame("PHONE");
        Host.StepSeconds(0.2f);
        var game = Host.Find("Game").GetComponent<StateMachine>()!;
        // The list of calls is replaced before the friend is chosen, so the masked one is sure to
        // call.
        game.Set("calls", new[] { masked });
        PlayToEnd("wait Game in Choose\ntap @-300,-85\nwait Game in Ask\ntap Game$rightKey\nwait Game in Answer");

        var word = string.Concat(Host.Find("Letters").Transform.Children.Select(letter => letter.GetComponent<RichText>()!.Text));
        var friend = QX_LoadFoodByLang.foodCollection.Find(word[..1])!;
        // The word on the screen uses no-break spaces, which must become plain ones before it can
        // equal the name of the food.
        Assert.Equal(friend.FoodLangName, word.Replace('\u00A0', ' '), ignoreCase: true);
        // The two waits end at 22.8 and 23.2 seconds after Answer begins, one on each side of the
        // 23 seconds.
        Host.StepSeconds(22.8f);
        Assert.Equal("Answer", game.ActiveState);
        Host.StepSeconds(0.4f);
        Assert.NotEqual("Answer", game.ActiveState);
    }

    [Fact]
    public void The_longest_word_fits_on_the_screen_of_the_phone()
    {
        const int middle = -300, halfWidth = 430;
        StartGame("PHONE");
        PlayToEnd("wait Game in Choose\ntap @-300,-85\nwait Game in Ask");
        Host.Find("Game").GetComponent<StateMachine>()!.Set("letter", "U"); // for an upside-down cake
        PlayToEnd("tap Game$rightKey\nwait Game in Answer\nwait 1");

        Transform[] letters = [.. Host.Find("Letters").Transform.Children];
        // The word has 16 signs with its hyphen and space, so those get a place of their own too.
        // The first and last must stand at least 30 units inside the edges, between -700 and 100.
        Assert.Equal(16, letters.Length);
        Assert.InRange(letters[0].Position.x, middle - halfWidth + 30, middle);
        Assert.InRange(letters[^1].Position.x, middle, middle + halfWidth - 30);
    }

    /// <summary>
    /// No count is given here, so the number of keys has to come from the three places of the
    /// array.
    /// </summary>
    [Fact]
    public void All_keys_get_letters_without_a_written_number()
    {
        var deal = new QY_PHONE_LATTERRANDOM { nameFood = "B", arrayRandomLatter = new(["", "Z", ""]) };
        deal.Enter();
        Assert.Equal(3, deal.arrayRandomLatter.Items.Count(letter => letter != ""));
    }

    [Fact]
    public void Keys_keep_their_letters_get_the_wanted_one_and_stay_empty_when_the_alphabet_runs_out()
    {
        var deal = new QY_PHONE_LATTERRANDOM { nameFood = "B", countRandomLatter = 4, langueLatterArray = new(["B", "C", "Z"]) };
        deal.arrayRandomLatter = new(["Z"]);
        // Minus one is no valid place, so reading the keys with it fails unless Enter writes the
        // place of the wanted letter.
        deal.numTrueLatter = -1;
        deal.Enter();
        var keys = deal.arrayRandomLatter.Items;
        Assert.Equal(("Z", "B", 4), (keys[0], keys[deal.numTrueLatter.Value], keys.Count));
        // Three letters cannot fill four keys. The empty key adds nothing to the joined text, so
        // BCZ also proves that no letter was dealt twice.
        Assert.Equal("BCZ", string.Concat(keys.Order()));
    }

    [Fact]
    public void A_key_lights_up_fully_in_its_own_colour_unless_the_graph_wants_another_glow()
    {
        var key = new SceneObject("Key").AddComponent<MeshRenderer>();
        key.SharedMaterial = Assets.Load<Material>("Games/PHONE/Glow");
        key.Material!.Color = Color.Red;
        var light = new QY_PHONE_COLOR { go = key.SceneObject, time = 0.5f };
        light.Enter();
        // Thirty frames are the half second that the light is given.
        for (var frame = 0; frame < 30; frame++)
        {
            Host.Step();
            light.Update();
        }
        Assert.Equal(1, key.Material.GetFloat("_Touch"), 0.05f);
        Assert.Equal(Color.Red, key.Material.Color);
    }

    [Fact]
    public void The_other_hand_does_not_stop_a_list_that_is_being_scrolled()
    {
        AddCamera();
        new SceneObject("Key").AddComponent<BoxCollider2D>().Size = new(200, 200);
        var list = new SceneObject("List");
        var scroll = new QY_PHONE_SCROLL_VI { swapGoFSM = list };
        Host.TouchDown(0, new(100, 100));
        Host.Step();
        // The finger is already down when the action starts, so its place at (100, 100) is where
        // the scrolling begins.
        scroll.Enter();
        Host.TouchMove(0, new(100, 200));
        Host.Step();
        scroll.Update();
        Host.TouchDown(1, new(512, 384));
        Host.TouchMove(0, new(100, 300));
        Host.Step();
        scroll.Update();
        // The finger rose by 200 pixels and the list by 400 units, two for each pixel. The touch
        // on the key in the middle changed neither that nor ended the action.
        Assert.Equal((400, false), (list.Transform.Position.y, scroll.Finished));
    }

    [Fact]
    public void A_hand_that_rests_on_the_book_does_not_pick_a_friend_before_the_tapping_finger()
    {
        StartGame("PHONE");
        PlayToEnd("wait Game in Choose");
        var rested = Camera.Main!.WorldToScreen(new(-300, -85));
        var tapped = Camera.Main.WorldToScreen(new(-300, -440));
        var thirdRow = Host.Find("Book").Transform.GetChild(4).Name;
        // This finger stays down on another friend to the end, so the choice must follow the tap
        // of the second finger alone.
        Host.TouchDown(0, rested);
        Host.Step(5);
        Host.TouchDown(1, tapped);
        Host.Step(5);
        Host.TouchUp(1, tapped);
        Host.Step(2);
        Assert.Equal(thirdRow, Host.Find("Game").GetComponent<StateMachine>()!.Get<string>("letter"));
    }

    [Fact]
    public void A_receiver_that_is_touched_while_it_rings_gets_its_size_back()
    {
        StartGame("PHONE");
        Host.StepSeconds(0.2f);
        var receiver = Host.Find("Receiver");
        receiver.GetComponent<Animation>()!.Play("RINGING");
        // The tap comes while the ringing is changing the size of the receiver, so a touch that
        // only stopped the animation would leave it at a wrong size.
        Host.StepSeconds(1.1f);
        Host.Tap(receiver);
        Host.StepSeconds(1);
        Assert.Equal(1, receiver.Transform.LocalScale.x, 0.001f);
    }
}
