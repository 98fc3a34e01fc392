using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Reads a number with a decimal point or a decimal comma. A text that is no number changes nothing.</summary>
[AlsoNamed("ConvertStringToFloat")]
public sealed class WJ_ConvertStringToFloat : RepeatableAction
{
    private static readonly NumberFormatInfo WithComma = new() { NumberDecimalSeparator = "," };

    public Var<string> stringVariable = new();
    public Var<float> floatVariable = new();

    protected override void Work()
    {
        var text = stringVariable.Value;
        var isNumber = float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            || float.TryParse(text, NumberStyles.Float, WithComma, out number);
        if (isNumber) floatVariable.Value = number;
    }
}

/// <summary>Stores the statistics label of a time span, such as "5&lt;x&lt;10".</summary>
public sealed class Clasterize : InstantAction
{
    public Var<float> startTime = 0f, endTime = 0f;
    public Var<string> clasterTime = new();

    protected override void Work() => clasterTime.Value = (endTime.Value - startTime.Value) switch
    {
        < 5 => "x<5",
        < 10 => "5<x<10",
        < 20 => "10<x<20",
        < 30 => "20<x<30",
        < 45 => "30<x<45",
        < 60 => "45<x<60",
        < 80 => "60<x<80",
        < 100 => "80<x<100",
        // The label should be "x>100", but the statistics collected so far use "x>120".
        _ => "x>120",
    };
}

/// <summary>Measures how long the state lasts, and stores the seconds as text when the state is left. The action never finishes.</summary>
public sealed class QV_Timer : MachineAction
{
    public Var<string> timer = new();

    private double begun;

    public override void Enter()
    {
        begun = Time.Real;
        timer.Value = "";
    }

    public override void Exit() => timer.Value = Math.Round(Time.Real - begun, 1).ToString(CultureInfo.InvariantCulture);
}
