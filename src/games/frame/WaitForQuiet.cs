using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Waits until the narrator has been silent and the child has done nothing for a moment. A hand that only rests on the screen does nothing.
/// </summary>
public sealed class WaitForQuiet : MachineAction
{
    public float seconds = 0.5f;
    public string? quiet;

    private float silence;

    public override void Enter() => silence = 0;

    public override void Update()
    {
        var isTouching = Array.Exists(Input.Touches, static touch => touch.Phase != TouchPhase.Stationary);
        silence += Time.Delta;
        if (Narrator.IsSpeaking || isTouching) silence = 0;
        if (silence < seconds) return;
        Send(quiet);
        Finish();
    }
}
