/*
 * Runs short play scripts against a headless game and checks what the game and the pointer did.
 * The constructor writes the TABLE scene, loads it and keeps the FingerForTests that sits on the
 * scene's Camera object. Play then lets the script and the host take turns, frame by frame, until
 * the script is done, and hands back its failure text or null. FingerForTests closes the circle:
 * it records what the pointer hits and broadcasts PRESSED, which takes the scene's state machine
 * from Ask to Judge. A tap in a script thus moves the game, and the script can read the result.
 */
namespace Kelvo.Engine.Tests;

public sealed class PlayScriptTests : HeadlessTest
{
    private readonly FingerForTests finger;

    public PlayScriptTests()
    {
        // Lid reaches from -530 to -330 and lies nearer to the camera than Red, which reaches from
        // -500 to -300, so only a strip 30 units wide at Red's right edge stays uncovered. Far is
        // outside the window and Hidden is inactive. Other tests rely on these numbers.
        Author("scenes/TABLE.yaml", """
            - { name: Camera, tag: MainCamera, at: [0, 0, -1000], with: { Camera: {}, FingerForTests: {} } }
            - name: Cups
              children:
                - { name: Red, at: [-400, 0], with: { BoxCollider2D: { size: [200, 200] } } }
                - { name: Blue cup, at: [400, 0], with: { BoxCollider2D: { size: [200, 200] } } }
                - { name: Far, at: [9000, 0] }
                - { name: Hidden, active: false }
            - { name: Lid, at: [-430, 0, -5], with: { BoxCollider2D: { size: [200, 300] } } }
            - name: Game
              with:
                StateMachine:
                  variables: { score: 0, cups: { kind: array of object, value: [/Cups/Red, /Cups/Blue cup] }, cup: { kind: object } }
                  states:
                    Choose:
                      do:
                        - ArrayItem: { array: $cups, shuffle: true, index: 0, get: $cup }
                        - Delay: { seconds: 0.5 }
                      on: { FINISHED: Ask }
                    Ask: { on: { PRESSED: Judge } }
                    Judge:
                      do:
                        - Calculate: { store: $score, left: $score, add: 1 }
                        - Compare: { left: $score, right: 3, equal: WON, less: MORE }
                      on: { WON: Won, MORE: Choose }
                    Won: {}
            """);
        // The finger exists only once the scene is loaded, so the search has to come after this.
        Host.Load("TABLE");
        finger = Search.First<FingerForTests>()!;
    }

    private string? Play(string text)
    {
        using var script = new PlayScript(text, "a.play");
        // The script goes first in each frame, so its input is there when the host steps. The loop
        // ends right after a NextFrame, without a step behind it.
        for (script.NextFrame(); !script.Done; script.NextFrame()) Host.Step();
        return script.Failure;
    }

    [Fact]
    public void A_script_wins_random_rounds_by_reading_the_game()
    {
        // The cup is stored in $wanted before the tap, because the press leads through Judge back
        // to Choose, where the game picks another cup. Game$cup may therefore have changed by the
        // time the press is compared.
        Assert.Null(Play("""
            repeat until Game in Won
              wait Game in Ask
              find cup in Cups/* where $cup != Game$cup and touchable $cup
              expect Game$cups has $cup
              let wanted = Game$cup
              tap Game$cup
              if Camera.FingerForTests.Pressed[-1] != $wanted
                tap Nowhere
              end
            end
            expect Game was Judge and Game$score = 3
            """));
        // One press scores one point and the third point sends WON, so a fourth entry would mean a
        // tap that missed its cup or its moment.
        Assert.Equal(3, finger.Pressed.Count);
    }

    /// <summary>
    /// A condition holds if a script with that single expect ends without failure. Index 7 is
    /// beyond the two cups and reads as none. An unknown state or variable fails the script even
    /// behind "no", so a typing error cannot pass as true.
    /// </summary>
    [Theory]
    [InlineData("Cups/*.count = 3", true)]
    [InlineData("Game$cups[0] = Game$cup", true)]
    [InlineData("Game$cups[1] = Game$cup", false)]
    [InlineData("Game$cups[7]", false)]
    [InlineData("Game$cups[7] > 5", false)]
    [InlineData("Game$cups[7] = none", true)]
    [InlineData("\"Blue cup\".Transform.Position.x > 399.5", true)]
    [InlineData("Game$cup/parent = Cups", true)]
    [InlineData("Camera.FingerForTests.Prices[\"a.b\"] = 5", true)]
    [InlineData("Game.Delay.seconds = 0.5", true)]
    [InlineData("Screen::Width = 1024", true)]
    [InlineData("Red near Lid 31 and no Red near Lid 29", true)]
    [InlineData("Hidden or Game$score or Camera.FingerForTests.LastPress", false)]
    [InlineData("Game in Ask|Choose", true)]
    [InlineData("Game was Won", false)]
    [InlineData("no Game in Typo", false)]
    [InlineData("no Game$typo", false)]
    public void Conditions(string condition, bool holds) => Assert.Equal(holds, Play($"expect {condition}") == null);

    [Fact]
    public void A_drag_passes_all_its_places_and_a_hold_lasts()
    {
        Assert.Null(Play("drag @0,0 Lid@0,300 \"Blue cup\""));
        // The origin is the middle of the window, at (512, 384), and a pixel is two units.
        Assert.Contains(finger.Path, p => Vector2.Distance(p, new(512 - 215, 384 + 150)) < 0.1f);
        // Blue cup is 400 units right of the origin, which makes 512 + 200 = 712 pixels.
        Assert.Equal(0, Vector2.Distance(new(712, 384), finger.Path[^1]), 0.1f);
        finger.Path.Clear();
        Assert.Null(Play("hold Red for 1"));
        // The finger notes one place for each frame with the button held; 61 places have 60 frames
        // between them, one second.
        Assert.Equal(61, finger.Path.Count);
    }

    /// <summary>
    /// The shown stroke runs from 412 to 612 pixels. The clumsy case needs two strokes, has to end
    /// near the middle and may be up to 17.5 pixels off.
    /// </summary>
    [Theory]
    [InlineData("follow", 612, 0.1)]
    [InlineData("follow clumsily\nfollow clumsily", 512, 17.5)]
    public void A_follower_draws_what_a_hand_in_the_game_has_drawn(string text, float end, float miss)
    {
        using var script = new PlayScript(text, "a.play");
        while (!script.Done)
        {
            // A new stroke is shown only when the last one has been taken up and the pointer is
            // up, so it never replaces one that is still being drawn.
            if (!ShownMove.IsNew && !Input.MouseHeld()) ShowStroke();
            script.NextFrame();
            Host.Step();
        }
        Assert.Null(script.Failure);
        Assert.InRange(Vector2.Distance(new(412, 384), finger.Path[0]), 0, miss);
        Assert.InRange(Vector2.Distance(new(end, 384), finger.Path[^1]), 0, miss);
    }

    /// <summary>The hand goes through the middle of the window, 100 pixels to either side.</summary>
    private static void ShowStroke()
    {
        var hand = new SceneObject("Hand");
        hand.Transform.Position = new(-200, 0);
        ShownMove.Begin(hand);
        while (hand.Transform.Position.x < 200)
        {
            hand.Transform.Position += new Vector3(10, 0);
            ShownMove.GoOn(hand);
        }
        ShownMove.End();
    }

    [Fact]
    public void A_scene_with_a_blank_in_its_name_opens()
    {
        Author("scenes/RED ROOM.yaml", "- { name: Lamp }");
        Assert.Null(Play("open \"RED ROOM\"\nscene \"RED ROOM\""));
    }

    [Theory]
    [InlineData("drum 2", 3)]
    [InlineData("random 2 Cups/*", 1)]
    public void Wild_input_leaves_nothing_pressed(string command, int fingers)
    {
        Assert.Null(Play(command));
        // Play stops without a step after the script's last frame; this one lets the last releases
        // arrive before touches are counted.
        Host.Step();
        Assert.True(finger.MostTouches >= fingers);
        Assert.Equal(0, Input.TouchCount);
    }

    [Theory]
    [InlineData("tap Red\npatience 1\nwait Game in Won", "a.play:3:", "Game: Ask  $score=0", "PRESSED at Game in Choose")]
    [InlineData("patience 1\ntap Far", "a.play:2:", "not in the window")]
    [InlineData("if Ghost\n  jump\nend", "a.play:2:", "no command")]
    [InlineData("wait 1\nrepeat 2\n  tap Red", "a.play:2:", "\"end\" is missing")]
    [InlineData("let reach = 9000\neach cup in Game$cups where $cup near Red $reach\n  let reach = wide\nend", "a.play:2:", "no number")]
    public void A_failure_tells_where_and_why(string script, params string[] parts)
    {
        var failure = Play(script);
        Assert.All(parts, part => Assert.Contains(part, failure));
    }
}

/// <summary>Notes what the pointer does and tells the game of each press.</summary>
public sealed class FingerForTests : Script
{
    /// <summary>
    /// Holds one entry for each press, null where the ray hit nothing.
    /// </summary>
    public List<SceneObject?> Pressed { get; } = [];
    public List<Vector2> Path { get; } = [];
    /// <summary>
    /// The dot in the key shows that a script takes a quoted key whole and not as a path.
    /// </summary>
    public Dictionary<string, int> Prices { get; } = new() { ["a.b"] = 5 };
    public int MostTouches { get; private set; }
    /// <summary>
    /// Stays 0 until the first press, which a script's condition takes as false.
    /// </summary>
    public double LastPress { get; private set; }

    protected override void OnUpdate()
    {
        MostTouches = Math.Max(MostTouches, Input.TouchCount);
        // Stands before the return below, so frames in which the pointer is merely held are noted
        // too.
        if (Input.MouseHeld()) Path.Add(Input.MousePosition);
        if (!Input.MousePressed()) return;
        LastPress = Time.Now;
        Pressed.Add(Physics.Raycast(Camera.Main!.ScreenRay(Input.MousePosition), out var hit) ? hit.SceneObject : null);
        // The press is noted before the broadcast, so whatever reacts to PRESSED already finds it
        // in Pressed.
        StateMachine.Broadcast("PRESSED");
    }
}
