using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// Runs the routine of an action. Each step of the routine counts as a step of the machine, so an event that the routine sends changes the
/// state when the step is over.
/// </summary>
internal sealed class MachineSteps(MachineAction action, IEnumerator steps) : IEnumerator, IDisposable
{
    private readonly int visit = action.Visit;

    public object? Current => steps.Current is IEnumerator inner ? new MachineSteps(action, inner) : steps.Current;
    public bool MoveNext() => action.Step(steps, visit);
    public void Reset() => steps.Reset();
    public void Dispose() => (steps as IDisposable)?.Dispose();
}
