using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Tells whether variables of any kind are equal.</summary>
internal static class AnyValues
{
    /// <summary>The usual kinds are compared without boxing; a whole number equals the float of that value.</summary>
    public static bool Equal(Variable left, Variable right) => (left, right) switch
    {
        (Var<int> a, Var<int> b) => a.Value == b.Value,
        (Var<int> a, Var<float> b) => a.Value == b.Value,
        (Var<float> a, Var<int> b) => a.Value == b.Value,
        (Var<float> a, Var<float> b) => a.Value == b.Value,
        (Var<bool> a, Var<bool> b) => a.Value == b.Value,
        // Equals compares exactly, while == would overlook a tiny difference.
        (Var<Vector2> a, Var<Vector2> b) => a.Value.Equals(b.Value),
        (Var<Vector3> a, Var<Vector3> b) => a.Value.Equals(b.Value),
        _ => Equals(left.Boxed, right.Boxed),
    };
}

/// <summary>Sends the event listed for a value of any kind; without a match it does not finish.</summary>
public sealed class QX_ValueCompare : MachineAction
{
    public Variable value = Variable.Nothing;
    public List<Case> events = [];

    /// <summary>Compares every frame instead of on entering.</summary>
    public bool everyFrame;

    public override void Enter()
    {
        if (!everyFrame) Match();
    }

    public override void Update()
    {
        if (everyFrame) Match();
    }

    private void Match()
    {
        foreach (var entry in events)
        {
            if (!AnyValues.Equal(value, entry.value)) continue;
            Send(entry.eventTarget, entry.fsmEvent);
            Finish();
            return;
        }
    }

    public sealed class Case
    {
        public EventTarget eventTarget = new();
        public string? fsmEvent;
        public Variable value = Variable.Nothing;
    }
}

/// <summary>Looks a key up in a list of pairs and stores its value; an unknown key changes nothing.</summary>
public sealed class QX_Dictionary : InstantAction
{
    public Variable key = Variable.Nothing, storeValue = Variable.Nothing;
    public List<Pair> myDictionary = [];

    protected override void Work()
    {
        if (myDictionary.Find(pair => AnyValues.Equal(key, pair.key)) is { } found) storeValue.Boxed = found.value.Boxed;
    }

    public sealed class Pair
    {
        public Variable key = Variable.Nothing, value = Variable.Nothing;
    }
}
