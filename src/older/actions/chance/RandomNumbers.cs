using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Draws integers from <see cref="minValue"/> up to, but not including, <see cref="maxValue"/>. Each comes once before any comes again. If
/// <see cref="maxValue"/> is not above <see cref="minValue"/>, every draw gives <see cref="minValue"/>.
/// </summary>
public sealed class QX_RandomIntWithoutRepeat : InstantAction
{
    public Var<int> minValue = 0, maxValue = 0, resultInt = new();

    /// <summary>The numbers that are still to come.</summary>
    public ArrayVar<int> _intArray = new([]);

    protected override void Work()
    {
        var pool = _intArray.Items;
        if (pool.Count == 0) pool.AddRange(Enumerable.Range(minValue.Value, Math.Max(1, maxValue.Value - minValue.Value)));
        var index = Rng.Range(0, pool.Count);
        resultInt.Value = pool[index];
        pool.RemoveAt(index);
    }
}

/// <summary>Draws a multiple of a step, with a random sign unless <see cref="naturalNumber"/> is true.</summary>
public sealed class QY_float_random_step : InstantAction
{
    public Var<float> minValue = 0f, maxValue = 0f, step = 1f, resultRandom = new();
    public Var<bool> naturalNumber = false;

    protected override void Work()
    {
        var steps = step.Value == 0 ? 0 : Rng.Range(StepsIn(minValue.Value), StepsIn(maxValue.Value));
        var isPositive = naturalNumber.Value || Rng.Range(0, 2) == 0;
        resultRandom.Value = (isPositive ? steps : -steps) * step.Value;
    }

    /// <summary>Floats are seldom exact: 0.9 / 0.3 gives a little less than 3, and must not count as 2.</summary>
    private int StepsIn(float value) => (int)MathF.Round(value / step.Value, 3);
}

/// <summary>Draws three integers that are not in <c>array</c> yet, then adds them to <c>array</c>.</summary>
public sealed class XJ_Randomize_test : ThreeNumbersDraw
{
    /// <summary>The integers that were in the range of an earlier draw but have never been drawn.</summary>
    public ArrayVar<int> arrayPrev = new();

    protected override void Work()
    {
        base.Work();
        var leftovers = arrayPrev.Items;
        foreach (var number in Chosen) leftovers.Remove(number);
        for (var number = min.Value; number <= max.Value; number++)
            if (IsNewInRange(number)) leftovers.Add(number);
        array.Items.AddRange(Chosen);
    }

    protected override int Next()
    {
        var end = max.Value + 1;
        var hasChosenLeftover = Chosen.Exists(arrayPrev.Items.Contains);

        // After the first leftover, only new numbers are drawn, as long as the range has any.
        return hasChosenLeftover
            ? Draws.Number(min.Value, end, IsNewInRange, IsUnused, IsNotChosen)
            : Draws.Number(min.Value, end, IsUnused, IsNotChosen);
    }

    private bool IsUnused(int number) => IsNotChosen(number) && !array.Items.Contains(number);

    /// <summary>Whether the number was not in the range of any earlier draw.</summary>
    private bool IsNewInRange(int number) => IsUnused(number) && !arrayPrev.Items.Contains(number);
}
