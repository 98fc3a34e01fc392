using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Waits for the time that has passed since the last half beat. For example, 0.2 seconds after a beat, the action waits for 0.2 seconds. On
/// purpose, it does not wait until the next half beat.
/// </summary>
public sealed class TaktChecker : MachineAction
{
    public Var<float> taktLength = 0f;

    /// <summary>The time at which the beat began, in seconds since the scene was loaded. If it is 0, the action does not wait.</summary>
    public Var<float> startTime = 0f;

    private float left;

    public override void Enter()
    {
        if (startTime.Value == 0 || taktLength.Value == 0)
        {
            Finish();
            return;
        }
        var halfBeat = taktLength.Value / 2;
        left = (Time.SinceSceneLoad - startTime.Value) % halfBeat;
    }

    public override void Update()
    {
        left -= Time.Delta;
        if (left <= 0) Finish();
    }
}
