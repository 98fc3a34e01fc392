/*
 * Checks the order in which scripts wake, enable, start, update, disable and are destroyed, and
 * also transforms under re-parenting, routines, delayed calls and work on the main thread. Small
 * scripts write each callback to one static log, and the tests compare that log after stepping the
 * host frame by frame. Destruction is deferred, so tests that destroy something step once before
 * they look at the outcome.
 */
using System.Collections;

namespace Kelvo.Engine.Tests;

public sealed class LifeCycleTests : HeadlessTest
{
    /// <summary>
    /// Static so that the nested scripts can write to it. xUnit makes a new instance for each test
    /// and runs the tests of a class one after another, so clearing it in the constructor is
    /// enough.
    /// </summary>
    private static readonly List<string> Log = [];

    public LifeCycleTests()
    {
        Log.Clear();
        Scenes.Create("Test");
    }

    private sealed class Teller : Script
    {
        public string Says = "";
        /// <summary>
        /// Has to be set in the callback of AddComponent, since OnWake reads it and runs before
        /// AddComponent returns.
        /// </summary>
        public bool HidesItself;

        protected override void OnWake()
        {
            Log.Add(Name + " wake");
            if (HidesItself) SceneObject.SetActive(false);
        }

        protected override void OnEnable() => Log.Add(Name + " enable");
        protected override void OnStart() => Log.Add(Name + " start" + Says);
        protected override void OnUpdate() => Log.Add(Name + " update");
        /// <summary>
        /// Adds "off" when the component's own switch caused the call, and nothing when its object
        /// was hidden or destroyed.
        /// </summary>
        protected override void OnDisable() => Log.Add(Name + " disable" + (Enabled ? "" : " off"));
        protected override void OnDestroy() => Log.Add(Name + " destroy");
        private void Hello(string who) => Log.Add("hello " + who);
    }

    /// <summary>
    /// The copy contains a Copier as well, so each copy makes another one when it starts.
    /// </summary>
    private sealed class Copier : Script
    {
        protected override void OnStart() => Clone(SceneObject);
    }

    [Fact]
    public void Components_wake_at_once_start_later_and_update_after_that()
    {
        var teller = new SceneObject("A").AddComponent<Teller>();
        Assert.Equal(["A wake", "A enable"], Log);
        // Set after wake but before the first step, so its appearance in the log proves that start
        // waits for the frame.
        teller.Says = " late";
        Host.Step();
        Assert.Equal(["A wake", "A enable", "A start late", "A update"], Log);
    }

    private sealed class Maker : Script
    {
        protected override void OnUpdate() => new SceneObject("U").AddComponent<Teller>();
        protected override void OnLateUpdate() => new SceneObject("L").AddComponent<Teller>();
    }

    [Fact]
    public void What_a_frame_makes_starts_before_the_frame_is_drawn()
    {
        new SceneObject("M").AddComponent<Maker>();
        Host.Step();
        // Both objects start within the one step, even the one made in late update, but neither
        // gets an update in the frame that made it.
        Assert.Equal(["U wake", "U enable", "U start", "L wake", "L enable", "L start"], Log);
    }

    [Fact]
    public void In_a_tree_parents_come_first_and_all_disable_before_the_first_destroy()
    {
        var parent = SceneObject.Dormant("P");
        var child = SceneObject.Dormant("C");
        child.Transform.SetParent(parent.Transform);
        // The child gets its script first, so that the expected order can only come from the tree
        // and not from the order of adding.
        child.AddComponent<Teller>();
        parent.AddComponent<Teller>();
        Assert.Empty(Log);
        parent.Transform.MoveToScene(Scenes.Active);
        Activation.Activate([parent]);
        Assert.Equal(["P wake", "P enable", "C wake", "C enable"], Log);
        Log.Clear();
        EngineObject.Destroy(parent);
        // Destroy only marks the tree; both still count as alive until the step.
        Assert.True(parent && child);
        Host.Step();
        Assert.False(parent || child);
        Assert.Equal(["P disable", "C disable", "P destroy", "C destroy"], Log);
    }

    [Fact]
    public void A_component_that_hides_itself_in_wake_is_not_enabled()
    {
        new SceneObject("A").AddComponent<Teller>(t => t.HidesItself = true);
        Host.Step();
        Assert.Equal(["A wake"], Log);
    }

    [Fact]
    public void A_component_that_is_added_switched_off_wakes_after_all_its_fields_are_set()
    {
        new SceneObject("A").AddComponent<Teller>(t =>
        {
            t.Enabled = false;
            t.Name = "B";
        });
        // The name B shows that the callback ran before wake. Being switched off prevents enable,
        // not wake.
        Assert.Equal(["B wake"], Log);
    }

    [Fact]
    public void Its_own_switch_reads_as_off_in_disable()
    {
        var teller = new SceneObject("A").AddComponent<Teller>();
        teller.Enabled = false;
        teller.Enabled = true;
        teller.SceneObject.SetActive(false);
        // The first disable comes from the component's own switch, the second from hiding the
        // object while that switch stays on.
        Assert.Equal(["A wake", "A enable", "A disable off", "A enable", "A disable"], Log);
    }

    [Fact]
    public void Messages_reach_private_methods_and_disabled_components()
    {
        var teller = new SceneObject("A").AddComponent<Teller>();
        teller.Enabled = false;
        teller.SceneObject.SendMessage("Hello", "you");
        // A message that nobody receives is no error, hence the empty console below.
        teller.SceneObject.SendMessage("Nobody");
        Assert.Contains("hello you", Log);
        Assert.Empty(Host.Console);
    }

    [Fact]
    public void A_child_that_leaves_a_marked_parent_lives_on()
    {
        var parent = new SceneObject("P");
        var child = new SceneObject("C");
        child.Transform.SetParent(parent.Transform);
        EngineObject.Destroy(parent);
        child.AddComponent<Teller>();
        // Below a parent that is marked for destruction the script wakes but is not enabled; that
        // follows when the child leaves.
        Assert.Equal(["C wake"], Log);
        child.Transform.SetParent(null);
        Host.Step();
        Assert.True(child && !parent);
        Assert.Equal(["C wake", "C enable", "C start", "C update"], Log);
    }

    [Fact]
    public void Re_parenting_keeps_the_world_placement_also_below_a_flat_parent()
    {
        var parent = new SceneObject("P").Transform;
        var child = new SceneObject("C").Transform;
        parent.LocalPosition = new(10, 20, 0);
        // The zero depth cannot be divided by, yet x and y must still convert: (5, 6) lies at (-7,
        // 2.5) locally, after taking off the position, the quarter turn and the scale of 2.
        parent.LocalScale = new(2, 2, 0);
        parent.LocalEulerAngles = new(0, 0, 90);
        child.Position = new(5, 6, 0);
        child.LocalScale = new(3, 3, 1);
        child.SetParent(parent);
        Assert.True((child.Position - new Vector3(5, 6, 0)).Magnitude < 1e-3f, child.Position.ToString());
        Assert.Equal(3, child.WorldScale.x, 1e-3f);
        Assert.Equal(0, child.EulerAngles.z, 1e-2f);
        parent.LocalPosition += Vector3.Right;
        // Moving the parent by one moves the child from 5 to 6, so it really is attached and not
        // merely left in place.
        Assert.Equal(6, child.Position.x, 1e-3f);
    }

    [Fact]
    public void A_turned_thing_looks_the_same_when_it_leaves_a_mirrored_group_and_returns()
    {
        var group = new SceneObject("Group").Transform;
        group.LocalScale = new(-2, 2, 1);
        group.LocalEulerAngles = new(0, 0, 90);
        var hat = group.AddChild("Hat");
        hat.LocalEulerAngles = new(0, 0, 30);
        hat.LocalScale = new(3, 3, 1);
        AssertNear(new(-6, 6, 1), hat.WorldScale);
        var corner = hat.TransformPoint(new(10, 5, 0));
        // Goes to the root, then below a plain object, then back. A corner off both axes is
        // compared each time, as it would reveal a wrong turn or mirroring that the position alone
        // hides.
        foreach (var next in (Transform?[])[null, new SceneObject("Other").Transform, group])
        {
            hat.SetParent(next);
            AssertNear(corner, hat.TransformPoint(new(10, 5, 0)));
        }
        AssertNear(new(0, 0, 30), hat.LocalEulerAngles);
        AssertNear(new(3, 3, 1), hat.LocalScale);

        static void AssertNear(Vector3 expected, Vector3 actual) =>
            Assert.True((expected - actual).Magnitude < 1e-3f, $"expected {expected}, found {actual}");
    }

    [Fact]
    public void The_angle_of_a_thing_in_a_mirrored_group_is_the_one_that_is_seen()
    {
        var group = new SceneObject("Group").Transform;
        group.LocalScale = new(-1, 1, 1);
        var arrow = group.AddChild("Arrow");
        arrow.LocalEulerAngles = new(0, 0, 30);
        // Mirroring x turns 30 degrees counter-clockwise into 30 clockwise, which reads as 330.
        Assert.Equal(330, arrow.EulerAngles.z, 0.01f);

        arrow.EulerAngles = new(0, 0, 90);
        // At a visible angle of 90 degrees, up has to point left, whatever the local angle is.
        Assert.True(Vector3.Distance(Vector3.Left, arrow.TransformVector(Vector3.Up)) < 1e-3f);
    }

    [Theory, InlineData(-1, 1, 1), InlineData(1, -1, 1), InlineData(-1, 1, -1), InlineData(-1, -1, 1)]
    public void A_turned_thing_in_a_mirrored_group_stays_when_it_gets_the_size_that_it_has(float groupX, float groupY, float hatY)
    {
        var group = new SceneObject("Group").Transform;
        group.LocalScale = new(groupX, groupY, 1);
        var hat = group.AddChild("Hat");
        hat.LocalEulerAngles = new(0, 0, 30);
        hat.LocalScale = new(1, hatY, 1);
        // Writing back the same value must not move a minus sign to another axis. A mirror on x
        // equals one on y plus a half turn, so the signs alone do not tell which was meant.
        hat.WorldScale = hat.WorldScale;
        Assert.Equal(1, hat.LocalScale.x, 1e-3f);
        Assert.Equal(hatY, hat.LocalScale.y, 1e-3f);
    }

    [Theory, InlineData(1, 1, 0), InlineData(2, 0, 0), InlineData(0, 0, 3), InlineData(0, 0, 0)]
    public void Points_below_flat_objects_stay_finite(float x, float y, float z)
    {
        var flat = new SceneObject("P").Transform;
        flat.LocalScale = new(x, y, z);
        flat.LocalEulerAngles = new(0, 90, 0);
        flat.LocalPosition = new(1, 2, 3);
        var point = new Vector3(4, 5, 6);
        // Axes scaled to zero read as 0; the others survive the round trip.
        var kept = Vector3.Scale(point, new(x > 0 ? 1 : 0, y > 0 ? 1 : 0, z > 0 ? 1 : 0));
        // With scale (1, 1, 0) the point (4, 5, 6) returns as (4, 5, 0). A division by zero would
        // give NaN or infinity, which fails the comparison.
        Assert.True(kept == flat.InverseTransformPoint(flat.TransformPoint(point)));
    }

    [Fact]
    public void What_is_placed_in_the_world_below_a_popup_that_has_yet_to_grow_keeps_its_place()
    {
        var popup = new SceneObject("Popup").Transform;
        popup.LocalScale = new(0, 0, 1);
        var mark = popup.AddChild("Mark");
        mark.LocalPosition = new(400, -175, 0);
        // At scale 0 the world position no longer tells x and y apart from 0, so the setter has to
        // keep the local 400 and -175 and take only the new z.
        mark.Position = mark.Position with { z = 5 };
        popup.LocalScale = Vector3.One;
        Assert.Equal(new(400, -175, 5), mark.LocalPosition);
    }

    [Fact]
    public void Routines_wait_as_told_and_end_with_their_object()
    {
        IEnumerator Steps()
        {
            Log.Add("begin");
            yield return Wait.Frames(0);
            Log.Add("at once");
            yield return null;
            Log.Add("next");
            yield return Wait.Seconds(0.1f);
            Log.Add("later");
            yield return Inner();
            Log.Add("end");
        }
        IEnumerator Inner()
        {
            yield return Wait.FrameEnd;
            Log.Add("frame end");
        }
        var o = new SceneObject("A");
        var routine = o.StartRoutine(Steps())!;
        // Starting runs the routine up to its first real wait, and waiting for 0 frames is none.
        Assert.Equal(["begin", "at once"], Log);
        Host.Step();
        Assert.Equal("next", Log[^1]);
        // 0.1 seconds are 6 frames: after 5 it still waits, and the sixth continues it.
        Host.Step(5);
        Assert.Equal("next", Log[^1]);
        Host.Step();
        // The inner iterator waits for the end of this same frame, and the outer one resumes right
        // after it.
        Assert.Equal(["later", "frame end", "end"], Log[^3..]);
        Assert.True(routine.Done);

        var second = o.StartRoutine(Steps())!;
        o.SetActive(false);
        Assert.True(second.Done);
        // A hidden object cannot start a routine and returns null.
        Assert.Null(o.StartRoutine(Steps()));
    }

    private sealed class Broken : IDisposable
    {
        public void Dispose() => throw new InvalidOperationException("clean-up");
    }

    [Fact]
    public void A_failing_routine_ends_alone()
    {
        static IEnumerator Asks()
        {
            yield return Wait.Until(() => throw new InvalidOperationException("test"));
        }
        static IEnumerator CleansUp()
        {
            using var broken = new Broken();
            yield return Wait.Seconds(10);
        }
        static IEnumerator Goes()
        {
            yield return null;
            Log.Add("goes on");
        }
        var o = new SceneObject("A");
        var asks = o.StartRoutine(Asks())!;
        var cleans = o.StartRoutine(CleansUp())!;
        o.StartRoutine(Goes());
        Host.Step();
        Assert.Equal(["goes on"], Log);
        // Hiding the object ends the waiting routine early, which runs its using block and so the
        // throwing Dispose.
        o.SetActive(false);
        Assert.True(asks.Done && cleans.Done);
        // One message comes from the failing condition, the other from the failing clean-up.
        Assert.Equal(2, Host.Console.Length);
    }

    [Fact]
    public void A_routine_that_an_inner_iterator_stops_goes_no_further()
    {
        Routine? routine = null;
        IEnumerator Outer()
        {
            // This wait lets the variable be assigned before Inner uses it; without it Inner would
            // run inside StartRoutine, while it is still null.
            yield return null;
            yield return Inner();
            Log.Add("goes on");
        }
        IEnumerator Inner()
        {
            routine!.Stop();
            yield break;
        }
        routine = new SceneObject("A").StartRoutine(Outer())!;
        Host.Step();
        Assert.True(routine.Done);
        Assert.Empty(Log);
    }

    private sealed class Waiter : Script
    {
        public readonly List<int> Frames = [];

        protected override void OnUpdate()
        {
            // The routine records its first frame while it is being started, so the list is filled
            // by the next update and no second routine begins.
            if (Frames.Count == 0) StartRoutine(Wander());
        }

        private IEnumerator Wander()
        {
            foreach (var wait in new Wait?[] { null, Wait.Seconds(0), Wait.Until(() => true), null })
            {
                Frames.Add(Time.FrameCount);
                yield return wait;
            }
        }
    }

    [Fact]
    public void Every_wait_lasts_at_least_until_the_next_frame()
    {
        var waiter = new SceneObject("A").AddComponent<Waiter>();
        Host.Step(4);
        // Each wait costs exactly one frame here, even zero seconds and a condition that is true
        // from the start.
        Assert.Equal([1, 2, 3, 4], waiter.Frames);
    }

    [Fact]
    public void Delayed_calls_also_reach_hidden_objects()
    {
        var teller = new SceneObject("A").AddComponent<Teller>();
        teller.CallLater(() => Log.Add("call"), 0.05f);
        teller.CallLater(() => Log.Add("never"), 0.05f);
        // Drops both calls made so far, so the single "call" in the log comes from the one
        // requested after it.
        teller.CancelCalls();
        teller.CallLater(() => Log.Add("call"), 0.05f);
        teller.SceneObject.SetActive(false);
        Host.Step(3);
        Assert.Single(Log, "call");
        Assert.DoesNotContain("never", Log);
    }

    [Fact]
    public void A_delayed_call_that_destroys_an_object_cancels_the_calls_of_that_object()
    {
        var teller = new SceneObject("A").AddComponent<Teller>();
        var other = new SceneObject("B").AddComponent<Teller>();
        teller.CallLater(() => EngineObject.Destroy(other.SceneObject), 0.05f);
        // Both calls are due in the same frame, so this one must be dropped even though its time
        // has already come.
        other.CallLater(() => Log.Add("never"), 0.05f);
        Host.Step(5);
        Assert.DoesNotContain("never", Log);
    }

    [Fact]
    public void A_delayed_call_that_asks_for_the_next_one_does_not_hang_the_frame()
    {
        var teller = new SceneObject("A").AddComponent<Teller>();
        void Again()
        {
            Log.Add("again");
            teller.CallLater(Again, 0);
        }
        teller.CallLater(Again, 0);
        // Clears wake and enable, and would also hide a call made at once; what is counted below
        // comes from the three steps, one call in each.
        Log.Clear();
        Host.Step(3);
        Assert.Equal(3, Log.Count(l => l == "again"));
    }

    [Fact]
    public void Routines_stop_by_the_name_of_their_method()
    {
        var teller = new SceneObject("A").AddComponent<Walker>();
        Routine[] both = [teller.StartRoutine(teller.Walk())!, teller.StartRoutine("Walk")!];
        var other = teller.StartRoutine(teller.Rest())!;
        // The last is a piece of the name that the compiler gives the routine's class.
        foreach (var name in (string[])["Walk", "WalkFar", "Walk>d__1"]) teller.StopRoutine(name);
        // The name matches a routine started from an iterator as well as one started by name, but
        // only as a whole: neither a longer name nor a fragment stops Rest.
        Assert.Equal([true, true, false], both.Append(other).Select(r => r.Done));
    }

    private sealed class Walker : Script
    {
        public IEnumerator Walk() { yield return Wait.Seconds(9); }
        public IEnumerator Rest() { yield return Wait.Seconds(9); }
    }

    [Fact]
    public void A_reset_frees_a_thread_that_waits_for_the_main_thread()
    {
        MainThread.Adopt();
        SynchronizationContext.SetSynchronizationContext(null);
        // Send blocks until the main thread takes the work, and nothing here does. As a background
        // thread it cannot keep the process alive if the test fails.
        var sender = new Thread(() => new MainThread().Send(_ => { }, null)) { IsBackground = true };
        sender.Start();
        var isFree = SpinWait.SpinUntil(() =>
        {
            // Repeated, because the first reset may come before the thread has begun to wait.
            Statics.ResetAll();
            return !sender.IsAlive;
        }, 5000);
        Assert.True(isFree);
    }

    [Fact]
    public async Task Awaiting_resumes_on_the_main_thread()
    {
        var done = false;
        async Task Work()
        {
            await MainThread.Delay(0.02f);
            done = MainThread.IsCurrent;
        }
        MainThread.Adopt();
        var work = Work();
        Host.Step(4);
        Assert.True(done);
        // Nothing steps the host from here on, so the test's own await must not rely on the
        // engine's context to continue.
        SynchronizationContext.SetSynchronizationContext(null);
        await work;
    }

    [Fact]
    public void A_child_that_is_discarded_below_a_hidden_parent_is_not_seen_before_it_ends()
    {
        var hidden = new SceneObject("Hidden");
        hidden.SetActive(false);
        var child = Child(hidden, "Child").AddComponent<Teller>();
        child.Transform.Discard();
        // Discarding takes the child out of its parent at once, although it is destroyed only with
        // the next step. Leaving the hidden parent must not wake it in between.
        Assert.Equal(0, hidden.Transform.ChildCount);
        Host.Step();
        Assert.Empty(Log);
        Assert.False(child.Alive);
    }

    [Fact]
    public void An_object_that_copies_itself_at_each_start_does_not_hold_up_the_game()
    {
        new SceneObject("Rabbit").AddComponent<Copier>();
        Host.Step(3);
        // New objects start in the frame that makes them, so this chain could go on within one
        // frame forever. The steps have to return, with one error that begins with the object's
        // name.
        Assert.StartsWith("Rabbit", Assert.Single(Host.Errors));
    }
}
