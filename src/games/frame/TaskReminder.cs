using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Says the last wish again to a child who waits. Usually the hint hand does this. But when the parents have switched hints off, no hand
/// comes, and a child who cannot read would wait in silence.
/// </summary>
public sealed class TaskReminder : Script
{
    private const float Silence = 12;

    private float waited;

    private static bool IsChildWaiting =>
        Hints.AwaitMove && !Narrator.IsSpeaking && Input.TouchCount == 0 && AppState.IfRunning is not { IsShowUIView: true };

    protected override void OnUpdate()
    {
        waited = IsChildWaiting && !Hints.AreAllowed ? waited + Time.Delta : 0;
        if (waited < Silence) return;
        waited = 0;
        Wish.SayAgain();
    }
}
