/*
 * Enter fixes the end time once, and Update compares the clock chosen by realTime with it until
 * the wait is over.
 */
namespace Kelvo.Engine;

/// <summary>Waits some seconds, then sends an event and finishes.</summary>
public sealed class Delay : MachineAction
{
    public Var<float> seconds = 1f;
    public bool realTime;
    public string? sendEvent;

    private double end;

    private double Now => realTime ? Time.Real : Time.Now;

    public override void Enter()
    {
        end = Now + seconds.Value;
        // Zero or negative seconds send the event within Enter, without waiting for an Update.
        if (seconds.Value <= 0) End();
    }

    public override void Update()
    {
        if (Now >= end - Time.RoundingError) End();
    }

    private void End()
    {
        Send(sendEvent);
        Finish();
    }
}
