/*
 * Checks how a state machine written in YAML turns into a running one: which values the fields of
 * its actions receive, how mistakes in the text are reported, and what machines cloned from one
 * template share. Load wraps a piece of machine text in a scene, loads and steps it, and returns
 * the machines it finds. The Teller action makes its fields visible by adding them as text to the
 * static list Told, so a test that reads the list has to clear it first.
 */
namespace Kelvo.Engine.Tests;

public sealed class GraphFileTests : HeadlessTest
{
    public enum Mood { Calm, Glad }

    public sealed class Pair { public Var<string> name = new(); public string? sendEvent; }

    /// <summary>
    /// The YAML in the tests spells the names of this class and its fields, so renaming one of them
    /// breaks those texts.
    /// </summary>
    public sealed class Teller : MachineAction
    {
        public OwnerVar who = new();
        public Var<SceneObject?> other = new();
        public Var<int> count = 3, unset = null!;
        public Variable any = Variable.Nothing;
        public ArrayVar<string> words = new();
        public ArrayVar things = new();
        public Var<Mood> mood = new();
        public EventTarget target = new();
        public List<Pair> pairs = [];
        public string? finishEvent;

        /// <summary>
        /// Static because the loader makes the actions and a test holds no reference to them.
        /// </summary>
        public static List<string> Told = [];

        public override void Enter()
        {
            Told.Add($"{who}/{other}/{count}/{unset}/{any}/{words}/{things}/{mood}/{target.Object}/"
                + $"{string.Join('+', pairs.Select(p => $"{p.name}{p.sendEvent}"))}");
            // Raised after the line is told. In the first test the bare Teller raises its own 3,
            // while the second raises the variable behind $count from 5 to 6, which Calculate then
            // doubles to 12.
            count.Value++;
            Send(target, finishEvent);
            Finish();
        }

        public override string? Check() => SendsNothing(finishEvent);
    }

    private StateMachine[] Load(string machine, string others = "")
    {
        Author("scenes/Test.yaml", $$"""
            - name: Home
              with:
                StateMachine:
            {{machine.Replace("\n", "\n      ").Insert(0, "      ")}}
              children: [{ name: Child }]
            - name: Else
            {{others}}
            """);
        Scenes.Load("Test");
        Host.Step(2);
        return Search.All<StateMachine>();
    }

    [Fact]
    public void Fields_hold_values_variables_objects_or_nothing()
    {
        Teller.Told.Clear();
        // The pair's name, $$Omnix/GameLang, is read from this entry, which gives the "ru" in
        // "ruyes".
        Author("globals.yaml", "Omnix/GameLang: ru");
        var machine = Load("""
            name: FoodAnim
            variables:
              count: 5
              half: 1.0
              word: 1e3
              body: { kind: object, value: Child }
              foods: { kind: array of object, value: [Child, /Else] }
              mood: { kind: Mood, value: Glad }
            any: { STOP: Idle }
            start: Go
            states:
              Idle: {}
              Go:
                do:
                  - Teller
                  - Teller:
                      who: $body
                      other: /Else
                      count: $count
                      unset: none
                      any: $half
                      words: [a, b, "no"]
                      things: $foods
                      mood: $mood
                      target: { on: Child, machine: X }
                      pairs: [{ name: $$Omnix/GameLang, sendEvent: yes }]
                  - Calculate: { store: $count, left: $count, multiply: 2 }
                on: { FINISHED: Idle }
            """).Single();
        Assert.Empty(Host.Console);
        Assert.Equal(["Home/None/3/None/None/None/None/None/Home/", "Child/Else/5/None/1/a, b, no/Child, Else/Glad/Child/ruyes"],
            Teller.Told);
        // The unquoted 1e3 looks like a number but has to keep its spelling as text.
        Assert.Equal(("FoodAnim", "Idle", 12, "1e3"),
            (machine.Name, machine.ActiveState, machine.Get<int>("count"), machine.Get<string>("word")));
    }

    [Theory]
    [InlineData("states: { A: { on: { GO: B } } }", 4, "there is no state \"B\"")]
    [InlineData("states: { A: { do: [Nothing] } }", 4, "Nothing")]
    [InlineData("states: { A: { do: [Teller: { cuont: 1 }] } }", 4, "cuont")]
    [InlineData("variables: { word: x }\nstates: { A: { do: [Teller: { count: $word }] } }", 5,
        "\"word\" is of the kind String, and of the kind Int32 is wanted")]
    [InlineData("states: { A: { do: [Teller: { count: $nobody }] } }", 4, "there is no variable \"nobody\"")]
    [InlineData("states: { A: { do: [Teller: { other: Nobody }] } }", 4, "Home has no object \"Nobody\" below it")]
    [InlineData("variables: { x: { kind: thing } }\nstates: { A: {} }", 4, "there is no kind \"thing\"")]
    public void Faults_name_file_and_line(string machine, int line, string fault)
    {
        Load(machine);
        Assert.Contains(fault, Assert.Single(Host.Console).Text);
        Assert.Contains($"Test.yaml:{line}:", Host.Console[0].Text);
    }

    [Fact]
    public void Templates_share_a_graph_and_copies_have_variables_of_their_own()
    {
        Author("resources/piece.graph.yaml",
            "variables: { n: 1, body: { kind: object, value: Child } }\nstates: { Wait: { on: { GO: Gone } }, Gone: {} }");
        // The 7 given here replaces the 1 that the graph declares for n.
        Author("resources/Piece.yaml", "with: { StateMachine: { graph: piece, variables: { n: 7 } } }\nchildren: [{ name: Child }]");
        var template = Assets.Load<SceneObject>("Piece")!;
        var one = EngineObject.Clone(template);
        var two = EngineObject.Clone(template);
        var machine = one.GetComponent<StateMachine>()!;
        machine.Set("n", 8);
        // Raised before any step, so the machine enters Wait and leaves it for Gone within this
        // call.
        machine.RaiseEvent("GO");
        var other = two.GetComponent<StateMachine>()!;
        Host.Step();
        Assert.Equal((8, "Gone", 7, "Wait"), (machine.Get<int>("n"), machine.ActiveState, other.Get<int>("n"), other.ActiveState));
        // The graph names the child only as text, so each copy has to find its own child and not
        // that of the template.
        Assert.Same(two.Transform.GetChild(0).SceneObject, other.Get<SceneObject>("body"));
        Assert.Empty(Host.Console);
    }
}
