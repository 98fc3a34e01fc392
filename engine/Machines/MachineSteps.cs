using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// A routine whose every step counts as one of the machine's: the first event that leads out of the state wins, the step runs on.
/// </summary>
internal sealed class MachineSteps(MachineAction action, IEnumerator steps) : IEnumerator, IDisposable
{
    private readonly int visit = action.Visit;

    public object? Current => steps.Current is IEnumerator inner ? new MachineSteps(action, inner) : steps.Current;
    public bool MoveNext() => action.Step(steps, visit);
    public void Reset() => steps.Reset();
    public void Dispose() => (steps as IDisposable)?.Dispose();
}
