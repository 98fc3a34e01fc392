using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

internal static class AnyValues
{
    /// <summary>
    /// Compares the values of two variables of any kind. An integer can equal a float. The usual kinds have cases of their own, so that no
    /// value is boxed every frame.
    /// </summary>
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
        _ => Equals(left.Boxed, right.BoxedLike(left.Boxed)),
    };
}

/// <summary>Sends the event that is listed for a value, and finishes. While no listed value matches, the action does not finish.</summary>
public sealed class QX_ValueCompare : MachineAction
{
    public Variable value = Variable.Nothing;
    public List<Case> events = [];

    /// <summary>When true, the values are compared in every frame. When false, they are compared only when the state is entered.</summary>
    public bool everyFrame;

    public override string? Check() => Variable.FirstFaultAs(value.Kind, events.Select(entry => entry.value));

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

/// <summary>Finds a key in a list of pairs and stores the value of the pair. An unknown key changes nothing.</summary>
public sealed class QX_Dictionary : InstantAction
{
    public Variable key = Variable.Nothing, storeValue = Variable.Nothing;
    public List<Pair> myDictionary = [];

    public override string? Check() => Variable.FirstFaultAs(key.Kind, myDictionary.Select(pair => pair.key))
        ?? Variable.FirstFaultAs(storeValue.Kind, myDictionary.Select(pair => pair.value));

    protected override void Work()
    {
        if (myDictionary.Find(pair => AnyValues.Equal(key, pair.key)) is { } found) storeValue.Boxed = found.value.Boxed;
    }

    public sealed class Pair
    {
        public Variable key = Variable.Nothing, value = Variable.Nothing;
    }
}
