/*
 * Tests curves, clips, animator states, timelines and paths by stepping the host and looking at
 * the objects they move. The clip tests build on food and its child head: Clip makes a clip of one
 * second that takes head from x 0 to 100, so x tells the clip's time, and Play puts it on food,
 * where it starts by itself. Listener, Repeater and Returner get the events of clips through
 * methods found by name, and the last two play the clip again from within such an event.
 */
namespace Kelvo.Engine.Tests;

public sealed class ClipTests : HeadlessTest
{
    private readonly SceneObject food, head;

    public ClipTests()
    {
        food = new("Food");
        head = Child(food, "Head");
    }

    /// <summary>
    /// Events find these methods by name although they are private. Say has two forms, so a test
    /// that hears "nothing" instead of its text knows that the wrong one was called.
    /// </summary>
    public sealed class Listener : Script
    {
        public float Alpha;
        public Color Tint = Color.White;
        public List<string> Heard = [];
        private void Say() => Heard.Add("nothing");
        private void Say(string text) => Heard.Add(text);
        private void Count(int number) => Heard.Add(number.ToString());
        private void Whole(ClipEvent call) => Heard.Add($"{call.Text}{call.Int}");
        private void Plain() => Heard.Add("plain");
    }

    /// <summary>
    /// Shows its first child only in the late update, when the child has missed the earlier part of
    /// the frame.
    /// </summary>
    private sealed class LateShower : Script
    {
        protected override void OnLateUpdate() => Transform.GetChild(0).SceneObject.SetActive(true);
    }

    /// <summary>
    /// The track names its target by the path from the object with the Animation, so "Head" works
    /// only when the clip is played on food. Tests look the clip up as "GO".
    /// </summary>
    private static Clip Clip(WrapMode wrap = WrapMode.Once) =>
        new Clip { Name = "GO", Length = 1, Wrap = wrap }.Track("Head", "at.x", Curve.Linear(0, 0, 1, 100));

    /// <summary>
    /// The clips are set in the callback of AddComponent, so that they are there when the component
    /// starts and plays its main clip. The state that is returned belongs to that clip; the others
    /// are only added.
    /// </summary>
    private AnimationState Play(Clip clip, params Clip[] others)
    {
        var animation = food.AddComponent<Animation>(a =>
        {
            a.Clip = clip;
            foreach (var other in others) a.AddClip(other);
        });
        return animation[clip.Name]!;
    }

    [Fact]
    public void A_curve_bends_by_its_slopes_and_holds_its_ends()
    {
        // The keys are out of order on purpose. Two share time 1: the curve runs up to the first,
        // 10, with flat slopes, which gives 5 at half time, and from time 1 on the second holds
        // with 20. Its slope of 5 does not carry on past the end.
        var curve = new Curve(new Key(1, 10), new Key(0, 0), new Key(1, 20, 0, 5));
        Assert.Equal([0f, 5f, 20f, 20f], [curve.Evaluate(-1), curve.Evaluate(0.5f), curve.Evaluate(1), curve.Evaluate(9)]);
        Assert.Equal(2.5f, Curve.Linear(0, 0, 1, 10).Evaluate(0.25f), 1e-5f);
        // Move returns the new index: the key from index 0 lands behind the two that are at time 1
        // already.
        Assert.Equal(2, curve.Move(0, new Key(1, 5)));
    }

    [Fact]
    public void What_appears_in_a_late_update_is_posed_before_it_is_drawn()
    {
        var room = new SceneObject("Room");
        food.Transform.SetParent(room.Transform);
        food.SetActive(false);
        // 7 is a place the clip never gives, as it starts at 0. If head were drawn before it is
        // posed, x would still be 7 after the step.
        head.Transform.LocalPosition = new(7, 0, 0);
        Play(Clip());
        room.AddComponent<LateShower>();
        Host.Step();
        Assert.Equal(0, head.Transform.LocalPosition.x);
    }

    [Fact]
    public void A_new_clip_replaces_the_main_clip_of_the_same_name()
    {
        // Another clip object with the same name, so that Same can tell the two apart.
        var replacement = Clip();
        Play(Clip());
        var animation = food.GetComponent<Animation>()!;
        animation.AddClip(replacement);
        Assert.Same(replacement, animation["GO"]!.Clip);
        Assert.Equal(1, animation.ClipCount);
    }

    [Fact]
    public void A_clip_that_is_added_again_goes_on_playing()
    {
        var clip = Clip();
        var state = Play(clip);
        Host.Step(6);
        // The clip is under way here. If adding it again made a new state or stopped it, x would
        // stay short of 100.
        food.GetComponent<Animation>()!.AddClip(clip);
        Host.StepUntil(() => !state.Playing);
        Assert.Equal(100, head.Transform.LocalPosition.x, 0.01f);
    }

    [Fact]
    public void The_main_clip_can_be_removed()
    {
        Play(Clip());
        var animation = food.GetComponent<Animation>()!;
        animation.RemoveClip("GO");
        // Without a main clip there is nothing to play, which Play tells by returning false
        // instead of throwing.
        Assert.Equal((0, false), (animation.ClipCount, animation.Play()));
    }

    [Fact]
    public void Tracks_move_parts_components_and_materials_and_skip_what_is_not_there()
    {
        var listener = head.AddComponent<Listener>();
        var renderer = head.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = new Material("SVG/Color");
        var falling = Curve.Linear(0, 1, 1, 0);
        // The last tracks have no target: there is no component Nobody, no child Tail and no at.q.
        // They must not keep the others from moving. The empty path stands for food itself.
        Play(Clip().Track("Head", "turn.z", Curve.Linear(0, 0, 1, 90)).Track("Head", "scale", Curve.Linear(0, 1, 1, 3))
            .Track("Head", "Listener.alpha", falling)
            .Track("Head", "Listener.Tint.g", falling).Track("Head", "material._Color.a", falling).Track("Head", "Nobody.alpha", falling)
            .Track("Tail", "at.x", falling).Track("Head", "at.q", falling)
            .Track("", "active", Curve.Linear(0, 1, 1, 1)));
        Host.StepSeconds(0.5f);
        // At half time each value is midway: x 50, turn 45, scale 2 and the falling ones 0.5.
        Assert.Equal(50, head.Transform.LocalPosition.x, 0.01f);
        Assert.Equal(45, head.Transform.LocalEulerAngles.z, 0.01f);
        Assert.Equal(new Vector3(2, 2, 2), head.Transform.LocalScale);
        Assert.Equal([0.5f, 0.5f, 0.5f], [listener.Alpha, listener.Tint.g, renderer.Material!.Color.a], (a, b) => MathF.Abs(a - b) < 0.01f);
        // The track moves only the green part of the colour, so red keeps its 1.
        Assert.Equal(1, listener.Tint.r);
    }

    /// <summary>
    /// The clip lasts one second. A loop shows its end, not its start, at exactly 1, and at 2.25 it
    /// is a quarter into the third round. To and fro, 1.25 is a quarter of the way back, so x is
    /// 75. At speed -1 a loop steps from 0 to its end and is at 0.75 after a quarter of a second.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Once, 1f, 2.25f, 100f, false)]
    [InlineData(WrapMode.Loop, 1f, 1f, 100f, true)]
    [InlineData(WrapMode.Loop, 1f, 2.25f, 25f, true)]
    [InlineData(WrapMode.PingPong, 1f, 1.25f, 75f, true)]
    [InlineData(WrapMode.ClampForever, 1f, 2.25f, 100f, true)]
    [InlineData(WrapMode.Loop, -1f, 0.25f, 75f, true)]
    public void Clips_wrap(WrapMode wrap, float speed, float seconds, float x, bool playing)
    {
        var state = Play(Clip(wrap));
        state.Speed = speed;
        Host.StepSeconds(seconds);
        Assert.Equal(x, head.Transform.LocalPosition.x, 0.05f);
        Assert.Equal(playing, state.Playing);
        // A clip that has run out goes back to time 0 but leaves its object in the last pose, so
        // Time and x differ here.
        if (!playing) Assert.Equal(0, state.Time);
    }

    [Fact]
    public void A_clip_that_is_held_at_an_end_moves_at_once_when_it_is_played_again()
    {
        var state = Play(Clip(WrapMode.ClampForever));
        // The speeds cover each way to start from a held end: on from the end the clip is already
        // at, which has to begin again at the other one, and back from it. With Once as the new
        // wrap, the end still held must not stop the clip at once.
        foreach (var speed in new[] { 1, 1, -1, -1, 1 }) Expect(speed);
        state.Wrap = WrapMode.Once;
        Expect(1);

        void Expect(float speed)
        {
            state.Speed = speed;
            food.GetComponent<Animation>()!.Play();
            Host.StepSeconds(0.25f);
            // A quarter of a second from the start gives 25, and from the end, backwards, 75.
            Assert.Equal(speed > 0 ? 25 : 75, head.Transform.LocalPosition.x, 0.05f);
            // Long enough to reach the end and be held there before the next call.
            Host.StepSeconds(3);
        }
    }

    [Fact]
    public void Events_reach_methods_in_order_with_what_they_take()
    {
        var listener = food.AddComponent<Listener>();
        var clip = Clip(WrapMode.Loop);
        // The arguments follow what the method takes: Say gets the text, Count the number and
        // Whole the event itself. No method is called Nobody, and that event is passed over.
        clip.Events.AddRange(
            [new(0, "Plain"), new(0.25f, "Say", "hey"), new(0.5f, "Count", Int: 3), new(0.75f, "Whole", "x", 1), new(0.8f, "Nobody")]);
        Play(clip);
        // 1.3 seconds are a full round and the first 0.3 of the next, so the events at 0 and 0.25
        // come twice.
        Host.StepSeconds(1.3f);
        Assert.Equal("plain hey 3 x1 plain hey", string.Join(' ', listener.Heard));
    }

    [Fact]
    public void An_event_at_a_turning_point_is_raised_once_in_each_turn()
    {
        var listener = food.AddComponent<Listener>();
        var clip = Clip(WrapMode.PingPong);
        clip.Events.AddRange([new(0, "Say", "start"), new(1, "Say", "end")]);
        Play(clip);
        // The turning points are at 0, 1, 2 and 3 seconds. Each belongs to the way there and the
        // way back, yet must be heard once.
        Host.StepSeconds(3.5f);
        Assert.Equal(["start", "end", "start", "end"], listener.Heard);
    }

    [Theory]
    [InlineData(WrapMode.Loop, "end middle start end middle")]
    [InlineData(WrapMode.PingPong, "end middle start middle")]
    public void A_repeating_clip_that_runs_backwards_raises_the_events_of_its_ends(WrapMode wrap, string heard)
    {
        var listener = food.AddComponent<Listener>();
        var clip = Clip();
        clip.Events.AddRange([new(0, "Say", "start"), new(0.5f, "Say", "middle"), new(1, "Say", "end")]);
        // The run is moved by hand, without an Animation, so the times are exact. The wrap goes to
        // MoveTo, so the one of the clip does not matter.
        var run = new ClipRun(clip, food) { Time = 1 };
        // The first move goes nowhere, yet raises the event at the place where the run begins.
        // Below 0, a loop goes on from its end, so "end" comes before "middle"; to and fro it
        // turns round and meets "middle" again without "end".
        foreach (var time in new[] { 1, 0.5, 0, -0.5 }) run.MoveTo(time, wrap);
        Assert.Equal(heard, string.Join(' ', listener.Heard));
    }

    [Fact]
    public void A_clip_that_has_run_backwards_raises_the_event_at_its_start_when_it_plays_again()
    {
        var listener = food.AddComponent<Listener>();
        var clip = Clip();
        clip.Events.Add(new(0, "Say", "start"));
        var state = Play(clip);
        state.Time = 1;
        state.Speed = -1;
        // A little more than the second it takes to run back from 1 to 0, so that the clip reaches
        // its start and stops.
        Host.StepSeconds(1.1f);
        Assert.Equal((false, 1), (state.Playing, listener.Heard.Count));
        state.Speed = 1;
        food.GetComponent<Animation>()!.Play();
        Host.StepSeconds(0.1f);
        Assert.Equal(["start", "start"], listener.Heard);
    }

    public sealed class Repeater : Script
    {
        public int Ends;

        private void AtEnd()
        {
            Ends++;
            // Only the first end plays the clip again; otherwise it would never stop.
            if (Ends == 1) GetComponent<Animation>()!.Play("GO");
        }
    }

    [Fact]
    public void The_event_at_the_end_of_a_clip_can_start_it_again()
    {
        var repeater = food.AddComponent<Repeater>();
        var clip = Clip();
        clip.Events.Add(new(1, "AtEnd"));
        var state = Play(clip);
        Host.StepSeconds(1.5f);
        Assert.Equal((1, true), (repeater.Ends, state.Playing));
        // A restart within a frame may shift the clip slightly. At 100 a second, the 4 allows for
        // 0.04 seconds.
        Assert.Equal(50, head.Transform.LocalPosition.x, 4f);
        // The second run ends about two seconds after the first began, and this time nothing
        // restarts it.
        Host.StepSeconds(1);
        Assert.Equal((2, false), (repeater.Ends, state.Playing));
    }

    public sealed class Returner : Script
    {
        private void AtEnd()
        {
            var animation = GetComponent<Animation>()!;
            // The speed is set before Play, so that Play finds the clip at its end and about to
            // run back. The event lies at that end and is not met again on the way to the start.
            animation["GO"]!.Speed = -1;
            animation.Play("GO");
        }
    }

    [Fact]
    public void The_event_at_the_end_of_a_clip_can_play_it_backwards()
    {
        food.AddComponent<Returner>();
        var clip = Clip();
        clip.Events.Add(new(1, "AtEnd"));
        var state = Play(clip);
        Host.StepSeconds(1.25f);
        Assert.True(state.Playing);
        // One second there and a quarter back.
        Assert.Equal(75, head.Transform.LocalPosition.x, 4f);
    }

    [Fact]
    public void Playing_another_rewinds_the_first_and_playing_the_same_runs_on()
    {
        var state = Play(Clip(WrapMode.Loop), new Clip { Name = "OTHER", Length = 1 });
        var animation = food.GetComponent<Animation>()!;
        Host.StepSeconds(0.5f);
        // Play on the clip that is playing returns true but leaves its time alone.
        Assert.True(animation.Play("GO"));
        Assert.Equal(0.5f, state.Time, 0.001f);
        Assert.True(animation.Play("OTHER"));
        // The state of the first clip is stopped and rewound, while IsPlaying speaks for the whole
        // component, where OTHER now runs.
        Assert.Equal((false, 0f, true), (state.Playing, state.Time, animation.IsPlaying));
        Assert.False(animation.Play("NONE"));
    }

    [Fact]
    public void Switched_off_it_stands_still_and_a_hidden_object_starts_its_default_clip_again()
    {
        var state = Play(Clip(WrapMode.Loop), new Clip { Name = "OTHER", Length = 9 });
        var animation = food.GetComponent<Animation>()!;
        Host.StepSeconds(0.25f);
        animation.Enabled = false;
        Host.StepSeconds(1);
        animation.Enabled = true;
        Host.StepSeconds(0.25f);
        // The second spent switched off does not count: 0.25 and 0.25 make 50.
        Assert.Equal(50, head.Transform.LocalPosition.x, 0.05f);
        animation.Play("OTHER");
        food.SetActive(false);
        food.SetActive(true);
        // Hiding forgets that OTHER was played. Showing the object starts the main clip, even
        // before the next step.
        Assert.True(state.Playing);
    }

    [Fact]
    public void Rewinding_works_on_hidden_objects()
    {
        var state = Play(Clip());
        Host.StepSeconds(0.5f);
        food.SetActive(false);
        state.Time = 0;
        // Sample poses by the states that are enabled, so the state is switched on just for the
        // call. No step follows, which shows that Sample works at once and on a hidden object.
        state.Enabled = true;
        food.GetComponent<Animation>()!.Sample();
        state.Enabled = false;
        Assert.Equal(0, head.Transform.LocalPosition.x);
    }

    [Fact]
    public void An_animator_follows_triggers_and_the_end_of_clips()
    {
        // Idle waits for a trigger, Jump goes on by itself through "end", and Dial does not run at
        // all: its time is read from the number called "dial".
        var plan = new AnimatorPlan
        {
            Start = "Idle",
            States =
            {
                ["Idle"] = new() { Clip = Clip(WrapMode.Loop), On = { ["Start"] = "Jump" } },
                ["Jump"] = new() { Clip = Clip(), Speed = 2, On = { ["end"] = "Dial" } },
                ["Dial"] = new() { Clip = Clip(), Time = "dial" },
            },
        };
        var animator = food.AddComponent<Animator>(a => a.Plan = plan);
        Host.StepSeconds(1.5f);
        // The normalized time counts rounds too, so a loop of one second is at 1.5 and not at 0.5.
        Assert.Equal(("Idle", 1.5f), (animator.Current.Name, MathF.Round(animator.Current.NormalizedTime, 3)));
        animator.SetTrigger("Start");
        // The trigger names the next state at once, but the change itself comes with a step.
        Assert.Equal("Jump", animator.Next?.Name);
        // Speed 2 makes 0.25 seconds half of the clip.
        Host.StepSeconds(0.25f);
        Assert.True(animator.Current.Is("Base Layer.Jump"));
        Assert.Equal(50, head.Transform.LocalPosition.x, 0.05f);
        // Jump has now run 0.55 seconds, which is 1.1 of its clip, so "end" has led to Dial.
        Host.StepSeconds(0.3f);
        animator.SetFloat("dial", 0.3f);
        // Evaluate with 0 applies the new number or state without letting time pass.
        animator.Evaluate(0);
        Assert.Equal(("Dial", 30f), (animator.Current.Name, MathF.Round(head.Transform.LocalPosition.x, 2)));
        animator.Play(Animator.HashOf("Base Layer.Idle"), 0.75f);
        animator.Evaluate(0);
        Assert.Equal(75, head.Transform.LocalPosition.x, 0.05f);
        Assert.Throws<ArgumentException>(() => animator.Play("Nowhere"));
    }

    [Fact]
    public void A_state_that_runs_backwards_never_reaches_its_end()
    {
        var plan = new AnimatorPlan
        {
            States = { ["Back"] = new() { Clip = Clip(), Speed = -1, On = { ["end"] = "Over" } }, ["Over"] = new() },
        };
        var animator = food.AddComponent<Animator>(a => a.Plan = plan);
        // Starts at the end of the clip, the very place where "end" would be reached if the
        // direction were not looked at.
        animator.Play("Back", 1);
        Host.StepSeconds(0.5f);
        Assert.Equal("Back", animator.Current.Name);
        Assert.Equal(50, head.Transform.LocalPosition.x, 0.05f);
        // Nor does it when other code takes over the object.
        animator.LetGo();
        Host.Step();
        Assert.Equal("Back", animator.Current.Name);
        animator.Play("Back", 0.5f);
        // The two speeds multiply: -1 times -1 runs forwards. From 0.5, 0.6 seconds pass the end
        // at 1, and only now does "end" lead to Over.
        animator.Speed = -1;
        Host.StepSeconds(0.6f);
        Assert.Equal("Over", animator.Current.Name);
    }

    /// <summary>
    /// The clip starts at 0.5, so x is 100 from 1.5 on. In the loop, 2.75 seconds are 0.75 of the
    /// second round and 0.25 of the clip, so x is 25. Stopped is raised only where the timeline
    /// ends for good, and head stays shown after that, even with an item of length 0.
    /// </summary>
    [Theory]
    [InlineData(TimelineWrap.Hold, 3f, true, 100f, 1.75f)]
    [InlineData(TimelineWrap.None, 3f, false, 100f, 1.75f)]
    [InlineData(TimelineWrap.None, 3f, false, 100f, 0f)]
    [InlineData(TimelineWrap.Loop, 2.75f, true, 25f, 1.75f)]
    public void A_timeline_plays_its_tracks(TimelineWrap wrap, float seconds, bool playing, float x, float shownSeconds)
    {
        var timeline = new Timeline
        {
            Length = 2,
            Tracks =
            [
                new ClipTrack { Items = [new() { At = 0.5f, Clip = Clip() }] },
                new ActivationTrack { Target = "Head", Items = [new() { At = 0.25f, Length = shownSeconds }] },
            ],
        };
        var director = food.AddComponent<TimelineDirector>();
        var stopped = 0;
        director.Stopped += _ => stopped++;
        director.Play(timeline, wrap);
        Host.StepSeconds(0.2f);
        // The item that shows head begins at 0.25, and until then the track keeps it hidden.
        Assert.False(head.ActiveSelf);
        Host.StepSeconds(seconds - 0.2f);
        Assert.Equal((playing, playing ? 0 : 1, true), (director.IsPlaying, stopped, head.ActiveSelf));
        Assert.Equal(x, head.Transform.LocalPosition.x, 0.05f);
    }

    [Fact]
    public void A_timeline_s_clip_that_runs_backwards_raises_each_event_once()
    {
        var listener = food.AddComponent<Listener>();
        var clip = Clip();
        clip.Events.AddRange([new(0.25f, "Say", "first"), new(0.75f, "Say", "second")]);
        // At speed -1 the item begins at the clip's end, so the event at 0.75 comes before the one
        // at 0.25.
        var timeline = new Timeline { Length = 1, Tracks = [new ClipTrack { Items = [new() { Clip = clip, Speed = -1 }] }] };
        food.AddComponent<TimelineDirector>().Play(timeline);
        Host.StepSeconds(1);
        Assert.Equal(["second", "first"], listener.Heard);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(0.5f)]
    public void A_clip_in_a_looping_timeline_raises_each_event_once_in_every_round(float at)
    {
        var listener = food.AddComponent<Listener>();
        var clip = Clip();
        clip.Events.AddRange([new(0, "Say", "start"), new(0.25f, "Say", "middle"), new(1, "Say", "end")]);
        // No length is given, so the timeline takes it from its item: 1 second, or 1.5 when the
        // item starts at 0.5.
        var timeline = new Timeline { Tracks = [new ClipTrack { Items = [new() { At = at, Clip = clip }] }] };
        food.AddComponent<TimelineDirector>().Play(timeline, TimelineWrap.Loop);
        // Stops 0.1 seconds short of two rounds, just before the second "end".
        Host.StepSeconds(timeline.Length * 2 - 0.1f);
        Assert.Equal(["start", "middle", "end", "start", "middle"], listener.Heard);
    }

    [Fact]
    public void A_sound_that_fills_a_looping_timeline_is_heard_in_every_round()
    {
        // 48000 samples at 48000 a second, on one channel, make exactly one second. The sound thus
        // ends at the moment the next round has to start it again.
        var sound = new AudioClip("tone", new float[48000], 1, 48000);
        var timeline = new Timeline { Tracks = [new SoundTrack { Items = [new() { Sound = sound }] }] };
        food.AddComponent<TimelineDirector>().Play(timeline, TimelineWrap.Loop);
        Host.StepSeconds(1.5f);
        Assert.Equal(0.5f, food.GetComponent<AudioSource>()!.Seconds, 0.05f);
        Assert.True(food.GetComponent<AudioSource>()!.Playing);
    }

    [Fact]
    public void A_timeline_that_an_item_stops_shows_none_of_the_later_items()
    {
        var shown = 0;
        // Both items begin at 0, so one evaluation would reach the two of them. The first stops
        // the director in the middle of it.
        var timeline = new Timeline
        {
            Tracks = [new CallTrack { Items = [new() { Call = d => d.Stop() }, new() { Call = _ => shown++ }] }]
        };
        var director = food.AddComponent<TimelineDirector>();
        director.Play(timeline);
        director.Evaluate();
        Assert.Equal((false, 0), (director.IsPlaying, shown));
    }

    [Fact]
    public void A_director_that_still_holds_the_end_of_a_timeline_plays_the_next_one()
    {
        var heard = new List<string>();
        Timeline Saying(string word) =>
            new() { Length = 1, Tracks = [new CallTrack { Items = [new() { Length = 1, Call = _ => heard.Add(word) }] }] };
        var director = food.AddComponent<TimelineDirector>();
        director.Play(Saying("old"), TimelineWrap.Hold);
        Host.StepSeconds(2);
        // Drops what the first timeline said in its own time. If the director still ran the held
        // one, "old" would turn up again below.
        heard.Clear();
        director.Timeline = Saying("new");
        director.Play();
        Host.StepSeconds(0.5f);
        // Call is run in each frame of the item, so the word is heard many times.
        Assert.Equal(["new"], heard.Distinct());
    }

    private sealed class CallTrack : TimelineTrack<CallItem>;

    private sealed class CallItem : TimelineItem
    {
        public required Action<TimelineDirector> Call;
        public override TimelineBehaviour Create(TimelineDirector director) => new Run(Call);

        private sealed class Run(Action<TimelineDirector> call) : TimelineBehaviour
        {
            /// <summary>
            /// Passes on each frame, not just the first, with the director that runs the item.
            /// </summary>
            public override void Frame(EngineObject? bound, float time) => call(Director);
        }
    }

    [Fact]
    public void What_rides_through_a_bend_turns_a_little_in_each_frame()
    {
        var bend = food.AddComponent<BezierPath>(p => p.Points = [new(0, 0), new(0, 100), new(100, 100), new(100, 0)]);
        // 201 points give 200 steps for a turn of 180 degrees, about 0.9 each.
        var headings = Enumerable.Range(0, 201).Select(i => Vector2.Heading(bend.RotationAt(i / 200f) * Vector3.Forward)).ToArray();
        Assert.Equal([90f, 0f, -90f], [headings[0], headings[100], headings[200]], (a, b) => MathF.Abs(a - b) < 1);
        // No step may turn back or by more than 2 degrees, which a jump between two pieces of the
        // path would do.
        Assert.All(headings.Zip(headings.Skip(1)), pair => Assert.InRange(pair.First - pair.Second, 0, 2));
    }

    [Fact]
    public void Paths_measure_evenly_and_end_as_asked()
    {
        var path = food.AddComponent<BezierPath>(p => p.Points = [new(0, 0), new(0, 0), new(100, 0), new(100, 0)]);
        Assert.Equal(100, path.Length, 0.1f);
        // The control points lie on the ends, so the plain curve would be slow there and reach
        // only about 15.6 at 0.25. PointAt goes by length and gives 25.
        Assert.Equal(25, path.PointAt(0.25f).x, 0.5f);
        // 125 is 25 past the end of a path of 100: a loop starts over, a reversed path comes back
        // to 75, and a stopped one stays at 100.
        Assert.Equal([25f, 75f, 100f],
            [.. new[] { PathEnd.Loop, PathEnd.Reverse, PathEnd.Stop }.Select(end => MathF.Round(path.PointAtDistance(125, end).x))]);
        Assert.True(Vector3.Right == path.RotationAt(0.5f) * Vector3.Forward);
        var straight = food.AddComponent<WayPointPath>(p =>
        {
            p.Kind = PathKind.Linear;
            p.Points = [new(30, 40), new(30, 50)];
        });
        // The first segment leads from the origin to (30, 40), which is 50 long, so two points
        // make two segments.
        Assert.Equal([50f, 10f], straight.SegmentLengths);
        Assert.Equal(2, straight.Draw(10).Length);
    }
}
