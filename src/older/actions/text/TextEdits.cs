using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sets a text variable. Without a value, the variable becomes empty.</summary>
[AlsoNamed("QZ_SetStringValue")]
public sealed class WJ_SetStringValue : RepeatableAction
{
    public Var<string> stringVariable = new(), stringValue = new();

    protected override void Work() => stringVariable.Value = stringValue.Value;
}

/// <summary>Turns a text variable, and all texts of an array, to upper or lower case.</summary>
public sealed class XQ_ChangeStringCase : InstantAction
{
    public enum Case { Upper, Lower }

    public Var<string> @string = new();
    public ArrayVar<string> strings = new();
    public Case @case;

    protected override void Work()
    {
        @string.Value = Changed(@string.Value);
        for (var i = 0; i < strings.Length; i++) strings[i] = Changed(strings[i]);
    }

    private string Changed(string text) => @case == Case.Upper ? text.ToUpperInvariant() : text.ToLowerInvariant();
}

/// <summary>Stores a text in upper or lower case. The text is stored only when the result variable already contains some text.</summary>
public sealed class WJ_StringRegister : InstantAction
{
    public enum Register { Uppercase, Lowercase }

    public Var<string> startString = new(), resultString = new();
    public Register register;

    protected override void Work()
    {
        if (startString.Value is not { Length: > 0 } text || string.IsNullOrEmpty(resultString.Value)) return;
        resultString.Value = register == Register.Uppercase ? text.ToUpperInvariant() : text.ToLowerInvariant();
    }
}

/// <summary>
/// Cuts the first occurrence of a part out of a text. When the text does not contain the part, the action never finishes.
/// </summary>
public sealed class WJ_RemoveStringPart : MachineAction
{
    public Var<string> inputStr = new(), deleteStr = new(), outputStr = new();

    public override void Enter()
    {
        var at = inputStr.Value.IndexOf(deleteStr.Value, StringComparison.Ordinal);
        if (at < 0) return;
        outputStr.Value = inputStr.Value.Remove(at, deleteStr.Value.Length);
        Finish();
    }
}
