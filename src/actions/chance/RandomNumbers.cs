using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Draws an integer, but only while <see cref="on"/> is true. When <see cref="except"/> is given, it is not drawn.</summary>
[AlsoNamed("PickRandomNumber")]
public sealed class WJ_RandIntWithParams : InstantAction
{
    public Var<int> min = 0, max = 100, storeResult = new(), except = new();
    public Var<bool> on = true;
    public bool inclusiveMax;

    protected override void Work()
    {
        if (!on.Value) return;
        var end = inclusiveMax ? max.Value + 1 : max.Value;
        storeResult.Value = Draws.Number(min.Value, end, number => !except.Bound || number != except.Value);
    }
}

/// <summary>Draws three different integers from min to max, both included. If the range is too small, integers come twice.</summary>
public abstract class ThreeNumbersDraw : InstantAction
{
    public ArrayVar<int> array = new();
    public Var<int> min = 0, max = 100;
    public Var<int> storeResult1 = new(), storeResult2 = new(), storeResult3 = new();

    protected List<int> Chosen { get; } = [];

    protected override void Work()
    {
        Chosen.Clear();
        while (Chosen.Count < 3) Chosen.Add(Next());
        storeResult1.Value = Chosen[0];
        storeResult2.Value = Chosen[1];
        storeResult3.Value = Chosen[2];
    }

    protected abstract int Next();

    protected bool IsNotChosen(int number) => !Chosen.Contains(number);
}

/// <summary>Draws three different integers other than 0, at most one of them from the array.</summary>
[AlsoNamed("PickThreeNumbers")]
public sealed class XJ_Randomize : ThreeNumbersDraw
{
    protected override int Next()
    {
        return Draws.Number(min.Value, max.Value + 1, IsBest, IsGood, IsPossible);

        bool IsPossible(int number) => number != 0;
        bool IsGood(int number) => IsPossible(number) && IsNotChosen(number);
        bool IsBest(int number) => IsGood(number) && !IsSecondFromArray(number);
    }

    private bool IsSecondFromArray(int number) => array.Items.Contains(number) && Chosen.Exists(array.Items.Contains);
}

/// <summary>
/// Appends <see cref="CountInCycle"/> zeros to an array, then marks at least <see cref="nessesaryCount"/> random elements of the array by
/// setting them to 1.
/// </summary>
[AlsoNamed("MarkRandomItems")]
public sealed class XJ_CON_GenerateNessesaryArray : InstantAction
{
    public Var<int> nessesaryCount = 0, CountInCycle = 0;
    public ArrayVar<int> NessesaryArray = new();

    protected override void Work()
    {
        var marks = WithSpares(nessesaryCount.Value);
        var items = NessesaryArray.Items;
        items.AddRange(new int[Math.Max(0, CountInCycle.Value)]);
        var unmarked = Rng.Shuffled(Enumerable.Range(0, items.Count).Where(i => items[i] != 1));

        // The last element is marked only when all others are, for old scenes.
        var lastElementAtEnd = unmarked.OrderBy(i => i == items.Count - 1);
        foreach (var index in lastElementAtEnd.Take(marks)) items[index] = 1;
    }

    /// <summary>A child who needs only a few things finds more of them than needed, and so has to count.</summary>
    private static int WithSpares(int needed)
    {
        if (needed >= 5) return needed;
        if (needed == 4) return 5;
        return Rng.Range(needed + 1, 5);
    }
}
