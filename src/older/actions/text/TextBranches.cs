using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches on whether a text contains at least one text of an array. Upper and lower case count as different.</summary>
public sealed class JW_COO_StringComarator : RepeatableAction
{
    public Var<string> stringVariable = new();
    public ArrayVar<string> containsString = new();
    public string? trueEvent, falseEvent;
    public Var<bool> storeResult = new();

    protected override void Work()
    {
        if (!stringVariable.Bound || !containsString.Bound) return;
        var found = ContainsAny(stringVariable.Value);
        storeResult.Value = found;
        Send(found ? trueEvent : falseEvent);
    }

    private bool ContainsAny(string text)
    {
        foreach (var part in containsString.Items)
            if (text.Contains(part, StringComparison.Ordinal)) return true;
        return false;
    }
}

/// <summary>Sends an event when a text is empty.</summary>
public sealed class ZX_StringIsNullOrEmpty : InstantAction
{
    public Var<string> Target = new();
    public string? IsNullOrEmptyEvent;

    protected override void Work()
    {
        if (string.IsNullOrEmpty(Target.Value)) Send(IsNullOrEmptyEvent);
    }
}

/// <summary>Sends the event that is paired with a text. The action never finishes.</summary>
public sealed class QZ_ChooseRightString : MachineAction
{
    public Var<string> mainString = new();
    public List<StringEventPair> pairs = [];

    public override void Enter()
    {
        foreach (var pair in pairs)
            if (pair.StringVar.Value == mainString.Value) Send(pair.EventVar);
    }
}

public sealed class StringEventPair
{
    public Var<string> StringVar = new();
    public string? EventVar;
}
