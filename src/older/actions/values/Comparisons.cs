using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches on whether the first integer is a multiple of the second. When either is 0, the answer is no.</summary>
public sealed class ZJ_Multiplicity : RepeatableAction
{
    public Var<int> int1 = 0, int2 = 0;
    public string? multiplicity, notMultiplicity;

    public override string? Check() => SendsNothing(multiplicity, notMultiplicity);

    protected override void Work()
    {
        var isMultiple = int1.Value != 0 && int2.Value != 0 && (long)int1.Value % int2.Value == 0;
        Send(isMultiple ? multiplicity : notMultiplicity);
    }
}

/// <summary>
/// Compares two floats when the state is entered. With everyFrame, the action compares them again in each frame after a wait.
/// </summary>
public sealed class JW_SPA_CompareFloatWithWait : RepeatableAction
{
    public Var<float> float1 = 0f, float2 = 0f, tolerance = 0f, wait = 0f;
    public string? equal, lessThan, greaterThan;

    /// <summary>The seconds of all visits to the state together. Once the wait is over, later visits do not wait again.</summary>
    private float waited;

    public override string? Check() => SendsNothing(equal, lessThan, greaterThan);

    /// <summary>Runs only with everyFrame. Without everyFrame, the action has finished on entering the state.</summary>
    public override void Update()
    {
        if (waited >= wait.Value) Work();
        waited += Time.Delta;
    }

    protected override void Work()
    {
        if (MathF.Abs(float1.Value - float2.Value) <= tolerance.Value) Send(equal);
        else Send(float1.Value < float2.Value ? lessThan : greaterThan);
    }
}

/// <summary>Branches on whether two vectors point the same way.</summary>
public sealed class QJ_Vector_Compare : VariableRepeatAction
{
    public enum FrameOptions { Update, LateUpdate, FixedUpdate }

    public Var<Vector3> Vector1 = new(), Vector2 = new();
    public Var<bool> equal = new();
    public string? equalEvent, notEqualEvent;
    public FrameOptions everyFrameOptions;

    public override void Update() => RepeatAt(FrameOptions.Update);
    public override void LateUpdate() => RepeatAt(FrameOptions.LateUpdate);
    public override void FixedUpdate() => RepeatAt(FrameOptions.FixedUpdate);

    protected override void Work()
    {
        var same = Vector1.Value.Normalized == Vector2.Value.Normalized;
        equal.Value = same;
        Send(same ? equalEvent : notEqualEvent);
    }

    private void RepeatAt(FrameOptions moment)
    {
        if (everyFrame.Value && moment == everyFrameOptions) Work();
    }
}

/// <summary>Branches on whether a number is even.</summary>
public sealed class XJ_parity_check : VariableRepeatAction
{
    public Var<float> floatVariable = 0f;
    public string? isParity, isNotParity;

    protected override void Work() => Send(floatVariable.Value % 2 == 0 ? isParity : isNotParity);
}
