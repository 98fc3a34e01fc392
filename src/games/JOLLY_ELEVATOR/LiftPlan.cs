using Kelvo.Engine;
using static Kelvo.ToolKit.Games.WeightWanted;

namespace Kelvo.ToolKit.Games;

/// <summary>The weight that a stage asks for, compared with its foods.</summary>
public enum WeightWanted { Lighter = 1, Equal, Heavier }

/// <summary>One stage: the number of foods, the wanted weight, the three weights on offer, and the right weight among them.</summary>
public sealed record LiftStage(int Foods, WeightWanted Wanted, int[] Weights, int RightWeight);

/// <summary>Plans three stages with different numbers of foods, which ask for a lighter, an equal and a heavier weight.</summary>
public static class LiftPlan
{
    /// <summary>
    /// MakeFoodNums draws three numbers that are greater than 1 and less than the heaviest weight. There are three such numbers only if the
    /// heaviest weight is at least 5.
    /// </summary>
    private const int LeastForDraws = 5;
    private const int MostInTable = 3;

    // Each plan lists the numbers of foods and the wanted weights of three stages. The weights go from one to three, so a stage with one
    // food never asks for a lighter weight, and a stage with three foods never asks for a heavier one. The last plan has always been listed
    // twice, so it is drawn twice as often as the others.
    private static readonly (int[] foods, WeightWanted[] wanted)[] Table =
    [
        ([1, 2, 3], [Equal, Heavier, Lighter]),
        ([3, 2, 1], [Lighter, Heavier, Equal]),
        ([3, 1, 2], [Lighter, Equal, Heavier]),
        ([2, 1, 3], [Heavier, Equal, Lighter]),
        ([2, 3, 1], [Lighter, Equal, Heavier]),
        ([2, 3, 1], [Lighter, Equal, Heavier]),
    ];

    public static LiftStage[] Draw(int heaviest)
    {
        if (heaviest < LeastForDraws)
        {
            var (listedFoods, listedWanted) = Rng.Pick(Table);
            return MakeStages(listedFoods, listedWanted, MostInTable);
        }
        var foods = MakeFoodNums(heaviest);
        var wanted = MakePositions();
        return MakeStages(foods, wanted, heaviest);
    }

    private static LiftStage[] MakeStages(int[] foods, WeightWanted[] wanted, int most) =>
        [.. foods.Zip(wanted, (count, weight) => MakeStage(count, weight, most))];

    /// <summary>
    /// The numbers 1 and <paramref name="heaviest"/> are not drawn, so each stage can offer a lighter and a heavier weight.
    /// </summary>
    private static int[] MakeFoodNums(int heaviest) => [.. Rng.Shuffled(Enumerable.Range(2, heaviest - 2)).Take(3)];

    /// <summary>The wanted weights of three stages, in a random order.</summary>
    private static WeightWanted[] MakePositions() => Rng.Shuffled([Lighter, Equal, Heavier]);

    private static LiftStage MakeStage(int foods, WeightWanted wanted, int most)
    {
        int[] weights = [foods, .. OtherWeights(foods, most)];
        // With one food or with the most foods, two weights may fit. The balance accepts both, but the hint shows only one.
        var right = weights.First(weight => Fits(weight, foods, wanted));
        return new(foods, wanted, Rng.Shuffled(weights), right);
    }

    /// <summary>
    /// Returns a heavier and a lighter weight than the foods. With one food, both weights are heavier. With the most foods, both are
    /// lighter and may be equal, for old scenes.
    /// </summary>
    private static int[] OtherWeights(int foods, int most)
    {
        if (foods == most) return [Rng.Range(1, foods), Rng.Range(1, foods)];
        var heavier = Rng.Range(foods + 1, most + 1);
        var other = foods == 1 ? RandomWeight(2, most, except: heavier) : Rng.Range(1, foods);
        return [heavier, other];
    }

    private static bool Fits(int weight, int foods, WeightWanted wanted) => wanted switch
    {
        Lighter => weight < foods,
        Equal => weight == foods,
        _ => weight > foods,
    };

    private static int RandomWeight(int least, int most, int except) =>
        Rng.Pick([.. Enumerable.Range(least, most - least + 1).Where(weight => weight != except)]);
}
