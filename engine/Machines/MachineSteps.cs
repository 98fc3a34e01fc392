using System.Collections;

namespace Kelvo.Engine;

/// <summary>A routine whose every step counts as one of the machine's: the first event that leads out of the state wins, the step runs on.</summary>
internal sealed class MachineSteps(StateMachine machine, IEnumerator steps) : IEnumerator, IDisposable
{
    public object? Current => steps.Current is IEnumerator inner ? new MachineSteps(machine, inner) : steps.Current;

    public bool MoveNext()
    {
        machine.BeginStep();
        try { return steps.MoveNext(); }
        finally { machine.EndStep(); }
    }

    public void Reset() => steps.Reset();
    public void Dispose() => (steps as IDisposable)?.Dispose();
}
