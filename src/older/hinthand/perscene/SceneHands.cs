using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Shows one drag or tap when its state is entered. The thing itself is hidden while the hand drags its copy.</summary>
public class WJ_HelpHandControl : SceneHand
{
    /// <summary>The game runs at a tenth of its speed during a drag hint.</summary>
    public Var<bool> slowTime = new();

    /// <summary>The event that the thing and its children get when the thing is shown again.</summary>
    public string? wakeUpEvent;

    private readonly SlowMotion slowMotion = new();

    public override void Exit()
    {
        slowMotion.End();
        base.Exit();
    }

    protected override StripAction MakeStripper() => new WJ_DestroyComponents();

    protected override void OnTake()
    {
        if (slowTime.Value) slowMotion.Begin();
    }

    protected override void Wake(SceneObject thing)
    {
        thing.SetActive(true);
        thing.RecursiveSendEventToSceneObject(wakeUpEvent);
    }
}

public sealed class JD3_WJ_HelpHandControl : WJ_HelpHandControl;

/// <summary>The second edition, whose copy of the thing also makes no sounds, does not fall, and does not look at the finger.</summary>
public sealed class JD2_WJ_HelpHandControl : WJ_HelpHandControl
{
    protected override StripAction MakeStripper() => new JD2_DestroyComponents();

    protected override void OnTake()
    {
        // The stars make the line easy to find in the log.
        if (StateMachine.On(OriginalGO.Value) is { } machine) EngineConsole.Log($"************* {machine.ActiveState}");
        base.OnTake();
    }
}

/// <summary>
/// Shows one drag or tap, and leaves the thing visible. The first hint comes after <c>startWait</c>, and each later hint after
/// <c>loopWait</c>.
/// </summary>
public sealed class JD1_WJ_HelpHandControl : SceneHand
{
    protected override bool FirstEdition => true;

    protected override float NextWait(float previousWait)
    {
        // The graph may change both times while the hand waits. Once the previous wait is neither of them, the waits begin anew.
        var goesOn = previousWait == startWait.Value || previousWait == loopWait.Value;
        return goesOn ? loopWait.Value : base.NextWait(previousWait);
    }

    protected override StripAction MakeStripper() => new JD1_DestroyComponents();
}
