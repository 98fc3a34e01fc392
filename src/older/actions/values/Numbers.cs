using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Rounds a float variable to a given number of decimals. A half is rounded to the even neighbour.</summary>
[AlsoNamed("FloatRound")]
public sealed class WJ_FloatRound : RepeatableAction
{
    /// <summary>Without this limit, a large number of decimals would make the power infinite.</summary>
    private const int MostDecimals = 10;

    public Var<float> floatVariable = new(), degreeVariable = 0f;

    protected override void Work()
    {
        var shifted = floatVariable.Value;
        var power = 1f;

        // Single steps round a little differently from one large factor. Old scenes count on that.
        for (var i = 0; i < MathF.Min(degreeVariable.Value, MostDecimals); i++)
        {
            shifted *= 10;
            power *= 10;
        }
        floatVariable.Value = MathF.Round(shifted) / power;
    }
}

/// <summary>Stores the remainder of a division. A division by 0 changes nothing.</summary>
public sealed class IntRemainder : RepeatableAction
{
    public Var<int> integer1 = new(), integer2 = new(), storeResult = new();

    protected override void Work()
    {
        // As an int, the least number divided by -1 would be too large.
        if (integer2.Value != 0) storeResult.Value = (int)((long)integer1.Value % integer2.Value);
    }
}

/// <summary>Stores the opposite of a flag.</summary>
public sealed class BoolFlipCustom : InstantAction
{
    public Var<bool> boolVariable = new(), storeResult = new();

    protected override void Work() => storeResult.Value = !boolVariable.Value;
}
