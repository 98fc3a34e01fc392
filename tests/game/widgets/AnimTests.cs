/*
 * Checks how animations are looked up, played, wrapped and paired with sound through AnimBasic,
 * Anim and AnimationService. All tests but the last put clips on one Food object, either in an
 * Animation component or as states of an Animator, and judge the result by the clip's time and
 * speed or by the object's x position. Host moves the simulated time on. xUnit creates the class
 * anew for each test case, so no case sees the components of another. The last test builds its own
 * object and lets the service destroy it.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class AnimTests : GameTest
{
    private readonly SceneObject food;

    public AnimTests() => food = new("Food");

    /// <summary>Moves the object by 100 a second.</summary>
    private static Clip Move(string name, float length, WrapMode wrap = WrapMode.Once) =>
        new Clip { Name = name, Length = length, Wrap = wrap }.Track("", "at.x", Curve.Linear(0, 0, length, length * 100));

    /// <summary>
    /// Returns the component so that a caller can still turn PlayOnEnable off, as two tests do
    /// before they start the clip themselves.
    /// </summary>
    private Animation Animate(params Clip[] clips) => food.AddComponent<Animation>(animation =>
    {
        foreach (var clip in clips)
            animation.AddClip(clip);
    });

    /// <summary>
    /// A clip from Move adds 100 a second, so this is the clip's time times 100: 50 means half a
    /// second in.
    /// </summary>
    private float X => food.Transform.LocalPosition.x;

    /// <summary>
    /// The clip lasts 2 seconds. Loop takes off whole lengths (4.5 - 4 = 0.5) or adds one (-0.5 + 2
    /// = 1.5). PingPong has a period of 4, so 2.5 lies on the way back at 4 - 2.5 = 1.5. Once stops
    /// at the end, 2. Default falls back to the clip's own Loop.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Loop, 4.5f, 0.5f)]
    [InlineData(WrapMode.Loop, -0.5f, 1.5f)]
    [InlineData(WrapMode.PingPong, 2.5f, 1.5f)]
    [InlineData(WrapMode.PingPong, 3.5f, 0.5f)]
    [InlineData(WrapMode.Once, 3, 2)]
    [InlineData(WrapMode.Default, 4.5f, 0.5f)]
    public void A_change_of_the_wrap_mode_folds_the_time_into_the_clip(WrapMode wrap, float time, float folded)
    {
        Animate(Move("GO", 2, WrapMode.Loop));
        var anim = AnimBasic.Create(food, "GO")!;
        // The mode has to be set before the time, since the later switch to ClampForever folds the
        // time by the mode it leaves.
        anim.wrapMode = wrap;
        anim.time = time;
        anim.wrapMode = WrapMode.ClampForever;
        Assert.Equal(folded, anim.time, 1e-4f);
    }

    [Fact]
    public void An_animation_is_found_by_name_by_what_plays_or_among_the_resources()
    {
        Assert.Null(AnimBasic.Create(food, "GO"));
        food.AddComponent<Animator>(a => a.Plan = new() { States = { ["GO"] = new() { Clip = Move("GO", 1) } } });
        Assert.IsType<AnimNew>(AnimBasic.Create(food, "GO"));

        // With both components on the object and GO known to both, the Animation is preferred to
        // the Animator.
        Animate(Move("GO", 1), Move("OTHER", 1));
        Assert.IsType<AnimOld>(AnimBasic.Create(food, "GO"));
        Assert.Null(AnimBasic.Create(food, ""));
        AnimBasic.Create(food, "OTHER")!.Play();
        Assert.Equal(("OTHER", false), (AnimBasic.Create(food, "")!.anim_name, AnimBasic.Create(food, "")!.anim_was_specified));
        // Neither component has this clip, so it comes from the resources, under its path.
        Assert.Equal(1.4f, AnimBasic.Create(food, "Food/PERS_RADOST")!.length);
        Assert.Single(Host.Errors);

        Assert.Null(AnimBasic.Create(food, "NOWHERE"));
        // A null object gives null and a logged error, not an exception.
        Assert.Null(AnimBasic.Create(null, "GO"));
        Assert.Equal("Attempt to get \"GO\" animation state of null object", Host.Errors[^1]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Both_kinds_play_forwards_and_backwards_and_show_any_moment(bool byAnimator)
    {
        if (byAnimator)
            food.AddComponent<Animator>(a => a.Plan = new() { States = { ["REST"] = new(), ["GO"] = new() { Clip = Move("GO", 2) } } });
        else
            Animate(Move("GO", 2)).PlayOnEnable = false;

        // The time is normalized by default: 0.5 of a 2-second clip is 1 second, hence 100.
        Anim.SetAnimTime(food, "GO", 0.5f);
        Assert.Equal(100, X);
        Anim.SetAnimTime(food, "GO", 0, is_normalized: false);

        var anim = AnimBasic.Create(food, "GO")!;
        // With speed_is_time, Play counts in clip lengths a second: 0.25 of 2 seconds moves the
        // clip by 0.5 in the first second, hence 50. PlayWithSound differs, as it takes the
        // duration itself.
        anim.Play(0.25f, speed_is_time: true);
        Host.StepSeconds(1);
        Assert.Equal(50, X, 0.1f);
        Assert.True(anim.isPlaying);

        anim.Stop();
        anim.time = 0;
        // Played backwards from 0, the clip starts at its end: after 0.5 seconds it is at 1.5,
        // hence 150. After 2.1 seconds in all it has run out at 0.
        anim.Play(-1);
        Host.StepSeconds(0.5f);
        Assert.Equal(150, X, 2f);
        Host.StepSeconds(1.6f);
        Assert.False(anim.isPlaying);
        Assert.Equal(0, X, 0.1f);
    }

    [Fact]
    public void A_slow_state_of_an_animator_also_takes_the_seconds_that_are_asked_for()
    {
        // The state's own speed of 0.5 must be made up for. Four seconds asked for put the clip
        // halfway after two; without the correction X would be 25.
        food.AddComponent<Animator>(a => a.Plan = new() { States = { ["GO"] = new() { Clip = Move("GO", 1), Speed = 0.5f } } });
        Anim.PlayWithSound(food, "GO", anim_speed: 4, speed_is_time: true);
        Host.StepSeconds(2);
        Assert.Equal(50, X, 1f);
    }

    [Theory]
    [InlineData(false, WrapMode.Loop, WrapMode.Default, true)]
    [InlineData(false, WrapMode.Loop, WrapMode.Once, false)]
    [InlineData(true, WrapMode.Loop, WrapMode.Default, true)]
    [InlineData(true, WrapMode.Loop, WrapMode.Once, false)]
    [InlineData(true, WrapMode.Once, WrapMode.Loop, true)]
    public void An_animation_goes_round_as_asked_else_as_its_clip_does(bool byAnimator, WrapMode authored, WrapMode asked, bool goesRound)
    {
        var clip = Move("GO", 1, authored);
        if (byAnimator) food.AddComponent<Animator>(a => a.Plan = new() { States = { ["REST"] = new(), ["GO"] = new() { Clip = clip } } });
        else Animate(clip).PlayOnEnable = false;
        Anim.PlayWithSound(food, "GO", wrap_mode: asked);
        // This is past two full rounds of the 1-second clip, so one that plays once has ended and
        // X no longer changes between the steps.
        Host.StepSeconds(2.25f);
        var before = X;
        Host.Step(2);
        Assert.Equal(goesRound, X != before);
    }

    /// <summary>
    /// The last value is the time the sound is fitted to, with 0 for a sound left at pitch 1. Speed
    /// 2 plays the 1-second clip in 0.5 seconds, and a negative speed gives a negative pitch.
    /// </summary>
    [Theory]
    [InlineData(2, false, true, 0.5f)]
    [InlineData(3, true, true, 3)]
    [InlineData(-2, false, true, -0.5f)]
    [InlineData(2, false, false, 0)]
    [InlineData(0, true, true, 0)]
    public void The_sound_of_an_animation_ends_with_it(float speed, bool isTime, bool align, float seconds)
    {
        Animate(Move("POP", 1));
        var anim = Anim.PlayWithSound(out var sound, food, "POP", speed, isTime, align_sound: align)!;
        Assert.Equal("POP", sound!.name);
        Assert.Equal(seconds == 0 ? 1 : sound.length / seconds, sound.pitch, 1e-4f);
        // A duration becomes its inverse as speed, since the clip lasts 1 second; a duration of 0
        // counts as speed 1.
        Assert.Equal(isTime ? speed == 0 ? 1 : 1 / speed : speed, anim.speed, 1e-4f);
        Assert.False(sound.loop);
    }

    [Fact]
    public void Only_a_looping_animation_loops_its_sound_and_none_is_needed()
    {
        Animate(Move("POP", 1), Move("SILENT", 1));
        Anim.PlayWithSound(out var loop, food, "POP", wrap_mode: WrapMode.Loop);
        Anim.PlayWithSound(out var pingPong, food, "POP", wrap_mode: WrapMode.PingPong);
        Assert.Equal((true, false), (loop!.loop, pingPong!.loop));
        // A clip without a sound of its name still plays, yields a null sound and logs no error.
        Assert.NotNull(Anim.PlayWithSound(out var none, food, "SILENT", time_start: 0.5f));
        Assert.Null(none);
        Host.Step();
        Assert.Equal(50, X, 2f);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void An_animation_ends_with_its_call_and_its_object()
    {
        var body = new SceneObject("Body");
        // The component sits on a child, yet the calls below name the body. The clip's name is
        // also the path of its sound.
        Child(body, "Look").AddComponent<Animation>().AddClip(new Clip { Name = "Sounds/POP", Length = 1 });
        List<string> calls = [];
        AnimationService.PlayAnimation(body, "", callback: () => calls.Add("nothing"));
        AnimationService.PlayAnimation(null, "Sounds/POP", callback: () => calls.Add("never"));
        // At speed 2 the clip takes 0.5 seconds. The body must outlast the first 0.4 and be gone,
        // with the callback called, once the rest has passed.
        AnimationService.PlayAnimationWithSound(body, "Sounds/POP", speed: 2, destroy: true, callback: () => calls.Add("end"));
        Assert.True(AnimationService.IsPlaying(body, "Sounds/POP"));
        Assert.Equal(["audio:POP"], Search.All<AudioSource>().Where(s => s.Playing).Select(s => s.Name));
        Host.Step();
        Assert.Equal(["nothing"], calls);
        Host.StepSeconds(0.4f);
        Assert.True(body);
        Host.StepSeconds(0.1f);
        Assert.Equal(["nothing", "end"], calls);
        Assert.False(body);
    }
}
