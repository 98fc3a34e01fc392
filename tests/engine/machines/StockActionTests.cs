/*
 * Runs the stock actions from YAML and checks the value they leave behind and the state the
 * machine ends in. Most cases pass through Actions_do_their_work, which splits a line of actions,
 * puts them into the state Go of a fresh template and lets half a second pass. The events YES, NO
 * and FINISHED lead to states of their own, so the final state tells which event came, and Go
 * means that something was still running. The other tests look at targets that vanish and at
 * arrays read item by item.
 */
namespace Kelvo.Engine.Tests;

public sealed class StockActionTests : HeadlessTest
{
    /// <summary>
    /// Target of the Field, Call and Enable cases, which reach its members by path, such as
    /// Counter.spot.y.
    /// </summary>
    public sealed class Counter : Script
    {
        public int Count;
        public Vector3 Spot;
        /// <summary>
        /// Private and overloaded on purpose of the cases: Call without "with" has to pick this
        /// one, 5 + 100 = 105.
        /// </summary>
        private int Add() => Count += 100;
        /// <summary>
        /// Picked when "with" gives an argument: 5 + 2 = 7.
        /// </summary>
        private int Add(int more) => Count += more;
    }

    /// <summary>What the variable "out" holds and where the machine stands after half a second.</summary>
    [Theory]
    [InlineData("Calculate: { store: $out, left: 7, subtract: 1, divide: 4, max: 1, add: 3 }", "2", "Done")]
    [InlineData("Calculate: { store: $out, left: 7, divide: 0, remainder: 4 }", "3", "Done")]
    [InlineData("Calculate: { store: $out, left: 16777216, add: 1 }", "16777217", "Done")]
    [InlineData("Calculate: { store: $out, left: 0.7, multiply: 10 }", "7", "Done")]
    [InlineData("Calculate: { store: $text, left: a, join: [b, $half] }, SetValue: { store: $out, value: $text }", "0", "Done")]
    [InlineData("Calculate: { store: $text, left: a, join: [b, $half] }, Compare: { left: $text, right: ab0.5, equal: YES }", "0", "Yes")]
    [InlineData("Calculate: { store: $spot, left: $spot, multiply: 2, y: 9 }, Calculate: { store: $out, left: $spot, part: y }", "9",
        "Done")]
    [InlineData("Compare: { left: 1, right: 1.05, tolerance: 0.1, equal: YES, less: NO }", "0", "Yes")]
    [InlineData("Compare: { left: 1, right: 2, equal: YES, less: NO }", "0", "No")]
    [InlineData("Compare: { left: 1, right: 2, equal: YES, different: NO }", "0", "No")]
    [InlineData("Compare: { left: Child, right: $child, equal: YES }", "0", "Yes")]
    [InlineData("Compare: { left: \"1,2\", right: \"12\", equal: YES, different: NO }", "0", "No")]
    [InlineData(
        "SetValue: { store: $text, value: \"1,2\" }, SetValue: { store: $half, value: $text }, SetValue: { store: $out, value: $half }",
        "0", "Done")]
    [InlineData("ArrayItem: { array: $words, find: b, index: $out }", "1", "Done")]
    [InlineData("SetValue: { store: $half, value: 1 }, ArrayItem: { array: [0.5, 1], find: $half, index: $out }", "1", "Done")]
    [InlineData("ArrayItem: { array: [[0, 0], [1, 2, 3]], find: $spot, index: $out }", "1", "Done")]
    [InlineData("ArrayItem: { array: $words, index: 0, add: z, length: $out }", "4", "Done")]
    [InlineData("ArrayItem: { array: $words, remove: b, next: $text }, Compare: { left: $text, right: a, equal: YES }", "0", "Yes")]
    [InlineData("ArrayItem: { array: $words, clear: true, next: $text, endEvent: NO }", "0", "No")]
    [InlineData("Place: { target: Child, to: [1, 2, 3], y: 5, storeY: $half }, SetValue: { store: $out, value: $half }", "5", "Done")]
    [InlineData("Place: { what: scale, to: [2, 2, 1] }, Place: { target: Child, what: scale, world: true, x: 6 }, "
        + "Place: { target: Child, what: scale, storeX: $half }, SetValue: { store: $out, value: $half }", "3", "Done")]
    [InlineData("Place: { what: scale, to: [2, 2, 1] }, "
        + "Glide: { target: Child, what: scale, world: true, toObject: self, seconds: 9 }, "
        + "Place: { target: Child, what: scale, storeX: $half, everyFrame: true }, "
        + "SetValue: { store: $out, value: $half, everyFrame: true }", "1", "Go")]
    [InlineData("Glide: { target: Child, x: 10, seconds: 0.2, relative: true, finishEvent: YES }", "0", "Yes")]
    [InlineData("Glide: { target: Child, x: 10, seconds: 9 }", "0", "Go")]
    [InlineData("Glide: { target: none, x: 10, finishEvent: YES }", "0", "Yes")]
    [InlineData("Glide: { target: Child, x: 10, seconds: -1, finishEvent: YES }", "0", "Yes")]
    [InlineData("Glide: { target: Child, y: 10, seconds: 0.2 }, Glide: { target: Child, x: 10, seconds: 0.3 }, "
        + "Place: { target: Child, storeY: $half, everyFrame: true }, "
        + "SetValue: { store: $out, value: $half, everyFrame: true }", "10", "Go")]
    [InlineData("Calculate: { store: $spot, left: $spot, add: [1, 2, 3] }, Calculate: { store: $out, left: $spot, part: z }", "6", "Done")]
    [InlineData("SetValue: { store: $paint, value: \"#ff8000\" }, Compare: { left: $paint, right: $orange, equal: YES }", "0", "Yes")]
    [InlineData("Compare: { left: $spot, right: [1, 2, 3], equal: YES, different: NO }", "0", "Yes")]
    [InlineData("Compare: { left: $spot, right: [1, 2], equal: YES, different: NO }", "0", "No")]
    [InlineData("Compare: { left: $orange, right: \"#ff8000\", equal: YES, different: NO }", "0", "Yes")]
    [InlineData("Glide: { target: Child, what: turn, x: 120.5, seconds: 0.3, finishEvent: YES }, "
        + "Place: { target: Child, what: turn, storeX: $half, everyFrame: true }, "
        + "SetValue: { store: $out, value: $half, everyFrame: true }", "120", "Yes")]
    [InlineData("Place: { target: Child, what: turn, z: -30 }, "
        + "Glide: { target: Child, what: turn, toObject: self, relative: true, seconds: 9 }, "
        + "Place: { target: Child, what: turn, storeZ: $half, everyFrame: true }, "
        + "Compare: { left: $half, right: 330, tolerance: 0.1, greater: YES, less: NO, everyFrame: true }", "0", "Yes")]
    [InlineData("Place: { target: Child, what: turn, z: -30 }, Glide: { what: turn, toObject: Child, seconds: 9 }, "
        + "Place: { what: turn, storeZ: $half, everyFrame: true }, "
        + "Compare: { left: $half, right: 180, greater: YES, everyFrame: true }", "0", "Yes")]
    [InlineData("Distance: { from: Child, toPoint: [3, 4], threshold: 5, near: YES, far: NO }", "0", "Yes")]
    [InlineData("Delay: { seconds: 0.4, sendEvent: YES }", "0", "Yes")]
    [InlineData("Delay: { seconds: 0.6 }", "0", "Go")]
    [InlineData("Field: { path: Counter.count, set: 5 }, Call: { call: Counter.Add, with: 2, store: $out }", "7", "Done")]
    [InlineData("Field: { path: Counter.count, set: 5 }, Call: { call: Counter.Add, store: $out }", "105", "Done")]
    [InlineData("Field: { path: Counter.spot.y, set: 5, get: $out }", "5", "Done")]
    [InlineData("Field: { path: Counter.spot, set: [1, 6] }, Field: { path: Counter.spot.y, get: $out }", "6", "Done")]
    [InlineData("Enable: { component: Counter, on: false }, Field: { path: Counter.enabled, get: $flag }, Compare: { left: $flag, right: "
        + "false, equal: YES }", "0", "Yes")]
    [InlineData("Preference: { key: k, set: 4 }, Preference: { key: k, get: $out, isTrue: YES }", "4", "Yes")]
    [InlineData("Preference: { key: k, set: 4 }, Preference: { key: k, get: $half }, SetValue: { store: $out, value: $half }", "4", "Done")]
    [InlineData("Preference: { key: none, isTrue: YES, isFalse: NO }", "0", "No")]
    public void Actions_do_their_work(string actions, string expected, string state)
    {
        // Each action is wrapped in braces of its own to become one item of the list. The variable
        // out is a whole number, so results are cut when stored. Calculate works in a fixed order
        // and not as written: 7 + 3 - 1 = 9, divided by 4 is 2.25, the larger of that and 1 is
        // 2.25, stored as 2. Dividing by zero leaves the value alone, so 7 with remainder 4 gives
        // 3. Adding 1 to 16777216 must give 16777217, which single precision cannot hold.
        Author("resources/Home.yaml", $$"""
            with:
              Counter: {}
              StateMachine:
                variables:
                  { out: 0, half: 0.5, text: x, flag: true, spot: { kind: vector, value: [1, 2, 3] },
                    paint: { kind: colour }, orange: { kind: colour, value: "#ff8000" },
                    child: { kind: object, value: Child }, words: { kind: array of text, value: [a, b, c] } }
                states:
                  Go: { do: [{{string.Join(", ", Split(actions).Select(a => $"{{ {a} }}"))}}], on: { YES: Yes, NO: No, FINISHED: Done } }
                  Yes: {}
                  No: {}
                  Done: {}
            children: [{ name: Child }]
            """);
        // The machine is taken from a clone, so names such as Child and self refer to the copy's
        // own objects.
        var machine = EngineObject.Clone(Assets.Load<SceneObject>("Home")!).GetComponent<StateMachine>()!;
        // The seconds in the cases are chosen around this half: a Delay of 0.4 has sent its event
        // by now, one of 0.6 still waits, and a Glide of 9 is far from done.
        Host.StepSeconds(0.5f);
        // Checked before the results, so that a mistake in a case's YAML shows up as its message
        // and not as a wrong value.
        Assert.Empty(Host.Console);
        // The expected value is text because the variable is compared by what it prints. Cases
        // that are about the state alone expect the untouched "0".
        Assert.Equal((expected, state), (machine.Find("out")!.ToString(), machine.ActiveState));
    }

    /// <summary>
    /// An action that waits for an object has to finish when that object goes away, or its state
    /// would never be left. For the animation, hiding the object is enough.
    /// </summary>
    [Theory]
    [InlineData("Glide: { target: Child, x: 10, seconds: 9 }", false)]
    [InlineData("PlayAnimation: { target: Child, animation: Turn }", false)]
    [InlineData("PlayAnimation: { target: Child, animation: Turn }", true)]
    public void Nobody_waits_for_what_is_gone(string action, bool isOnlyHidden)
    {
        // The clip loops, so the animation never ends by itself. It is written for the Glide case
        // too, because the child's Animation names it there as well.
        Author("resources/Turn.clip.yaml", "{ length: 9, wrap: loop, tracks: { self turn.z: [[0, 0], [9, 9]] } }");
        Author("resources/Home.yaml", $$"""
            with: { StateMachine: { states: { Go: { do: [{ {{action}} }], on: { FINISHED: Done } }, Done: {} } } }
            children: [{ name: Child, with: { Animation: { clips: { Turn: Turn } } } }]
            """);
        var machine = EngineObject.Clone(Assets.Load<SceneObject>("Home")!).GetComponent<StateMachine>()!;
        Host.Step(5);
        // Makes sure that the action is really waiting; otherwise reaching Done later would prove
        // nothing.
        Assert.Equal("Go", machine.ActiveState);
        var child = machine.Transform.Find("Child")!.SceneObject;
        if (isOnlyHidden) child.SetActive(false);
        else EngineObject.Destroy(child);
        Host.Step(3);
        Assert.Equal("Done", machine.ActiveState);
        Assert.Empty(Host.Console);
    }

    /// <summary>
    /// Without an end event the array starts over at once: a b a b a. With one, the visit after the
    /// last item gives no item and sends the event, and the next visit begins again: a b - a b.
    /// </summary>
    [Theory]
    [InlineData(null, "a b a b a")]
    [InlineData("END", "a b - a b")]
    public void An_array_gives_its_items_in_turn(string? endEvent, string expected)
    {
        var machine = new SceneObject("List").AddComponent<StateMachine>();
        // AGAIN leads to Go from any state, Go itself included, so each event is a new visit. END
        // has no transition here and changes no state. The action is bound to the variable of the
        // machine it is made for.
        machine.Graph = new Graph().Variable("item", "").Any("AGAIN", "Go").State("Wait").State("Go", m =>
            new ArrayItem { array = new ArrayVar<string>(["a", "b"]), next = m.Variable<string>("item"), endEvent = endEvent });
        List<string> items = [];
        for (var visit = 0; visit < 5; visit++)
        {
            // The mark stays in place when a visit stores nothing, which is how the end of the
            // array becomes visible.
            machine.Set("item", "-");
            machine.RaiseEvent("AGAIN");
            // Read without a step in between, as the event runs the action before RaiseEvent
            // returns.
            items.Add(machine.Get<string>("item"));
        }
        Assert.Equal(expected, string.Join(' ', items));
    }

    /// <summary>"A: {…}, B: {…}" into its actions.</summary>
    private static IEnumerable<string> Split(string actions) =>
        System.Text.RegularExpressions.Regex.Split(actions, @"(?<=\}), (?=[A-Z]\w+: \{)");
}
