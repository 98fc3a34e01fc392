/*
 * Runs short chains of value, timing, loop and storage actions and checks the variables and the
 * state they leave behind. Run starts a graph in Go with known variables, among them text =
 * carrot, x = 0.125 and words = a, b, a; actions joined by a plus sign run in order. Expect takes
 * parts separated by semicolons, each a state name or variable=value. Again repeats the actions on
 * the same machine, which the loop tests need because loops count between visits.
 */
using Kelvo.Engine;
using System.Globalization;
using JollyDishes;

namespace JollyDish.Tests;

public sealed class ValueActionTests : KitTest
{
    /// <summary>
    /// Ties round to the even digit: 0.125 gives 0.12 and 2.5 gives 2. A remainder keeps the sign
    /// of the dividend, so -7 and 4 give -3, and the next action, lacking integer2, leaves n alone.
    /// Vectors of different length can be equal, and '7' equals 7. ADD_OBJECT skips a value already
    /// present; DELETE_OBJECT removes just its first occurrence. QX_AddedArrayToArray appends to
    /// what words holds: a, b, a, then z, then its earlier a, b, a.
    /// </summary>
    [Theory]
    [InlineData("ZJ_Multiplicity: { int1: -10, int2: 5, multiplicity: YES, notMultiplicity: NO }", "Yes")]
    [InlineData("ZJ_Multiplicity: { int1: 0, int2: 5, multiplicity: YES, notMultiplicity: NO }", "No")]
    [InlineData("JW_SPA_CompareFloatWithWait: { float1: 1, float2: 1.05, tolerance: 0.1, equal: YES, lessThan: NO }", "Yes")]
    [InlineData("WJ_FloatRound: { floatVariable: $x, degreeVariable: 2 }", "x=0.12")]
    [InlineData("SetValue: { store: $x, value: 2.5 } + FloatRound: { floatVariable: $x }", "x=2")]
    [InlineData("IntRemainder: { integer1: -7, integer2: 4, storeResult: $n } + IntRemainder: { integer1: 1, storeResult: $n }", "n=-3")]
    [InlineData("WJ_SetVector2: { Vector2Variable: $flat, Vector2Value: [1, 2], x: 5 } + "
        + "WJ_GetVector2XY: { vector2Variable: $flat, storeY: $x }", "x=2")]
    [InlineData("WJ_SetVector2: { Vector2Variable: $flat, Vector2Value: [1, 2] } + WJ_SetVector2: { Vector2Variable: $flat, x: 5 } + "
        + "WJ_GetVector2XY: { vector2Variable: $flat, storeY: $x }", "x=2")]
    [InlineData("QJ_Vector_Compare: { Vector1: [1, 0, 0], Vector2: [5, 0, 0], equalEvent: YES }", "Yes")]
    [InlineData("QJ_Vector_Compare: { Vector1: [1, 0, 0], Vector2: [1, 1, 0], notEqualEvent: NO }", "No")]
    [InlineData("QX_ValueCompare: { value: $text, events: [{ value: pea, fsmEvent: NO }, { value: carrot, fsmEvent: YES }] }", "Yes")]
    [InlineData("QX_ValueCompare: { value: $n, events: [{ value: 1, fsmEvent: NO }] }", "Go")]
    [InlineData("SetValue: { store: $text, value: '7' } + QX_ValueCompare: { value: $text, events: [{ value: 7, fsmEvent: YES }] }", "Yes")]
    [InlineData("QX_ValueCompare: { value: $spot, events: [{ value: [0, 1], fsmEvent: NO }, { value: [0, 0], fsmEvent: YES }] }", "Yes")]
    [InlineData("QX_Dictionary: { key: $n, storeValue: $text, myDictionary: [{ key: 1, value: a }, { key: 0, value: 7 }] }", "text=7")]
    [InlineData("WJ_ObjectIsNull: { Object: $other, isNull: YES, storeResult: $flag }", "Yes;flag=True")]
    [InlineData("JW_COO_StringComarator: { stringVariable: $text, containsString: [x, rr], trueEvent: YES, falseEvent: NO }", "Yes")]
    [InlineData("JW_COO_StringComarator: { stringVariable: $text, containsString: [Rr, x], trueEvent: YES, falseEvent: NO }", "No")]
    [InlineData("XQ_ChangeStringCase: { string: $text, strings: $words, case: Upper }", "text=CARROT;words=A, B, A")]
    [InlineData("WJ_RemoveStringPart: { inputStr: $text, deleteStr: r, outputStr: $text }", "text=carot;Done")]
    [InlineData("WJ_RemoveStringPart: { inputStr: $text, deleteStr: z, outputStr: $text }", "text=carrot;Go")]
    [InlineData("WJ_GetSubstringBeforeAfterSeporator: { inputStr: $text, outputStr: $text, seporator: rr }", "text=rot")]
    [InlineData("QZ_GetSubstringBeforeAfterSeporator: { inputStr: $text, outputStr: $text, seporator: r, before: true }", "text=ca")]
    [InlineData("QZ_ChooseRightString: { mainString: $text, pairs: [{ StringVar: carrot, EventVar: YES }] }", "Yes")]
    [InlineData("Clasterize: { startTime: 10, endTime: 115, clasterTime: $text }", "text=x>120")]
    [InlineData("Clasterize: { endTime: 5, clasterTime: $text }", "text=5<x<10")]
    [InlineData("QX_ArrayAddOrDelete: { sceneObject: a, array: $words, action: DELETE_OBJECT }", "words=b, a")]
    [InlineData("QX_ArrayAddOrDelete: { sceneObject: b, array: $words, action: ADD_OBJECT }", "words=a, b, a")]
    [InlineData("QX_ArrayAddOrDelete: { sceneObject: $text, array: $words, action: ADD_OBJECT }", "words=a, b, a, carrot")]
    [InlineData("QX_AddedArrayToArray: { arrays: [[z], $words], storeArray: $words }", "words=a, b, a, z, a, b, a")]
    [InlineData("QX_ArrayCopy: { array: $numbers, arrayCopy: [1, 2] } + QX_AddedToStart: { array: $numbers, value: 9 }", "numbers=9, 1, 2")]
    public void Values_texts_and_arrays(string actions, string expected)
    {
        Run(actions);
        Expect(expected);
    }

    [Theory]
    [InlineData("0.5")]
    [InlineData("0,5")]
    public void Numbers_in_texts_are_read_alike_in_every_country(string text)
    {
        var before = CultureInfo.CurrentCulture;
        // In German a comma marks decimals and a dot groups thousands, so parsing by culture would
        // read 0.5 as 5. The old culture is restored even if Run throws.
        CultureInfo.CurrentCulture = new("de-DE");
        try { Run($"ConvertStringToFloat: {{ stringVariable: '{text}', floatVariable: $x }}"); }
        finally { CultureInfo.CurrentCulture = before; }
        Expect("x=0.5");
    }

    /// <summary>
    /// At 60 frames a second, 0.5 seconds are 30 frames, and a time of 1 with modifier 4 is 0.25
    /// seconds or 15 frames. An omitted frames counts as 1. A fromTime above toTime does not wait:
    /// 0 means that the state was reached within Run.
    /// </summary>
    [Theory]
    [InlineData("WJ_WaitFrames: { frames: 0, finishEvent: YES }", 0)]
    [InlineData("WJ_WaitFrames: { finishEvent: YES }", 1)]
    [InlineData("QZ_WaitFrames: { frames: 5, finishEvent: YES }", 5)]
    [InlineData("WJ_RandomWait: { fromTime: 0.5, toTime: 0.5, finishEvent: YES }", 30)]
    [InlineData("WJ_RandomWait: { fromTime: 2, toTime: 1, finishEvent: YES }", 0)]
    [InlineData("XQ_WaitWithModifier: { time: 1, modifier: 4, finishEvent: YES }", 15)]
    public void Waits_end_after_their_frames(string action, int frames)
    {
        Run(action);
        Assert.Equal(frames, Host.StepUntil(() => Machine.ActiveState == "Yes"));
    }

    /// <summary>
    /// The index is raised before it is compared: 1 and 2 send loop, 3 reaches To and sends exit,
    /// and ResetIndexOnExit puts n back to 0.
    /// </summary>
    [Fact]
    public void A_loop_sends_its_exit_after_the_last_round()
    {
        Run("WJ_FOR: { To: 3, Index: $n, ResetIndexOnExit: true, loop: YES, exit: NO }");
        Expect("Yes;n=1");
        Again();
        Expect("Yes;n=2");
        Again();
        Expect("No;n=0");
    }

    [Fact]
    public void A_loop_that_counts_by_itself_begins_anew_each_time()
    {
        // No Index is given, so the action keeps the count itself and has to clear it after exit.
        Run("Repeat: { To: 3, loop: YES, exit: NO }");
        List<string> states = [Machine.ActiveState];
        while (states.Count < 6)
        {
            Again();
            states.Add(Machine.ActiveState);
        }
        Assert.Equal(["Yes", "Yes", "No", "Yes", "Yes", "No"], states);
    }

    [Fact]
    public void A_loop_cut_short_does_not_spoil_the_next_game()
    {
        const string loop = "JD4_WJ_FOR: { From: 5, To: 8, Index: $n, loop: YES, exit: NO }";
        Run(loop);
        // The first loop is left after one round, yet the second must begin with 5 + 1 = 6. Its
        // third visit is the exit, where n stays at 7, and the fourth begins again at 6.
        Run(loop);
        Assert.Equal(["6", "7", "7", "6"], Visits(4, "n"));
    }

    [Fact]
    public void Graphs_and_code_share_the_prefixed_preferences()
    {
        PlayerPrefs.SetString("name", "pea");
        // The absent key leaves x at 0.125. name is deleted after it was read, so text keeps pea
        // while HasStoredKey answers NO.
        Run("StoreInts: { keys: [a], values: [5] } + Preference: { key: a, get: $m } + "
            + "ReadStoredStrings: { keys: [name], variables: [$text] } + ReadStoredFloats: { keys: [absent], variables: [$x] } + "
            + "DeleteStoredKey: { key: name } + HasStoredKey: { key: name, trueEvent: YES, falseEvent: NO }");
        Expect("m=5;text=pea;x=0.125;No");
        // Settings shows the raw key, which carries the prefix; nothing is stored under the bare
        // name.
        Assert.Equal(5, Settings.GetInt("BrimoJollyDish_a"));
        Assert.False(Settings.HasKey("a"));
    }

    /// <summary>
    /// Dates are compared, not hours: at noon on the 5th, the 10th is 5 days away although less
    /// than 5 full days remain. Today, a past date and update give 0 and keep the card. The text no
    /// and the impossible month 13 remove it and leave 10 in the global.
    /// </summary>
    [Theory]
    [InlineData("2030_1_10", 5, true)]
    [InlineData("2030_1_5", 0, true)]
    [InlineData("2029_12_31", 0, true)]
    [InlineData("update", 0, true)]
    [InlineData("no", 10, false)]
    [InlineData("2030_13_1", 10, false)]
    public void The_coming_soon_card_counts_days_or_goes(string date, int days, bool stays)
    {
        Host.Clock.UtcNow = new(2030, 1, 5, 12, 0, 59, DateTimeKind.Utc);
        PlayerPrefs.SetString("JD2soonDate", date);
        var card = new SceneObject("Card");
        // The action sits two levels below the card, yet the whole card must go.
        new Kelvo.ToolKit.Actions.WJ_DateConvertor { Owner = Child(Child(card, "Label"), "Days") }.Enter();
        Host.Step();
        Assert.Equal((days, stays), (Globals.Get<int>("JD2/soonDays"), card.Alive));
        // Nothing is saved when the card goes, so the default of -1 comes back.
        Assert.Equal(stays ? days : -1, PlayerPrefs.GetInt("JD2/soonDays", -1));
    }
}
