namespace Kelvo.Engine;

/// <summary>
/// Stands in for a full-screen ad. The card stays until the player taps. While a card is open, the game gets no input and its sounds are
/// paused.
/// </summary>
public sealed class AdCard(string unit, bool rewards = false) : StandInAd(unit)
{
    private static AdCard? open;
    private SceneObject? canvas;

    static AdCard()
    {
        FrameLoop.BeforeGameFrame += TakeInput;
        Statics.OnReset(() => SetOpen(null));
    }

    public static bool IsAnyOpen => open != null;

    private static void SetOpen(AdCard? card)
    {
        open = card;
        SoundMix.Held = card != null;
    }

    public event Action? Opened, Closed;

    /// <summary>A card with a reward raises this event just before <see cref="Closed"/>.</summary>
    public event Action? RewardEarned;
    public event Action<string>? ShowFailed;

    public void Show()
    {
        if (Fault() is { } fault)
        {
            ShowFailed.Raise(fault);
            return;
        }
        // An ad that was shown must be loaded again before the next time.
        IsLoaded = false;
        SetOpen(this);
        var text = $"{Unit}\nTap to close";
        (canvas, _) = OverlayPanel.Make("Ad", place: default, OverlayPanel.FullSize, OverlayPanel.AdColor, text);
        // The game goes on behind the card and may show a banner there.
        canvas.GetComponent<Canvas>()!.SortingOrder++;
        Opened.Raise();
    }

    private string? Fault()
    {
        if (!IsLoaded) return "it is not loaded";
        if (open != null) return "another one is open";
        return AdScript.ShowFault?.Invoke(Unit);
    }

    /// <summary>While a card is open, it takes the input before the game can see it.</summary>
    private static void TakeInput()
    {
        if (open is not { } card) return;
        // While a card is open, Input reports no touches and keys, because it hides them from the game.
        var pressed = InputState.Touches.AnyBegan || InputState.Keyboard.Pressed(Keys.Escape);
        var closes = pressed && !InputState.Swallowed;
        Input.Swallow();
        if (closes) card.Close();
    }

    private protected override void Remove()
    {
        if (open == this) SetOpen(null);
        EngineObject.Destroy(canvas);
        canvas = null;
    }

    private void Close()
    {
        Remove();
        if (rewards) RewardEarned.Raise();
        Closed.Raise();
    }
}
