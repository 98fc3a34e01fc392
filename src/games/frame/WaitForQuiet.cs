using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Waits until the narrator has been silent and the child has touched nothing for a moment.</summary>
public sealed class WaitForQuiet : MachineAction
{
    public float seconds = 0.5f;
    public string? quiet;

    private float silence;

    public override void Enter() => silence = 0;

    public override void Update()
    {
        silence += Time.Delta;
        if (Narrator.IsSpeaking || Input.TouchCount > 0) silence = 0;
        if (silence < seconds) return;
        Send(quiet);
        Finish();
    }
}
