using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Appends the numbers of three stages, in which the belt has more than the box, then fewer, then more again.</summary>
public sealed class XJ_CON_GenerateConveyerValues : InstantAction
{
    private const int Stages = 3, MostOfSmallGame = 5, Tries = 1000;

    public ArrayVar<int> ConvValuesArray = new(), BoxBaluesArray = new();

    /// <summary>Above 5, all six numbers differ, and those of a stage by 2 to 5. Otherwise only the belt's differ.</summary>
    public Var<int> maxValue = 0;

    private readonly List<int> checkBuff = [];

    private bool IsSmall => maxValue.Value <= MostOfSmallGame;

    protected override void Work()
    {
        checkBuff.Clear();
        var relaxed = false;
        for (var stage = 0; stage < Stages; stage++)
        {
            var beltHasMore = stage != 1;
            var strict = Find(beltHasMore, pair => IsFresh(pair) && IsEasyToCompare(pair));
            var (belt, box) = strict ?? Find(beltHasMore, IsFresh) ?? Draw(beltHasMore);
            relaxed |= strict == null;
            checkBuff.AddRange(IsSmall ? [belt] : [belt, box]);
            ConvValuesArray.Items.Add(belt);
            BoxBaluesArray.Items.Add(box);
        }
        if (relaxed) Log.Warning($"the numbers up to {maxValue.Value} are too few for three different stages");
    }

    private bool IsFresh(Pair pair) => !checkBuff.Contains(pair.Belt) && (IsSmall || !checkBuff.Contains(pair.Box));
    private bool IsEasyToCompare(Pair pair) => IsSmall || Math.Abs(pair.Belt - pair.Box) is >= 2 and <= 5;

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
