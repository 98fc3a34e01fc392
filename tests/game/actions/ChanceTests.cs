/*
 * Runs actions that draw numbers, objects or events at random and checks which results may come
 * and when they may repeat. Run starts a machine with the action, Again and Visits lead to further
 * draws, and the results are read from the machine's variables or its active state. Since the
 * draws are random, the tests check sets, patterns and ranges that hold for any sequence, or for
 * nearly all.
 */
using Kelvo.Engine;

namespace JollyDish.Tests;

public sealed class ChanceTests : KitTest
{
    private const string Results = "storeResult1: $n, storeResult2: $m, storeResult3: $k";

    /// <summary>
    /// Reads the variables that Results names, in the same order. It is evaluated at each use, so
    /// it shows the latest draw and must be read before Again if the old one is needed.
    /// </summary>
    private int[] Three => [Machine.Get<int>("n"), Machine.Get<int>("m"), Machine.Get<int>("k")];

    /// <summary>
    /// The upper bound is left out unless inclusiveMax is set: max 3 without 1 gives 0 and 2, and
    /// with min 1 and inclusiveMax it gives 2 and 3. The float steps leave out maxValue too and
    /// take either sign unless naturalNumber is set. Among the weighted objects B has weight 0 and
    /// C is barred as the previous one, which leaves A and Bowl.
    /// </summary>
    [Theory]
    [InlineData("WJ_RandIntWithParams: { on: true, max: 3, except: 1, storeResult: $n }", "n", "0 2")]
    [InlineData("PickRandomNumber: { max: 3, storeResult: $n }", "n", "0 1 2")]
    [InlineData("WJ_RandIntWithParams: { on: true, min: 1, max: 3, inclusiveMax: true, except: 1, storeResult: $n }", "n", "2 3")]
    [InlineData("WJ_RandIntWithParams: { on: true, min: 4, max: 5, except: 4, storeResult: $n }", "n", "4")]
    [InlineData("WJ_RandIntWithParams: { on: false, min: 4, max: 9, storeResult: $n }", "n", "0")]
    [InlineData("QY_float_random_step: { minValue: 5, maxValue: 15, step: 5, resultRandom: $x }", "x", "-10 -5 10 5")]
    [InlineData("QY_float_random_step: { minValue: 0.3, maxValue: 0.9, step: 0.3, naturalNumber: true, resultRandom: $x }", "x", "0.3 0.6")]
    [InlineData("XQ_SelectRandomSceneObject: { sceneObjects: [Plate/A, Plate/B, Plate/C, Bowl], weights: [1, 0, 1, 1], "
        + "previousSceneObject: Plate/A/C, storeSceneObject: $thing }", "thing", "A Bowl")]
    [InlineData("XQ_SelectRandomSceneObject: { sceneObjects: [Plate], previousSceneObject: Plate, storeSceneObject: $thing }",
        "thing", "Bowl")]
    [InlineData("QZ_SelectSomeRandomObjects: { sceneObjects: [Plate], storeSceneObjects: [$other, $thing] }", "thing", "Plate")]
    [InlineData("RandomWithLastRandom: { sceneObject: Plate/A, storeResult: $thing }", "thing", "C")]
    [InlineData("XJ_Randomize: { min: 0, max: 1, storeResult3: $n }", "n", "1")]
    public void Draws_give_all_allowed_values_and_no_other(string action, string variable, string values)
    {
        Run(action);
        // Ordinal order compares characters, so "-10" comes before "-5" and "10" before "5", as in
        // the expected strings. Sixty visits make it very unlikely that an allowed value stays
        // away by chance.
        Assert.Equal(values, string.Join(' ', Visits(60, variable).Distinct().Order(StringComparer.Ordinal)));
        Expect("Done");
    }

    [Theory]
    [InlineData("QX_RandomIntWithoutRepeat: { minValue: 1, maxValue: 4, resultInt: $n }", "n", "123")]
    [InlineData("XQ_SelectRandomSceneObjectWithoutLastArray: { sceneObjects: [Plate/A, Plate/B, Plate/C], "
        + "dontReturnLastUsedCount: 3, storeSceneObject: $thing }", "thing", "ABC")]
    [InlineData("XQ_SelectRandomSceneObjectWithoutLastArray: { sceneObjects: [Plate/A, Plate/B, Plate/C], weights: [1, 0, 1], "
        + "dontReturnLastUsedCount: 3, storeSceneObject: $thing }", "thing", "AC")]
    public void Each_comes_once_before_any_comes_again(string action, string variable, string all)
    {
        Run(action);
        // Cuts the 30 draws into rounds as long as the whole set, ten for "ABC" and fifteen for
        // "AC". Each sorted round must be the full set, while the order within it is free.
        Assert.All(Visits(30, variable).Chunk(all.Length), round => Assert.Equal(all, string.Concat(round.Order())));
    }

    [Fact]
    public void A_random_child_comes_once_and_then_the_end_is_told()
    {
        Run("WJ_GetRandomChild: { sceneObject: Plate, noRepeat: true, storeResult: $thing, noChildren: NO }");
        Assert.Equal(["A", "B", "C"], Visits(3, "thing").Order());
        Expect("Done");
        // The three children are used up by now, so this draw finds none and raises noChildren.
        Again();
        Expect("No");
    }

    [Fact]
    public void Children_neither_repeat_nor_alternate()
    {
        Run("RandomWithLastRandom: { sceneObject: Plate, storeResult: $thing }");
        var drawn = string.Concat(Visits(200, "thing"));
        // Forbids a letter twice running, as in AA, and a pair twice running, as in ABAB. The next
        // check wants an ABA somewhere, so a fixed cycle such as ABCABC would not pass either.
        Assert.DoesNotMatch(@"(.)\1|(..)\2", drawn);
        Assert.Matches(@"(.).\1", drawn);
    }

    [Fact]
    public void Events_are_drawn_by_weight()
    {
        Run("WJ_SelectRandomEvent: { events: [YES, NO], weights: [3, 1] }");
        var yes = 0;
        for (var i = 0; i < 400; i++)
        {
            Again();
            if (Machine.ActiveState == "Yes") yes++;
        }
        // Weights of 3 to 1 make 300 of 400 draws likely. The standard deviation is about 8.7, so
        // the range allows some three and a half of them to each side.
        Assert.InRange(yes, 270, 330);
    }

    [Fact]
    public void Three_numbers_hold_no_zero_and_at_most_one_of_the_array()
    {
        Run($"XJ_Randomize: {{ array: [1, 2, 3], max: 5, {Results} }}");
        for (var i = 0; i < 30; i++)
        {
            // At most one number comes from 1 to 3, so 4 and 5 must both be there. Sorted, a draw
            // of 5, 2, 4 reads "245".
            Assert.Matches("^[123]45$", string.Concat(Three.Order()));
            Again();
        }
    }

    [Fact]
    public void Used_numbers_come_again_only_when_no_others_are_left()
    {
        Run($"XJ_Randomize_test: {{ array: $numbers, arrayPrev: $spare, max: 5, {Results} }}");
        // Max 5 is included here, so the pool is 0 to 5. After a draw of 4, 0, 2 the rest is 1, 3,
        // 5, and the action must store just that as spare.
        var rest = Enumerable.Range(0, 6).Except(Three).ToArray();
        Expect($"numbers={string.Join(", ", Three)};spare={string.Join(", ", rest)}");
        Again();
        Assert.Equal(rest, Three.Order());
        Again();
        // Both halves of the pool are used now, so any three different numbers will do.
        Assert.Equal(3, Three.Distinct().Count());
    }

    /// <summary>
    /// Six of eight are given as asked, three of eight are raised to four, and six of two are cut
    /// to the length.
    /// </summary>
    [Theory]
    [InlineData(6, 8, 6)]
    [InlineData(3, 8, 4)]
    [InlineData(6, 2, 2)]
    public void Ones_are_scattered_among_zeros(int wanted, int length, int ones)
    {
        Run($"XJ_CON_GenerateNessesaryArray: {{ nessesaryCount: {wanted}, CountInCycle: {length}, NessesaryArray: $numbers }}");
        var numbers = ((ArrayVar<int>)Machine.Find("numbers")!).Items;
        Assert.Equal((length, ones), (numbers.Count, numbers.Sum()));
    }

    [Fact]
    public void Food_is_scattered_inside_the_area()
    {
        Run("QX_BoxCollider: { sceneObject: Bowl, Size: [300, 220, 1] } + WJ_CleverRandPosition: { go: Bowl, eda: Plate }");
        var food = Part("Bowl").Transform.Children.ToArray();
        Assert.Equal([72, 144, 216], food.Select(item => MathF.Round(item.EulerAngles.z)));
        // Half of the collider is 150 by 110, so these bounds keep the food 100 away from each
        // edge.
        Assert.All(food, item => Assert.True(item.Position is { x: >= -50 and <= 50, y: >= -10 and <= 10, z: 100 }));
    }
}
