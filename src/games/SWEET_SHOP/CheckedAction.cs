using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>An action that does its work on entering. The first check that fails ends the work and the action.</summary>
public abstract class CheckedAction : MachineAction
{
    protected abstract bool Logs { get; }

    /// <summary>Whether the action stays active after its work has succeeded. By default the action then finishes at once.</summary>
    protected virtual bool GoesOn => false;

    public sealed override void Enter()
    {
        try
        {
            Work();
            if (GoesOn) return;
        }
        catch (FailedCheck failed)
        {
            Tell(failed.Message);
        }
        Finish();
    }

    protected abstract void Work();

    protected void Tell(string text)
    {
        if (Logs) EngineConsole.Log(text);
    }

    protected static void Require(bool holds, string otherwise)
    {
        if (!holds) throw new FailedCheck(otherwise);
    }

    protected static T Needed<T>(T? thing, string otherwise) where T : EngineObject => thing ? thing : throw new FailedCheck(otherwise);

    private sealed class FailedCheck(string message) : Exception(message);
}
