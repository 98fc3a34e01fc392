/*
 * Tests the script language of ScenarioPlayer: the frame in which each line runs, jumps,
 * conditions, variables, macros and errors, and what is undone when a scene ends. The constructor
 * collects what scripts print as text@frame, and Play starts a script, steps some frames and
 * returns the collection as one line. Frames are counted from begin, the first frame in which the
 * script can run. Tests of time and volume look at the global state afterwards, since scripts
 * change it for the whole game.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Scenarios;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Scenario;

public sealed class ScenarioPlayerTests : GameTest
{
    private readonly List<string> told = [];
    private int begin;

    public ScenarioPlayerTests()
    {
        EngineConsole.Written += line =>
        {
            // The prefix of the script under test is cut, so its lines appear bare, while those of
            // another player or thread keep a name in front. Errors are of another kind and do not
            // get in here.
            if (line.Kind == LineKind.Log) told.Add($"{line.Text.Replace("Player: ", "")}@{Time.FrameCount - begin}");
        };
        Host.Step();
    }

    /// <summary>Runs the script and returns what it printed, each with the frame, and its errors.</summary>
    private string Play(string script, int frames = 5, params EngineObject[] objects)
    {
        Start("Player", script, objects);
        // The script has its first turn in the next frame, so that one is number 0 and "a@0" means
        // without delay.
        begin = Time.FrameCount + 1;
        Host.Step(frames);
        return string.Join(' ', told);
    }

    /// <summary>
    /// The name becomes the prefix of what the script prints, so a second script needs a name other
    /// than "Player" to be told apart.
    /// </summary>
    private static ScenarioPlayer Start(string name, string script, params EngineObject[] objects) =>
        new SceneObject(name).AddComponent<ScenarioPlayer>(player =>
        {
            player.UseBracketComments = true;
            player.source_code = new() { lines = script.Split('\n'), objects = objects };
        });

    /// <summary>
    /// At 60 frames a second "wait 0.1" takes six frames, and "wait 0" takes one. A repetition of
    /// nested after a wait takes another, hence x at 0, 2 and 4. After a line, "&lt;" goes on to
    /// the next repetition, "&gt;" leaves the nested block, and "^" ends the thread, so "print a"
    /// still runs beside thread t. With "goto loop" the third pass falls into the next frame. Zero
    /// times -10 must print as 0 without a sign.
    /// </summary>
    [Theory]
    [InlineData("print a\nprint b", "a@0 b@0")]
    [InlineData("wait 0.1\nprint a\nprint b", "a@6 b@6")]
    [InlineData("timescale 1e30\nwait 1\nprint a", "a@1")]
    [InlineData("nested 3\n print x\n wait 0", "x@0 x@2 x@4")]
    [InlineData("nested 0\n print x\nprint y", "x@0 y@0")]
    [InlineData("print \"hi\"\nunknown\n\nprint y", "y@0")]
    [InlineData("print two (was [n] := 1)\nprint y", "two@0 y@0")]
    [InlineData("wait (a long) 0\nprint y", "y@1")]
    [InlineData("[x] :== b)\n(a := [x]\nprint y", "y@0")]
    [InlineData("goto here\nhere macro tell (of the things) [n]\n print the [n]\ntell 5", "the 5@0")]
    [InlineData("nested 2\n print a <\n print b\nprint c", "a@0 a@0 c@0")]
    [InlineData("nested -1\n if 1\n  if 1 = 1\n   print ok >\n print never\nprint after", "ok@0 after@0")]
    [InlineData("nested\n wait 0 ^\n print never\nprint never", "")]
    [InlineData("print a\nnested\n print b ^\nprint never", "a@0 b@0")]
    [InlineData("nested\n if 1 ^\n  print a <\nprint never", "a@0")]
    [InlineData("nested thread=t\n print b ^\n print never\nprint a\nwait 0\nprint c", "a@0 Player (t): b@0 c@1")]
    [InlineData("goto there\nprint never\nif 1\n there\n print never\nnested\n there print b\nprint c", "b@0 c@0")]
    [InlineData("there print a\nwait 0\nprint b\ngoto there2:2 loop\nprint never\nthere2 print c", "b@1 c@1")]
    [InlineData("[n] := 0\n[n] := [n] * -10\nprint [n]", "0@0")]
    [InlineData("[n] := 0\nthere\n[n] := [n] + 1\nprint [n]\nif [n] < 3\n goto there loop", "1@0 2@0 3@1")]
    public void Lines_run_in_their_frames(string script, string expected) =>
        Assert.Equal(expected, Play(script, 8));

    /// <summary>
    /// "=" compares numbers where both sides are numbers, so 2 equals 2.0, while "==" compares the
    /// texts. A condition without an operator or a second side does not hold.
    /// </summary>
    [Theory]
    [InlineData("2 = 2.0", true)]
    [InlineData("2 == 2.0", false)]
    [InlineData("a != b", true)]
    [InlineData("3 <= 2", false)]
    [InlineData("x", false)]
    [InlineData("x =", false)]
    public void Conditions_compare_texts_or_numbers(string condition, bool holds) =>
        Assert.Equal(holds ? "yes@0" : "", Play($"if {condition}\n print yes"));

    /// <summary>
    /// There is no precedence: 2 + 3 * 4 is (2 + 3) * 4 = 20. A number without an operator before
    /// it is added, so 1 + 2 3 gives 6. After ":==" the text is kept with its leading space. The
    /// long fraction arises because 0.1 and 0.2 are rounded to single precision before they are
    /// added. A doubled space turns the line into plain text, and a "$" after the name leaves the
    /// variable unset.
    /// </summary>
    [Theory]
    [InlineData("[n] := 2 + 3 * 4", "20")]
    [InlineData("[n] := 7", "7")]
    [InlineData("[n] := 1 + 2 3", "6")]
    [InlineData("[n] := hello 05", "hello 5")]
    [InlineData("[n] :== 1 + 2", " 1 + 2")]
    [InlineData("[n] := 0.1 + 0.2", "0.300000004470348")]
    [InlineData("[n] := 3 +  4", "3 +  4")]
    [InlineData("[n]$ := 1", "none")]
    public void Assignments_calculate_from_left_to_right(string line, string expected)
    {
        Play(line);
        Assert.Equal(expected, ScenarioPlayer.GetVar("n", "none", true));
    }

    [Fact]
    public void A_variable_without_a_name_is_none() => Assert.Equal("abc@0", Play(":= 5\n$ := 5\nprint abc"));

    [Fact]
    public void Macros_take_parameters_and_objects()
    {
        var thing = new SceneObject("Thing");
        // "tell 5 x" fills both parameters. "tell" alone uses the default 2 and leaves [m] empty.
        // In the last call the mark at the end is an object, which {} stands for inside the macro.
        var script = "macro tell [n]=2 [m]\n print [n][m] {}\ntell 5 x\ntell\ntell 1 \u0003&object=0\u0002";
        Assert.Equal("5x@0 2@0 1 Thing@0", Play(script, 5, thing));
    }

    [Fact]
    public void An_object_variable_binds_the_line_that_names_it()
    {
        var body = new SceneObject("Body");
        // Armchair comes first, so a search that is content with the beginning of a name would
        // find the wrong child.
        foreach (var name in (string[])["Armchair", "Arm"]) Child(body, name);
        Assert.Equal("now Body/Arm@0 Player@0 gone@0",
            Play("\u0003&object=0\u0002{arm} := Arm\nprint now {arm}\ngetscenario me 0\nprint {me}\nprint gone {nobody}", 5, body));
    }

    [Theory]
    [InlineData("throw_error oops\nprint never", "oops")]
    [InlineData("macro again\n again\nagain", "inside each other")]
    [InlineData("macro more\n nested thread=x\n  more\nmore", "threads")]
    public void An_error_ends_its_thread_and_no_other(string script, string error)
    {
        // This script must start before Play, which does the stepping. Each of its three rounds
        // takes a frame for the wait and one for the repetition, so the last "alive" is printed in
        // frame 5, which shows that it ran to its end despite the error.
        Start("Other", "nested 3\n wait 0\nprint alive");
        Play(script, 8);
        Assert.Contains(error, Host.Errors[0]);
        Assert.Contains("Other: alive@5", told);
        Assert.DoesNotContain("never", string.Join(' ', told));
    }

    [Fact]
    public void Time_stands_still_until_another_script_starts()
    {
        // A negative timescale stops time, so even "wait 0" does not end within ten frames. The
        // step of the physics must stay above zero although the script asks for 0.
        Play("fixedstep 0\ntimescale -1\nwait 0\nprint on", 10);
        Assert.Empty(told);
        Assert.True(Time.PhysicsStep > 0);
        // Even an empty script sets time going again, and the first one then gets past its wait.
        Start("Other", "");
        Host.Step(3);
        Assert.Single(told);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_script_stops_time_and_silences_the_game_for_its_own_scene_only(bool isDestroyedBefore)
    {
        // The music starts from 0 and the other volumes from 1, so the check at the end tells a
        // return to the earlier value from a reset to 1.
        Audio.MusicVolume = 0;
        // The master volume is changed twice, and what must come back is the 1 from before the
        // first change, not the 0.5 in between.
        Play("fixedstep 0.1\nmastervolume 0.5\nmastervolume 0\nsoundvolume 0\nvoicevolume 0\nmusicvolume 1\ntimescale", 2);
        // Destroying the player undoes nothing by itself: the values hold until the next scene is
        // loaded, and they are restored even though the player is gone.
        if (isDestroyedBefore) EngineObject.DestroyNow(Search.Find("Player")!);
        Assert.Equal((0, 0.1f), (Time.Scale, Time.PhysicsStep));
        Assert.Equal((0, 0, 0, 1), Volumes());
        Host.Load("TEXT");
        Assert.Equal((1, 0.02f), (Time.Scale, Time.PhysicsStep));
        Assert.Equal((1, 1, 1, 0), Volumes());

        static (float, float, float, float) Volumes() =>
            (AudioListener.Volume, Audio.SoundVolume, Audio.VoiceVolume, Audio.MusicVolume);
    }

    [Fact]
    public void The_end_of_an_added_scene_undoes_nothing_that_another_scene_has_changed()
    {
        Author("scenes/Popup.yaml", """- { name: Friend, with: { ScenarioPlayer: { source_code: "print hi" } } }""");
        Play("fixedstep 0.1\nmusicvolume 0.3\nwait 0.2\ntimescale 0.5");
        // The added scene has a player of its own, and the first script changes the time scale at
        // 0.2 seconds, while that scene is open. Unloading it must leave all three values alone,
        // as they belong to the other scene.
        Host.Load("Popup", LoadMode.Additive);
        Host.StepSeconds(0.3f);
        Scenes.Unload("Popup");
        Host.Step(2);
        Assert.Equal((0.1f, 0.3f, 0.5f), (Time.PhysicsStep, Audio.MusicVolume, Time.Scale));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void A_volume_chosen_in_the_settings_outlasts_the_scene_of_a_script_that_had_changed_it(float before, float chosen)
    {
        Audio.MusicVolume = before;
        Play("musicvolume 0.3", 2);
        // The volume is no longer the 0.3 that the script had set, so somebody else has changed it
        // since. The return to the earlier value must then be left out.
        Audio.MusicVolume = chosen;
        Host.Load("TEXT");
        Assert.Equal(chosen, Audio.MusicVolume);
    }

    [Fact]
    public void A_scene_opens_at_the_usual_speed_even_if_a_script_has_changed_it_before_all_objects_were_awake()
    {
        // With InitOnAwake the script runs while the scene is still being set up, and both speeds
        // it sets are back at 1 once the scene is open.
        Author("scenes/Opening.yaml",
            """- { name: Early, with: { ScenarioPlayer: { InitOnAwake: true, source_code: "timescale 2\nanimspeed 3" } } }""");
        Host.Load("Opening");
        Assert.Equal((1, 1), (Time.Scale, ScenarioUtils.AnimSpeed));
    }

    [Fact]
    public void The_end_is_told_once_and_only_to_who_listens_by_then()
    {
        var ends = 0;
        Messenger.AddListener("Scenario_End", () => ends++);
        // Play goes on for some frames after the end, so a message repeated in later frames would
        // raise the count above 1.
        Play("wait 0\nend");
        Assert.Equal(1, ends);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_clock_can_follow_a_sound_as_long_as_it_is_there()
    {
        var camera = AddCamera();
        var song = Child(camera.SceneObject, "Audio:song");
        song.AddComponent<AudioSource>();
        // Frames have already passed, so the 0 comes from the sound, which has not played. Once
        // the sound is destroyed, the clock falls back to the time of the game.
        Assert.Equal("0@0", Play("syncto sound=song\nprint [Time.time]"));
        EngineObject.DestroyNow(song);
        Assert.Equal(Time.Seconds, ScenarioPlayer.SyncTime);
    }

    /// <summary>
    /// Both ends belong to the range, and an upper end of int.MaxValue must not overflow. "4:" has
    /// no upper end and gives 4, while a text that does not begin with a number gives the default,
    /// 9.
    /// </summary>
    [Theory]
    [InlineData("3:1", 1, 3)]
    // Among so many numbers, the 1 itself is practically never drawn.
    [InlineData("1:2147483647", 2, int.MaxValue)]
    [InlineData("4:", 4, 4)]
    [InlineData(":4", 9, 9)]
    [InlineData("x", 9, 9)]
    public void Numbers_may_be_ranges(string text, int least, int most) =>
        Assert.All(Enumerable.Range(0, 30), _ => Assert.InRange(Stage.IntArgAt([text], 0, 9), least, most));
}
