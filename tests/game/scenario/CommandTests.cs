/*
 * Runs scenario commands in a ScenarioPlayer and checks how long they hold up the script and what
 * they do to objects, sounds and input. The constructor adds a camera and a listener that sets
 * over when a script reaches its end. Run appends that end and steps until it is told, so its
 * result is the time the commands waited; Start leaves the end to the script, for tests that tap
 * in between. The last tests examine script texts with ScriptCheck and play nothing.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Scenarios;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Scenario;

public sealed class CommandTests : GameTest
{
    /// <summary>
    /// Nothing resets this, so a test may call Run once: a second call would find the script over
    /// at once.
    /// </summary>
    private bool over;

    public CommandTests()
    {
        AddCamera();
        Messenger.AddListener("Scenario_End", () => over = true);
        Host.Step(2);
    }

    /// <summary>"@0" binds the first object. Returns the seconds until the script is over.</summary>
    private float Run(string script, params EngineObject[] objects)
    {
        Start(script + "\nend", objects);
        // Sixty frames make a second, so a script that ends after 30 frames gives 0.5.
        return Host.StepUntil(() => over) / 60f;
    }

    private static void Start(string script, params EngineObject[] objects)
    {
        // The number after @ is the index in objects, whose order must therefore match the script.
        // The mark that replaces it is how a script line refers to an object.
        for (var i = 0; i < objects.Length; i++) script = script.Replace($"@{i}", TextWithFields.MakeMeta(TextWithFields.TAG_OBJECT + i));
        var player = new SceneObject("Player").AddComponent<ScenarioPlayer>();
        player.UseBracketComments = true;
        player.source_code = new() { lines = script.Split('\n'), objects = objects };
    }

    /// <summary>
    /// Both clips last one second. "walk" moves x by 100 and ends, "dance" moves y and loops. The
    /// parent is there because anim0p hands the way covered on to it.
    /// </summary>
    private static SceneObject Walker()
    {
        var walker = Child(new("Parent"), "Walker");
        var animation = walker.AddComponent<Animation>();
        animation.AddClip(new Clip().Track("", "at.x", Curve.Linear(0, 0, 1, 100)), "walk");
        animation.AddClip(new Clip { Wrap = WrapMode.Loop }.Track("", "at.y", Curve.Linear(0, 0, 1, 100)), "dance");
        return walker;
    }

    /// <summary>
    /// Three one-second passes with a pause of 0.5 after each, the last included, make 4.5 seconds.
    /// Speeds multiply, so animspeed 2 with S=2 leaves a quarter of a second. From=0.5 leaves half
    /// the clip. What would not end, such as S=0 or loop, is not waited for, and a loop begun in
    /// another thread does not prolong the wait for "walk". With anim0p two passes of 100 leave the
    /// parent at 200.
    /// </summary>
    [Theory]
    [InlineData("anim walk @0", 1, 0)]
    [InlineData("anim walk L=3 P=0.5 @0", 4.5, 0)]
    [InlineData("anim walk T=2 @0", 2, 0)]
    [InlineData("animspeed 2\nanim walk S=2 L=0 @0", 0.25, 0)]
    [InlineData("anim walk L=4 T1=2 @0", 2, 0)]
    [InlineData("anim walk From=0.5 @0", 0.5, 0)]
    [InlineData("anim walk From=0.5 S=0 @0", 0, 0)]
    [InlineData("anim walk loop @0", 0, 0)]
    [InlineData("anim dance L=2 P=0.5 @0", 3, 0)]
    [InlineData("nested thread=tap\n wait 0.5\n anim dance loop @0\nanim walk @0", 1, 0)]
    [InlineData("anim0p walk L=2 @0", 2, 200)]
    [InlineData("anim0rs walk L=2 @0", 2, 0)]
    public void An_animation_is_waited_for(string script, float seconds, float parentX)
    {
        var walker = Walker();
        // The tolerance is about seven frames, as passes and pauses end on whole frames.
        Assert.Equal(seconds, Run(script, walker), 0.12f);
        Assert.Equal(parentX, walker.Transform.Parent!.Position.x, 0.1f);
        AssertSilent();
    }

    [Fact]
    public void An_object_with_an_animator_stays_where_its_steps_have_led()
    {
        var walker = Child(new("Parent"), "Walker");
        var step = new Clip { Name = "walk" }.Track("", "at.x", Curve.Linear(0, 0, 1, 100));
        walker.AddComponent<Animator>(a => a.Plan = new() { States = { ["walk"] = new() { Clip = step } } });
        Run("anim0p walk L=2 @0", walker);
        // The script is over by now; in these frames the Animator must not pull the object back
        // from the 200 that two passes gave.
        Host.Step(2);
        Assert.Equal(200, walker.Transform.Position.x, 0.1f);
    }

    /// <summary>
    /// The clip lasts one second. T=2 stretches it, so sync=0.5 is reached after one second. A loop
    /// can be waited for beyond its first pass, while a single sound ends the wait at its own end,
    /// as with sync=5. With S=0 the sync point would not be reached, so there is no wait, and a
    /// sound that is missing does not hold up the script either.
    /// </summary>
    [Theory]
    [InlineData("sound @0", 0, true)]
    [InlineData("sound missing sync=1", 0, false)]
    [InlineData("sound x T=2 sync=0.5 @0", 1, true)]
    [InlineData("sound x loop sync=1.5 @0", 1.5, true)]
    [InlineData("sound x sync=5 @0", 1, false)]
    [InlineData("sound x S=-1 sync=0.5 @0", 0.5, true)]
    [InlineData("sound x S=0 sync=1 @0", 0, true)]
    [InlineData("sound x loop @0\nsoundstop ding", 0, false)]
    [InlineData("sound x loop @0\nsoundfade ding 0.2 -1\nwait 0.4", 0.4, false)]
    public void A_sound_is_waited_for_only_up_to_its_sync_point(string script, float seconds, bool playsOn)
    {
        Assert.Equal(seconds, Run(script, Clip(1, "ding")), 0.1f);
        Assert.Equal(playsOn, Host.Hears("ding"));
    }

    [Theory]
    [InlineData("animspeed 1", true)]
    [InlineData("animspeed", false)]
    public void A_clip_that_stands_still_makes_no_sound(string speed, bool sounds)
    {
        var walker = Walker();
        // The script has no sound command: what is heard comes from playing a clip of this name.
        // With async the script does not wait, so the check falls just after the clip has begun.
        walker.GetComponent<Animation>()!.AddClip(new Clip().Track("", "at.x", Curve.Linear(0, 0, 1, 100)), "DRAW");
        Run(speed + "\nanim DRAW async @0", walker);
        Assert.Equal(sounds, Host.Hears("DRAW"));
    }

    [Fact]
    public void A_copy_takes_the_place_of_its_target_and_can_be_named()
    {
        var template = new SceneObject("Template");
        var target = Walker();
        var parent = target.Transform.Parent!;
        target.Transform.LocalPosition = new(5, 6, 7);
        // The copy is made from the template but takes the parent, the place and the clips of the
        // target; "walk" can only come from there. The name {hero} then stands for the copy, as
        // the collider added through it shows.
        Run("clone PA @0\n {hero} := @1\ngetparent home {hero}\ncomponents_add BoxCollider Nonsense {hero}", template, target);
        // The step lets the removal of the target take effect, so that the parent has a single
        // child left.
        Host.Step();
        var copy = Assert.Single(parent.Children);
        Assert.Equal(("Template", new Vector3(5, 6, 7)), (copy.Name, copy.LocalPosition));
        Assert.NotNull(copy.GetComponent<Animation>()!["walk"]);
        Assert.NotNull(copy.GetComponent<BoxCollider>());
        Assert.Same(parent.SceneObject, ScenarioPlayer.GetObjVar("home", null, true));
        AssertSilent();
    }

    /// <summary>
    /// Without "all" a command touches the object alone and leaves its child as it was. XQ=0 spares
    /// the colliders, and B=0 keeps show from switching the animation on. A component that the
    /// object lacks, here Camera, is passed over.
    /// </summary>
    [Theory]
    [InlineData("hide @0", "Fin.Animation Fin.BoxCollider")]
    [InlineData("hide all XQ=0 @0", "Fish.BoxCollider Fin.BoxCollider")]
    [InlineData("hide all @0\nshow B=0 @0", "Fish.BoxCollider")]
    [InlineData("components_disable Animation Camera @0", "Fish.BoxCollider Fin.Animation Fin.BoxCollider")]
    public void Parts_of_objects_can_be_switched(string script, string switchedOn)
    {
        var fish = new SceneObject("Fish");
        foreach (var thing in (SceneObject[])[fish, Child(fish, "Fin")])
        {
            thing.AddComponent<Animation>();
            thing.AddComponent<BoxCollider>();
        }
        Run(script, fish);
        // Transform is left out because it belongs to the object itself and is no part that these
        // commands switch.
        var parts = fish.GetComponentsInChildren<Component>().Where(part => part is not Transform && part.Enabled);
        Assert.Equal(switchedOn, string.Join(' ', parts.Select(part => $"{part.Name}.{part.GetType().Name}")));
    }

    /// <summary>Each object is written with its x in the world, which a new parent must not change.</summary>
    [Theory]
    [InlineData("destroy Fish/Fin @0", "Pond:100 Fish:100")]
    [InlineData("parent @0\n @1", "Pond:100 Fish:100 Fin:100 Lily:30")]
    [InlineData("clone children @1\n @0", "Pond:100 Fish:100 Fin:100 Lily:30")]
    [InlineData("clone NP children @1\n @0", "Pond:100 Fish:100 Fin:100 Pond:100")]
    [InlineData("setactive 0 @0", "")]
    [InlineData("setactive 0 @0\nsetactive @0", "Pond:100 Fish:100 Fin:100")]
    public void Objects_come_and_go(string script, string active)
    {
        var pond = new SceneObject("Pond");
        var lily = new SceneObject("Lily");
        // The children are attached before the pond moves, so all three stand at x 100. Lily keeps
        // its 30 under the new parent, while the copy made with NP takes both the name and the
        // position of its target and shows up as a second Pond:100.
        Child(Child(pond, "Fish"), "Fin");
        pond.Transform.Position = new(100, 0);
        lily.Transform.Position = new(30, 0);
        Run(script, pond, lily);
        Host.Step();
        Assert.Equal(active, string.Join(' ', pond.GetComponentsInChildren<Transform>().Select(t => $"{t.Name}:{t.Position.x}")));
    }

    [Fact]
    public void A_component_can_be_replaced_within_one_frame()
    {
        var apple = new SceneObject("Apple");
        var old = apple.AddComponent<BoxCollider>();
        // Both lines run in the same frame, when the old collider may still be attached. The
        // second must add a new one and not make do with the old.
        Run("components_remove BoxCollider @0\ncomponents_add BoxCollider @0", apple);
        Host.Step();
        Assert.False(old.Alive);
        Assert.Single(apple.GetComponents<BoxCollider>());
    }

    [Fact]
    public void What_a_script_removes_from_a_group_is_not_copied_over_in_the_same_frame()
    {
        var bed = new SceneObject("Bed").AddComponent<SceneObjectGroup>().SceneObject;
        foreach (var plant in (string[])["Bud", "Weed", "Bud"]) Child(bed, plant);
        // The filter narrows the group to the weed for destroy, and the empty filter opens it
        // again. Clone then replaces each member that is left: two flowers are expected, since the
        // weed must not count although it was destroyed in this very frame.
        Run("filter name=Weed @0\ndestroy @0\nfilter name= @0\nclone @1\n @0", bed, new SceneObject("Flower"));
        Host.Step();
        Assert.Equal(["Flower", "Flower"], bed.Transform.Children.Select(plant => plant.Name));
    }

    [Fact]
    public void Messages_carry_their_words_and_reach_marked_methods_only()
    {
        var told = new List<string>();
        var camera = Camera.Main!.SceneObject;
        var flash = camera.AddComponent<Screenshotter>();
        var animation = Walker().GetComponent<Animation>()!;
        Messenger.AddListener<string, string, string, string, string>("Five", (a, b, c, d, e) => told.Add(a + b + c + d + e));
        Messenger.AddListener<string, EngineObject?>("Win", (a, thing) => told.Add(a + thing!.Name));
        // Five words reach the listener and the surplus "f g" is dropped. "!!" works like
        // broadcast and can pass an object too. GrabFrame gets its word, but RemoveClip is not
        // open to scripts, so the animation keeps both clips.
        Run("broadcast Five a b c d e f g\n!! Win 1 @0\nsend GrabFrame photo @0\nsend RemoveClip walk @1", camera, animation);
        Assert.Equal(["abcde", "1Camera"], told);
        Assert.Equal(("photo", 2), (flash.path, animation.ClipCount));
    }

    [Fact]
    public void A_touch_tells_which_object_was_pressed()
    {
        var apple = new SceneObject("Apple");
        var basket = new SceneObject("Basket");
        var pear = Child(basket, "Pear");
        foreach (var fruit in (SceneObject[])[apple, pear]) fruit.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(100, 100);
        // The pear is moved away from the apple at the centre, so a tap at 300 hits nothing else.
        // It belongs to the basket, which counts as pressed only on the line with "all".
        pear.Transform.Position = new(300, 0);
        Start("nested -1\n touch\n  var=apple @0\n  var=basket @1\n  var=pear all @1\n if [touch]\n  end >", apple, basket);
        // The script has to arrive at its touch command before the tap, or the tap would be
        // missed.
        Host.Step(2);
        Host.Tap(Camera.Main!.WorldToScreen(new(300, 0)));
        Assert.True(over);
        Assert.Equal([false, false, true],
            ((string[])["apple", "basket", "pear"]).Select(name => ScenarioPlayer.GetBoolVar(name, true, true)));
    }

    [Fact]
    public void A_touch_on_a_destroyed_object_counts_anywhere()
    {
        var apple = new SceneObject("Apple");
        Start("nested -1\n touch @0\n if [touch]\n  end >", apple);
        EngineObject.Destroy(apple);
        Host.Step(2);
        // The script is still waiting, so it is the tap below that ends it. With its object gone,
        // the touch takes a tap at any place; otherwise the script would be stuck.
        Assert.False(over);
        Host.Tap(new(10, 10));
        Assert.True(over);
    }

    [Theory]
    [InlineData("(high in the sky)")]
    [InlineData("\"high in the sky")]
    public void A_comment_below_a_touch_is_not_pressed(string comment)
    {
        // The sun has no mesh to be hit. If the comment were taken for a target without an object,
        // a tap anywhere could end the script.
        Start($"nested -1\n touch @0\n  {comment}\n if [touch]\n  end >", new SceneObject("Sun"));
        Host.Step(2);
        Host.Tap(new(10, 10));
        Assert.False(over);
    }

    [Fact]
    public void The_real_pointer_returns_after_overlapping_presses()
    {
        var pointer = new SceneObject("Pointer").AddComponent<MouseEmulator>();
        var button = new SceneObject("Button").AddComponent<SpriteGUIWidget>();
        // "wait 0" takes one frame, so the two presses of the same button overlap by one frame's
        // difference. The end of the earlier one must not give the pointer back while the later
        // one still holds it.
        Start("wait 0\npressbtn @0", button);
        Start("pressbtn @0", button);
        Host.Step(2);
        Assert.True(pointer.GetButtonDown(0) && !pointer.UserInput);
        Host.Step(3);
        Assert.True(pointer.UserInput && !pointer.GetButton(0));
    }

    /// <summary>
    /// Unknown commands are listed in the order found. "goto step1:3" makes step2 a label, so the
    /// word after it is checked as a command. A goto with a variable can lead to any label, so
    /// "here" is excused as well. Names of macros, even of those defined after a label, and their
    /// parameters count as commands, while comments, assignments and the lines below touch are no
    /// commands at all.
    /// </summary>
    [Theory]
    [InlineData("wait 1\nnested\n  anmi HOP\nwiat", "the script has no command \"anmi\", \"wiat\"")]
    [InlineData("goto step1:3\nstep2 sund POP", "the script has no command \"sund\"")]
    [InlineData("goto [place]\nwait 1\nhere sund POP", "the script has no command \"sund\"")]
    [InlineData("macro hop\n  anim HOP\nhop @Star\n(a comment)\n[n] := 1\ntouch\n  var=x\ngoto there\nthere\n>\n\"off", null)]
    [InlineData("goto later\nlater macro twice DO\n  DO HOP\ntwice anim", null)]
    public void The_check_tells_of_words_that_are_no_commands(string script, string? fault) =>
        Assert.Equal(fault, ScriptCheck.Fault(script));

    [Theory]
    [InlineData("wiat 1")]
    [InlineData("{ text: wiat 1 }")]
    public void The_check_reads_the_scripts_of_files(string written)
    {
        // source_code is on the third line of the file, which is the place the fault must name,
        // whether the script is written directly or under text.
        Author("resources/Story.yaml", $"with:\n  ScenarioPlayer:\n    source_code: {written}");
        Assert.Contains(AuthoredCheck.Run(), fault => fault.Contains("Story.yaml:3") && fault.Contains("\"wiat\""));
    }
}
