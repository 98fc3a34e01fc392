using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Adds the numbers of foods for three stages to the two arrays. In the first and the third stage, the belt has more foods than the box. In
/// the second stage, the belt has fewer.
/// </summary>
[AlsoNamed("PlanPackingStages")]
public sealed class XJ_CON_GenerateConveyerValues : InstantAction
{
    private const int Stages = 3, Tries = 1000;

    /// <summary>A game is small if its <see cref="maxValue"/> is not above this number.</summary>
    private const int SmallGameLimit = 5;

    public ArrayVar<int> ConvValuesArray = new(), BoxBaluesArray = new();

    /// <summary>
    /// The largest possible number. If it is above 5, all six numbers are different, and the two numbers of a stage differ by 2 to 5.
    /// Otherwise only the three numbers of the belt are different.
    /// </summary>
    public Var<int> maxValue = FoodWindows.Most;

    /// <summary>The numbers that must not be used again.</summary>
    private readonly List<int> checkBuff = [];

    private bool IsSmall => maxValue.Value <= SmallGameLimit;

    protected override void Work()
    {
        checkBuff.Clear();
        var allAreGood = true;
        for (var stage = 0; stage < Stages; stage++)
        {
            var beltHasMore = stage != 1;
            var pair = Find(beltHasMore, IsFreshAndEasy);
            allAreGood &= pair != null;
            pair ??= Find(beltHasMore, IsFresh);
            pair ??= Draw(beltHasMore);
            Keep(pair);
        }
        if (!allAreGood) Log.Warning($"the numbers up to {maxValue.Value} are too few for three easy and different stages");
    }

    private void Keep(Pair pair)
    {
        checkBuff.Add(pair.Belt);
        if (!IsSmall) checkBuff.Add(pair.Box);
        ConvValuesArray.Items.Add(pair.Belt);
        BoxBaluesArray.Items.Add(pair.Box);
    }

    private bool IsFresh(Pair pair)
    {
        if (checkBuff.Contains(pair.Belt)) return false;
        return IsSmall || !checkBuff.Contains(pair.Box);
    }

    private bool IsFreshAndEasy(Pair pair)
    {
        var difference = Math.Abs(pair.Belt - pair.Box);
        var isEasy = IsSmall || difference is >= 2 and <= 5;
        return isEasy && IsFresh(pair);
    }

    private Pair? Find(bool beltHasMore, Func<Pair, bool> fits) =>
        Enumerable.Range(0, Tries).Select(_ => Draw(beltHasMore)).FirstOrDefault(fits);

    private Pair Draw(bool beltHasMore)
    {
        var smaller = Rng.Range(1, maxValue.Value);
        var larger = Rng.Range(smaller + 1, maxValue.Value + 1);
        return beltHasMore ? new(larger, smaller) : new(smaller, larger);
    }

    private sealed record Pair(int Belt, int Box);
}
