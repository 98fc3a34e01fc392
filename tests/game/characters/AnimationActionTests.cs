/*
 * Exercises the machine actions that play, pose, query and stop animations, animators and
 * timelines. Each test hands an action to the inherited Run, which returns the state machine it
 * runs in, and the state reached tells the outcome: Go while the action is busy, Told after DONE,
 * Stopped after STOP, Finished when it ended without either event. Tests move time on through Host
 * and assert frame counts as narrow ranges. xUnit builds a new instance for each test, so a test
 * may freely alter or strip the character part and the slider.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests;

public sealed class AnimationActionTests : CharacterTest
{
    private const string Jump = "PERS_PRIG";

    private readonly SceneObject body, slider;

    /// <summary>
    /// The slider's only curve runs from 0 at 0 s to 2 at 2 s, so its x equals the clip time in
    /// seconds. The tests that hold or reset a clip take their expected positions from this.
    /// </summary>
    public AnimationActionTests()
    {
        body = Characters.Create("CARROT")!.FirstChild()!;
        slider = new SceneObject("Slider");
        slider.AddComponent<Animation>().AddClip(new Clip().Track("", "at.x", Curve.Linear(0, 0, 2, 2)), "Slide");
        Host.Step(2);
    }

    private Animation Player => body.GetComponent<Animation>()!;

    [Fact]
    public void The_finish_event_comes_after_the_movement_whose_sound_is_heard_once_at_full_volume()
    {
        // The action overwrites its own volume variable: 0.3 goes in and 1 must be read back after
        // the start. Only sources with a volume above zero are counted, so a silent second source
        // would not break the count of one.
        var play = new WJ_PlayWithSound { sceneObject = body, animationName = Jump, audioVolume = 0.3f, finishEvent = "DONE" };
        var machine = Run(play);
        Assert.Equal((1f, 1), (play.audioVolume.Value, PlayingSounds.Named(Jump).Count(source => source.Volume > 0)));
        // StepUntil returns the frames it needed, so an event sent at the start instead of the end
        // would give a count near zero.
        Assert.InRange(Host.StepUntil(() => machine.ActiveState == "Told"), 53, 56);
    }

    [Fact]
    public void A_movement_that_is_hidden_halfway_counts_as_finished()
    {
        var machine = Run(new WJ_PlayWithSound { sceneObject = body, animationName = Jump, finishEvent = "DONE" });
        // Five frames are far short of the 53 or more that this movement takes, so Told can only
        // come from the hiding.
        Host.Step(5);
        body.SetActive(false);
        Host.Step(3);
        Assert.Equal(("Told", false), (machine.ActiveState, body.IsAnimationPlaying()));
    }

    [Fact]
    public void A_movement_of_an_animator_that_is_hidden_halfway_counts_as_finished_too()
    {
        var clip = new Clip { Name = "GO" }.Track("", "at.x", Curve.Linear(0, 0, 2, 2));
        slider.AddComponent<Animator>(animator => animator.Plan = new() { States = { ["GO"] = new() { Clip = clip } } });
        // The constructor's Animation has to go so that the animator alone can move the slider.
        EngineObject.DestroyNow(slider.GetComponent<Animation>());
        var machine = Run(new QY_PlayWithSoundInAnimator { sceneObject = slider, animationName = "GO", finishEvent = "DONE" });
        Host.Step(5);
        // Proves that the action was still waiting before the object is hidden; otherwise Told
        // could stem from an early end.
        Assert.Equal("Go", machine.ActiveState);
        slider.SetActive(false);
        Host.Step(3);
        Assert.Equal("Told", machine.ActiveState);
    }

    /// <summary>
    /// With stopOnExit set, leaving by STOP freezes the animator at speed 0. After a natural end
    /// the speed must stay 1, or the animator could not carry on in REST, where the "end" event of
    /// GO leads.
    /// </summary>
    [Theory]
    [InlineData("DONE", 1)]
    [InlineData("STOP", 0)]
    public void An_animator_goes_on_to_its_next_state_unless_its_movement_is_broken_off(string leave, float speed)
    {
        var clip = new Clip { Name = "GO" }.Track("", "at.x", Curve.Linear(0, 0, 1, 1));
        var animator = slider.AddComponent<Animator>();
        animator.Plan = new() { States = { ["REST"] = new(), ["GO"] = new() { Clip = clip, On = { ["end"] = "REST" } } } };
        EngineObject.DestroyNow(slider.GetComponent<Animation>());
        var play = new QY_PlayWithSoundInAnimator { sceneObject = slider, animationName = "GO", finishEvent = "DONE", stopOnExit = true };
        var machine = Run(play);
        if (leave == "STOP") machine.RaiseEvent(leave);
        else Host.StepUntil(() => machine.ActiveState == "Told");
        Assert.Equal(speed, animator.Speed);
    }

    /// <summary>
    /// WJ_PlayWithSound without a finish event is through as soon as Run returns, while
    /// PlayWithSound holds its state for the whole movement, about 90 frames.
    /// </summary>
    [Fact]
    public void Without_a_finish_event_only_the_first_of_the_family_goes_on_at_once()
    {
        Assert.Equal("Finished", Run(new WJ_PlayWithSound { sceneObject = body, animationName = Jump }).ActiveState);
        var machine = Run(new PlayWithSound { sceneObject = body, animationName = "PERS_URA" });
        Assert.InRange(Host.StepUntil(() => machine.ActiveState == "Finished"), 89, 92);
    }

    [Fact]
    public void It_can_wait_for_what_plays_and_stop_when_its_state_is_left()
    {
        // The jump is started directly on the player, so the action finds something to wait for:
        // PERS_URA may begin only after the 52 to 56 frames that the jump needs.
        Player.Play(Jump);
        var play = new WJ_PlayWithSound
        {
            sceneObject = body,
            animationName = "PERS_URA",
            waitForEndAnim = true,
            loopMode = true,
            stopOnExit = true,
            finishEvent = "DONE",
        };
        var machine = Run(play);
        Assert.InRange(Host.StepUntil(() => Player.IsPlayingState("PERS_URA")), 52, 56);
        // Four seconds cover more than two passes of PERS_URA, which lasts about 90 frames, so it
        // still plays only because of loopMode.
        Host.StepSeconds(4);
        // The action uses waitForEndAnim as working state: it is false once the wait is over and
        // is back at true after the state is left, so a later entry would wait again.
        Assert.Equal((true, false, true), (Player.IsPlaying, play.waitForEndAnim.Value, Host.Hears("PERS_URA")));
        machine.RaiseEvent("STOP");
        Host.Step(2);
        Assert.Equal((false, true, false), (Player.IsPlaying, play.waitForEndAnim.Value, Host.Hears("PERS_URA")));
    }

    /// <summary>
    /// No finish event is set, so the action ends at once and its state is left. With stopOnExit
    /// the loop is therefore already cut off, both movement and sound; without it the loop outlives
    /// the state, and the second start by AGAIN must not add a second source.
    /// </summary>
    [Theory]
    [InlineData("loud/", false, 1)]
    [InlineData("loud/", true, 0)]
    [InlineData("", false, 1)]
    [InlineData("", true, 0)]
    public void A_loop_is_heard_once_and_no_longer_than_it_moves(string tag, bool stopOnExit, int heard)
    {
        var play = new WJ_PlayWithSound
        {
            sceneObject = body,
            animationName = "PERS_URA",
            tag = tag,
            loopMode = true,
            stopOnExit = stopOnExit,
        };
        Run(play).RaiseEvent("AGAIN");
        Host.Step(2);
        Assert.Equal((!stopOnExit, heard), (Player.IsPlaying, PlayingSounds.Named("PERS_URA").Count()));
    }

    [Theory]
    [InlineData(Jump)]
    [InlineData("PERS_URA")]
    public void The_sounds_of_a_loop_end_when_another_state_plays_something_else_or_the_same(string next)
    {
        // This machine has no finish event and no stopOnExit, so its loop plays on unattended
        // until the second machine starts something on the same body.
        Run(new JD4_WJ_PlayWithSound { sceneObject = body, animationName = "PERS_URA", tag = "loud/", loopMode = true });
        Host.Step(10);
        Run(new WJ_PlayWithSound { sceneObject = body, animationName = next, tag = "loud/" });
        Host.Step(2);
        // Sources of both names are joined before the check, so a leftover from the old loop fails
        // it even if the new sound is right. When next is PERS_URA, the single source shows that
        // the loop was replaced and not doubled.
        Assert.Equal(next, Assert.Single(PlayingSounds.Named("PERS_URA").Concat(PlayingSounds.Named(Jump))).Clip!.Name);
    }

    [Fact]
    public void Who_stops_leaves_the_same_voice_of_another_character_alone()
    {
        var other = Characters.Create("CARROT")!.FirstChild()!;
        Host.Step(2);
        // Both characters play a sound of the same name at the same time, so stopping by name
        // alone would silence both and give 0 instead of 1 after the first STOP.
        var first = Run(new PlayWithSound { sceneObject = body, animationName = "PERS_URA", loopMode = true, finishEvent = "DONE" });
        var second = Run(new PlayWithSound { sceneObject = other, animationName = "PERS_URA", loopMode = true, finishEvent = "DONE" });
        Host.StepSeconds(1);
        first.RaiseEvent("STOP");
        Host.Step(2);
        Assert.Equal(1, Voices());
        second.RaiseEvent("STOP");
        Host.Step(2);
        Assert.Equal(0, Voices());

        static int Voices() => PlayingSounds.Named("PERS_URA").Count(source => source.Volume > 0);
    }

    /// <summary>
    /// Each action lacks its clip, its object or its settings. It must end in Finished and not in
    /// Told, so a finishEvent is not sent for something that never played, and everyFrame does not
    /// keep the check running. Only the unknown clip name is worth a warning.
    /// </summary>
    [Fact]
    public void What_is_missing_ends_the_action()
    {
        MachineAction[] actions =
        [
            new WJ_PlayWithSound { sceneObject = body, animationName = "NOPE", finishEvent = "DONE" },
            new JD4_WJ_PlayWithSound { animationName = Jump, finishEvent = "DONE" },
            new QY_PlayWithSoundInAnimator { animationName = Jump, finishEvent = "DONE" },
            new Tovan_SetAnimTime(), new WJ_RandFoodAnim(), new Omnix_PlayAnimator(),
            new WJ_IsAnimationPlaying { animObj = OwnerVar.Nothing, everyFrame = true },
        ];
        Assert.All(actions, action => Assert.Equal("Finished", Run(action).ActiveState));
        Assert.EndsWith("Missing animation: NOPE", Assert.Single(Host.Warnings));
    }

    /// <summary>
    /// The clip lasts 2 s and x equals its time. As a share, 0.25 means 0.5 s, or 2 - 0.5 = 1.5 s
    /// from the end; as seconds, 0.5 from the end is 1.5 too. The five frames show that the clip
    /// does not run on from there.
    /// </summary>
    [Theory]
    [InlineData(0.25f, true, false, 0.5f)]
    [InlineData(0.25f, true, true, 1.5f)]
    [InlineData(0.5f, false, true, 1.5f)]
    public void A_clip_is_held_at_a_moment(float time, bool share, bool fromEnd, float expected)
    {
        Run(new Tovan_SetAnimTime { animName = "Slide", animTime = time, normallize = share, revertTime = fromEnd }, slider);
        Host.Step(5);
        Assert.Equal(expected, slider.Transform.LocalPosition.x, 0.001f);
    }

    [Fact]
    public void A_clip_that_replaces_the_held_one_is_held_in_its_place()
    {
        Run(new Tovan_SetAnimTime { owner = slider, animName = "Slide", animTime = 1f, everyFrame = true });
        // The new clip takes the same name but rises to 20, so 1 s now means x = 10. A value of 1
        // would show that the action still held on to the old clip.
        slider.GetComponent<Animation>()!.AddClip(new Clip().Track("", "at.x", Curve.Linear(0, 0, 2, 20)), "Slide");
        Host.Step();
        Assert.Equal(10, slider.Transform.LocalPosition.x, 0.001f);
    }

    [Fact]
    public void Only_playing_clips_of_the_owner_are_posed_but_all_of_another_object()
    {
        // Nothing plays on the slider, so given as owner it stays at 0. Named as sceneObject, it
        // is posed at 2 s although its clip is not playing.
        Run(new WJ_SetPlayingAnimationTime { animTime = 2f }, slider);
        Assert.Equal(0, slider.Transform.LocalPosition.x);
        Run(new WJ_SetPlayingAnimationTime { sceneObject = slider, animTime = 2f });
        Assert.Equal(2, slider.Transform.LocalPosition.x);
    }

    [Fact]
    public void A_reset_stops_the_movement_and_its_sound()
    {
        Run(new WJ_PlayWithSound { sceneObject = body, animationName = Jump });
        slider.GetComponent<Animation>()!.Play("Slide");
        // The jump goes on after its action has finished, so the reset has something to stop. With
        // lastKey the slider ends at its final key, x = 2, instead of staying where it was.
        Run(new WJ_ResetPlayingAnimation { sceneObject = [body, slider], lastKey = true });
        Host.Step();
        Assert.Equal((false, false, 2f), (Player.IsPlaying, Host.Hears(Jump), slider.Transform.LocalPosition.x));
    }

    /// <summary>
    /// Each draw leaves one possible result, which makes chance testable: a single flag set, all
    /// the weight on "c", or a list of one. The actions write into the Var objects passed in, which
    /// are read afterwards.
    /// </summary>
    [Fact]
    public void Names_are_drawn_among_the_chosen_only()
    {
        Var<string> flagged = "", weighted = "", plain = "";
        Run(new WJ_RandFoodAnim { PERS_URA = true, storeString = flagged });
        Run(new QX_GetRandomAnimationName { animationNames = ["a", "b", "c"], weights = [0f, 0f, 1f], storeAnimationName = weighted });
        Run(new QX_GetRandomAnimationName { animationNames = ["a"], storeAnimationName = plain });
        Assert.Equal(("PERS_URA", "c", "a"), (flagged.Value, weighted.Value, plain.Value));
    }

    [Theory]
    [InlineData(true, "Told")]
    [InlineData(false, "Stopped")]
    public void A_check_finds_the_movement_of_a_part_only_when_it_looks_there(bool isRecursive, string state)
    {
        Player.Play(Jump);
        // The Animation sits on body, a child of this object, so only a recursive search can find
        // it.
        var character = body.Transform.Parent!.SceneObject;
        var check = new WJ_IsAnimationPlaying { animObj = character, isRecursive = isRecursive, isTrue = "DONE", isFalse = "STOP" };
        Assert.Equal(state, Run(check).ActiveState);
    }

    [Theory]
    [InlineData(Jump, true, "Told")]
    [InlineData("PERS_URA", false, "Stopped")]
    [InlineData("", true, "Finished")]
    public void A_check_without_a_name_takes_any_movement_but_sends_no_event(string name, bool plays, string state)
    {
        Player.Play(Jump);
        // Starts as the opposite of the expected value, so the test fails if the action writes
        // nothing.
        var stored = new Var<bool>(!plays);
        Run(new AnimationIsPlayingWithName { animObj = body, AnimName = name, isPlaying = stored });
        // With an empty name the storing action reports that something plays, but this one ends in
        // Finished, having sent neither of its events.
        var check = new WJ_AnimationIsPlayingWithName { animObj = body, AnimName = name, isPlaying = "DONE", isNotPlaying = "STOP" };
        Assert.Equal((plays, state), (stored.Value, Run(check).ActiveState));
    }

    /// <summary>
    /// With stopOnExit, leaving the state would stop the timeline. That it still plays after one of
    /// its three seconds shows that telling of the start did not end the action.
    /// </summary>
    [Fact]
    public void A_timeline_that_tells_of_its_start_plays_until_the_state_is_left()
    {
        var director = slider.AddComponent<TimelineDirector>();
        Run(new TimelinePlayable { timelineAsset = new() { Length = 3 }, startedEvent = "STARTED", stopOnExit = true }, slider);
        Host.StepSeconds(1);
        Assert.True(director.IsPlaying);
    }

    [Theory]
    [InlineData(TimelineWrap.Hold, "Told")]
    [InlineData(TimelineWrap.None, "Told")]
    [InlineData(TimelineWrap.Loop, "Go")]
    public void A_timeline_tells_of_its_end(TimelineWrap mode, string state)
    {
        slider.AddComponent<TimelineDirector>();
        var machine = Run(new TimelinePlayable { timelineAsset = new() { Length = 3 }, mode = mode, finishEvent = "DONE" }, slider);
        // The two steps lie on either side of the 3 s length, at 2.9 and 3.1 s, so an early end
        // and a missing one both fail. A looping timeline has no end and keeps its machine in Go.
        Host.StepSeconds(2.9f);
        Assert.Equal("Go", machine.ActiveState);
        Host.StepSeconds(0.2f);
        Assert.Equal(state, machine.ActiveState);
    }

    [Fact]
    public void Whoever_stops_its_timeline_leaves_the_one_alone_that_has_taken_its_place()
    {
        var director = slider.AddComponent<TimelineDirector>();
        var first = new TimelinePlayable { timelineAsset = new() { Length = 3 }, finishEvent = "DONE", stopOnExit = true };
        var machine = Run(first, slider);
        // Another timeline takes over the director. The action must count its own as finished, yet
        // its stopOnExit may not stop the newcomer.
        director.Play(new() { Length = 2 });
        Host.Step(2);
        Assert.Equal(("Told", true), (machine.ActiveState, director.IsPlaying));
    }

    /// <summary>
    /// The clip lasts 1 s and then leads to OVER, so the copy must live at 0.9 s and be gone at 1.1
    /// s. The copy's name gains "(Clone)", while the state is still called SPARKS.
    /// </summary>
    [Fact]
    public void A_copied_effect_goes_when_its_animator_has_left_its_own_state()
    {
        var clip = new Clip().Track("", "at.x", Curve.Linear(0, 0, 1, 1));
        var effect = new SceneObject("SPARKS");
        effect.AddComponent<Animator>(animator =>
            animator.Plan = new() { States = { ["SPARKS"] = new() { Clip = clip, On = { ["end"] = "OVER" } }, ["OVER"] = new() } });
        var copy = EngineObject.Clone(effect);
        Run(new Omnix_PlayAnimator(), copy);
        Host.StepSeconds(0.9f);
        Assert.True(copy.Alive);
        Host.StepSeconds(0.2f);
        Assert.False(copy.Alive);
    }

    [Fact]
    public void Nobody_waits_for_the_timeline_of_a_hidden_object()
    {
        slider.AddComponent<TimelineDirector>();
        slider.SetActive(false);
        var timeline = new Timeline { Length = 3 };
        var play = new TimelinePlayable { sceneObject = slider, timelineAsset = timeline, mode = TimelineWrap.None, finishEvent = "DONE" };
        var machine = Run(play);
        // Three frames are far less than the 3 s of the timeline, so DONE comes from the object
        // being hidden and not from the end.
        Host.Step(3);
        Assert.Equal("Told", machine.ActiveState);
    }
}
