using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Says the last wish again to a child who waits. Usually the hint hand does this. But no hand comes when the parents have switched hints
/// off, and in some games while a child holds a thing and does not know where to put it.
/// </summary>
public sealed class TaskReminder : Script
{
    private const float Silence = 12;

    /// <summary>A finger that moves less than this share of the screen's height is resting.</summary>
    private const float RestShare = 0.05f;

    private float waited;
    private Vector2 restPlace;

    private static bool IsTouching => Input.TouchCount > 0;
    private static bool DoesHandRemind => Hints.AreAllowed && !IsTouching;

    /// <summary>While a child holds a thing, some games have withdrawn the hint, but they still wait for her.</summary>
    private static bool IsMoveAwaited => (Hints.AwaitMove || IsTouching) && AppState.IfRunning is not { IsShowUIView: true };

    protected override void OnUpdate()
    {
        var isMoving = IsTouching && HasMoved();
        if (isMoving || InputMT.GetMouseButtonDown() || Input.AnyHeld) Wish.NoteTouch();
        waited += Time.Delta;
        if (isMoving || !IsMoveAwaited || DoesHandRemind || Narrator.IsSpeaking) waited = 0;
        if (waited < Silence) return;
        waited = 0;
        Wish.Repeat();
    }

    private bool HasMoved()
    {
        var finger = InputMT.mousePosition;
        if (Vector2.Distance(finger, restPlace) < RestShare * Screen.Height) return false;
        restPlace = finger;
        return true;
    }
}
