using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// Runs the routine of an action. When the routine sends an event, the machine changes its state as soon as the routine waits or ends.
/// </summary>
/// <param name="visit">
/// The visit of the state in which the routine began. The routine may still run when the state is visited again, and must not finish the
/// action of the new visit.
/// </param>
internal sealed class MachineSteps(MachineAction action, IEnumerator steps, int visit) : IEnumerator, IDisposable
{
    /// <summary>When the routine yields an inner routine, the steps of the inner routine also belong to the action.</summary>
    public object? Current => steps.Current is IEnumerator inner ? new MachineSteps(action, inner, visit) : steps.Current;
    public bool MoveNext() => action.Step(steps, visit);
    public void Reset() => steps.Reset();
    public void Dispose() => (steps as IDisposable)?.Dispose();
}
