using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// Runs a routine so that each of its steps counts as one of the machine: an event sent in it changes the state when the step is over.
/// </summary>
internal sealed class MachineSteps(MachineAction action, IEnumerator steps) : IEnumerator, IDisposable
{
    private readonly int visit = action.Visit;

    public object? Current => steps.Current is IEnumerator inner ? new MachineSteps(action, inner) : steps.Current;
    public bool MoveNext() => action.Step(steps, visit);
    public void Reset() => steps.Reset();
    public void Dispose() => (steps as IDisposable)?.Dispose();
}
