/*
 * Checks the order in which a state machine runs its actions, takes events and changes state.
 * Graphs are built in code from Probe actions, which write their calls into a log that the tests
 * compare as one string. Run adds a machine to the home object without starting it; Started also
 * steps one frame, so that the start state has been entered. A test that needs to act before the
 * first frame therefore calls Run and steps by itself.
 */
namespace Kelvo.Engine.Tests;

public sealed class MachineTests : HeadlessTest
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so neither this object
    /// nor the log carries anything over.
    /// </summary>
    private readonly SceneObject home;
    private readonly List<string> log = [];

    public MachineTests() => home = new("Home");

    /// <summary>Writes each call into the log and does what the test wants in it.</summary>
    private sealed class Probe(List<string> log, string name) : MachineAction
    {
        public Action<Probe>? OnEnter, OnUpdate, OnExit;
        public OwnerVar target = new();

        public override void Prepare() => log.Add($"{name}.prepare");
        public override void Enter() { log.Add($"{name}.enter"); OnEnter?.Invoke(this); }
        public override void Update() { log.Add($"{name}.update"); OnUpdate?.Invoke(this); }
        public override void Exit() { log.Add($"{name}.exit"); OnExit?.Invoke(this); }
        /// <summary>
        /// Opens the inherited method to the tests, whose callbacks act on the probe from outside.
        /// </summary>
        public new void Send(string sent) => base.Send(sent);
        public new Routine? StartRoutine(System.Collections.IEnumerator steps) => base.StartRoutine(steps);
    }

    /// <summary>
    /// Gives a factory and not an action: the graph calls it with the machine that needs the
    /// action, and the probe it makes writes into the log of this test.
    /// </summary>
    private Func<StateMachine, MachineAction> Do(string name, Action<Probe>? enter = null, Action<Probe>? update = null,
        Action<Probe>? exit = null) =>
        _ => new Probe(log, name) { OnEnter = enter, OnUpdate = update, OnExit = exit };

    private StateMachine Run(Graph graph, string name = "FSM") => home.AddComponent<StateMachine>(m =>
    {
        m.Name = name;
        m.Graph = graph;
    });

    [Fact]
    public void An_action_enters_then_updates_from_the_next_frame_on_until_it_has_finished()
    {
        var machine = Run(new Graph().State("A", Do("a", update: a => a.Finish()), Do("b")).On("GO", "B").State("B"));
        Assert.Empty(log);
        Host.Step(3);
        machine.RaiseEvent("GO");
        // The first frame prepares and enters, the second updates both, and the third updates only
        // b, since a has finished. Finishing does not spare an action its exit: a still exits, and
        // before b.
        Assert.Equal("a.prepare b.prepare a.enter b.enter a.update b.update b.update a.exit b.exit", string.Join(' ', log));
        Assert.Equal("B", machine.ActiveState);
    }

    [Fact]
    public void Machines_that_are_loaded_on_several_threads_can_share_a_graph()
    {
        // A race shows only now and then, hence the many rounds, each with a fresh graph that has
        // not been linked yet.
        for (var round = 0; round < 200; round++)
        {
            var graph = new Graph().State("A");
            for (var i = 0; i < 50; i++) graph.On($"EVENT {i}", "A");
            Parallel.For(0, 8, _ => graph.Link());
            // Two threads that both linked the state would leave more or fewer than 50
            // transitions.
            Assert.Equal(50, graph.Find("A")!.Next.Count);
        }
    }

    [Fact]
    public void The_first_event_that_leads_out_wins_the_step_and_the_code_after_it_still_runs()
    {
        // NOWHERE leads nowhere and is passed over, FIRST settles the step, and SECOND and the
        // finish come too late. As the state is already decided, the action "never" does not
        // enter.
        var graph = new Graph()
            .State("A", Do("a", a => { a.Send("NOWHERE"); a.Send("FIRST"); a.Send("SECOND"); log.Add("after"); a.Finish(); }), Do("never"))
            .On("FIRST", "B").On("SECOND", "C").On("FINISHED", "C")
            .State("B", Do("b")).State("C");
        Assert.Equal("B", Started(graph).ActiveState);
        // The actions of both states are prepared before the first one enters, and "never", which
        // did not enter, does not exit either.
        Assert.Equal("a.prepare never.prepare b.prepare a.enter after a.exit b.enter", string.Join(' ', log));
    }

    [Fact]
    public void What_others_send_in_the_middle_of_a_step_counts_as_part_of_it()
    {
        // The callback below captures this variable and not its value. That works because the
        // machine does not run before the step, when the variable has been set.
        StateMachine other = null!;
        var graph = new Graph()
            .State("A", Do("a", a => { other.RaiseEvent("ASK"); log.Add("after"); a.Send("LATE"); }), Do("never"))
            .On("ANSWER", "B").On("LATE", "C").State("B").State("C");
        var machine = Run(graph);
        // ASK makes this machine send ANSWER back while the first is still inside the Enter of a,
        // so the answer arrives in the middle of that step and beats LATE.
        other = Run(new Graph().State("Wait").On("ASK", "Answer").State("Answer", Do("x", _ => machine.RaiseEvent("ANSWER"))), "Other");
        Host.Step();
        Assert.Equal("B", machine.ActiveState);
        Assert.Equal(["after", "a.exit"], log[^2..]);
    }

    [Fact]
    public void A_routine_step_counts_as_a_step_too()
    {
        var graph = new Graph().State("A", Do("a", a => a.StartRoutine(Later(a)))).On("FIRST", "B").State("B").On("SECOND", "C").State("C");
        var machine = Started(graph);
        // B has a transition for SECOND, so if the change to B happened between the two sends, the
        // machine would end in C.
        Host.Step(2);
        Assert.Equal("B", machine.ActiveState);

        static System.Collections.IEnumerator Later(Probe a)
        {
            yield return null;
            a.Send("FIRST");
            a.Send("SECOND");
        }
    }

    [Fact]
    public void A_routine_of_an_earlier_visit_finishes_nothing_even_in_an_inner_routine()
    {
        var visits = 0;
        // Only the first visit starts the routine, and no visit finishes by itself, so B could be
        // reached only through the Finish in Inner.
        var graph = new Graph().State("A", Do("a", a => { if (visits++ == 0) a.StartRoutine(Outer(a)); }))
            .On("AGAIN", "A").On("FINISHED", "B").State("B");
        var machine = Started(graph);
        machine.RaiseEvent("AGAIN");
        Host.Step(4);
        Assert.Equal((2, "A"), (visits, machine.ActiveState));
        // Shows that the old routine ran on past its Finish, so the finish was ignored and not
        // merely never reached.
        Assert.Contains("late", log);

        System.Collections.IEnumerator Outer(Probe a)
        {
            yield return null;
            yield return Inner(a);
        }

        System.Collections.IEnumerator Inner(Probe a)
        {
            a.Finish();
            yield return null;
            log.Add("late");
        }
    }

    [Fact]
    public void An_event_goes_before_finished_however_deep_the_step()
    {
        // The action is finished by its routine and also sends an event. FINISHED would lead to C,
        // so reaching B shows that the event goes first.
        var graph = new Graph().State("A", Do("a", a => { a.StartRoutine(Now(a)); a.Send("EVENT"); })).On("EVENT", "B").On("FINISHED", "C")
            .State("B").State("C");
        Assert.Equal("B", Started(graph).ActiveState);

        static System.Collections.IEnumerator Now(Probe a)
        {
            a.Finish();
            yield break;
        }
    }

    [Fact]
    public void Finished_is_taken_when_all_have_finished_at_once_also_from_a_callback()
    {
        Probe? waiting = null;
        var graph = new Graph()
            .State("A", Do("a", a => a.Finish())).On("FINISHED", "B")
            .State("B", Do("b", b => b.Finish()), Do("c", c => waiting = c)).On("FINISHED", "C")
            .State("C").On("FINISHED", "D")
            .State("D", Do("d"));
        var machine = Started(graph);
        Assert.Equal("B", machine.ActiveState);
        // b has finished already, so this completes B. C has no actions and counts as finished at
        // once, which carries the machine on to D within the same call.
        waiting!.Finish();
        Assert.Equal("D", machine.ActiveState);
        // The action belongs to a state that was left, so finishing it again must change nothing.
        waiting.Finish();
        Assert.Equal("D", machine.ActiveState);
    }

    [Fact]
    public void States_that_chase_each_other_stop_the_machine_with_an_error()
    {
        // States without actions finish at once, so the two would hand over to each other without
        // end inside one step.
        var machine = Started(new Graph().State("A").On("FINISHED", "B").State("B").On("FINISHED", "A"));
        Assert.False(machine.Enabled);
        Assert.Contains("A", Assert.Single(Host.Errors));
    }

    [Fact]
    public void Switching_off_leaves_the_state_and_switching_on_begins_anew_with_the_old_variables()
    {
        var machine = Started(new Graph().Variable("n", 1).State("A", Do("a")).On("GO", "B").State("B", Do("b")));
        machine.RaiseEvent("GO");
        machine.Set("n", 5);
        home.SetActive(false);
        Assert.Equal("", machine.ActiveState);
        // An event sent to a machine that is switched off is lost: were it kept, the log would
        // show b entered a second time.
        machine.RaiseEvent("GO");
        home.SetActive(true);
        Assert.Equal("", machine.ActiveState);
        Host.Step();
        Assert.Equal(("A", 5), (machine.ActiveState, machine.Get<int>("n")));
        // Each action is prepared once, and switching on again does not repeat it.
        Assert.Equal("a.prepare b.prepare a.enter a.exit b.enter b.exit a.enter", string.Join(' ', log));
    }

    [Fact]
    public void The_first_state_has_no_event_as_its_cause_also_after_switching_on_again()
    {
        List<string?> causes = [];
        void Note(StateMachine machine, GraphState? from, GraphState to, string? cause) => causes.Add(cause);
        // The event is static and outlives the test, so the handler has to be removed even when an
        // assertion or a step throws.
        StateMachine.Changing += Note;
        try
        {
            Started(new Graph().State("A").On("GO", "B").State("B")).RaiseEvent("GO");
            home.SetActive(false);
            home.SetActive(true);
            Host.Step();
        }
        finally { StateMachine.Changing -= Note; }
        // Three entries: the start, GO, and the start after switching on. Switching off reports no
        // change.
        Assert.Equal([null, "GO", null], causes);
    }

    [Fact]
    public void A_transition_to_a_missing_state_is_an_error_for_every_machine()
    {
        var graph = new Graph().State("A").On("GO", "Nowhere");
        var machine = home.AddComponent<StateMachine>();
        // The second attempt matters: a graph whose linking failed once must not pass as linked
        // the next time.
        for (var i = 0; i < 2; i++) Assert.Throws<InvalidDataException>(() => machine.Graph = graph);
    }

    [Fact]
    public void An_early_event_enters_the_start_state_at_once_and_another_graph_brings_other_variables()
    {
        var machine = Run(new Graph().Variable("old", 1).State("A").On("GO", "B").State("B"));
        machine.RaiseEvent("GO");
        Assert.Equal("B", machine.ActiveState);
        // Replacing the graph leaves the current state and drops its variables; the new start
        // state is entered only with the next step.
        machine.Graph = new Graph().Variable("new", "x").State("Other");
        Assert.Equal(("", null, "x"), (machine.ActiveState, machine.Find("old"), machine.Get<string>("new")));
        Host.Step();
        Assert.Equal("Other", machine.ActiveState);
    }

    [Theory]
    [InlineData("first", null, "1")]
    [InlineData("named", "Two", "2")]
    [InlineData("all of the object", EventTarget.AllMachines, "12")]
    [InlineData("everywhere", "*", "123")]
    [InlineData("unknown", "Nobody", "")]
    public void Events_reach_their_targets(string _, string? machine, string reached)
    {
        // Each machine appends its digit when HEY reaches it, so the text shows both who was
        // reached and in which order.
        var got = "";
        Graph Listen(string name) => new Graph().State("Wait").On("HEY", "Got").State("Got", Do(name, _ => got += name));
        Run(Listen("1"), "One");
        Run(Listen("2"), "Two");
        new SceneObject("Else").AddComponent<StateMachine>(m => m.Graph = Listen("3"));
        Host.Step();
        // The star is a sign of this test alone and picks Broadcast, which also reaches the
        // machine on the other object.
        if (machine == "*") StateMachine.Broadcast("HEY");
        else StateMachine.Send(home, "HEY", machine);
        Assert.Equal(reached, got);
    }

    [Fact]
    public void A_failing_action_is_logged_once_and_stays_unfinished()
    {
        // b finishes at once, so only the failing action keeps the state from FINISHED. Five
        // frames with a single error show that its update is not tried again.
        var machine = Started(new Graph().State("A", Do("a", update: _ => throw new InvalidOperationException("oops")),
            Do("b", b => b.Finish())).On("FINISHED", "B").State("B"));
        Host.Step(5);
        Assert.Equal("A", machine.ActiveState);
        Assert.Contains("oops", Assert.Single(Host.Errors));
    }

    [Fact]
    public void Plain_code_can_run_an_action()
    {
        // No machine is involved: the owner is set by hand, target resolves to it, and sending has
        // to pass without an error.
        var action = new Probe(log, "a") { Owner = home, OnEnter = a => { log.Add(a.target.Value!.Name); a.Send("X"); a.Finish(); } };
        action.Enter();
        Assert.Equal((true, "Home"), (action.Finished, log[^1]));
    }

    [Fact]
    public void Variables_are_unbound_or_hold_a_value()
    {
        // A variable made without a value is unbound: writing to it is dropped, and reading gives
        // the default of its type.
        Var<int> value = 5, nothing = new();
        value.Value = 7;
        nothing.Value = 7;
        Assert.Equal((7, 0, "7", "None"), (value.Value, nothing.Value, value.ToString(), nothing.ToString()));
        Assert.Equal("", new Var<string>().Value);
        // Converting to a whole number cuts the fraction, so 2.9 becomes 2 and not 3.
        value.Boxed = 2.9f;
        Assert.Equal(2, value.Value);
        ArrayVar<int> numbers = new([1, 2]);
        // The text "9" is converted to the item type, and the greater length is filled with zeros:
        // [1, 2] becomes [9, 1, 2] and then [9, 1, 2, 0].
        numbers.Insert(0, "9");
        numbers.Length = 4;
        Assert.Equal([9, 1, 2, 0], numbers.Items);
        var empty = new ArrayVar();
        empty.Add(1);
        Assert.Equal(0, empty.Length);
    }

    private StateMachine Started(Graph graph)
    {
        var machine = Run(graph);
        Host.Step();
        return machine;
    }
}
