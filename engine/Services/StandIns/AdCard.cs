namespace Kelvo.Engine;

/// <summary>A full-screen ad: a card that a tap closes. Until then the game sees no input and its sounds stand still.</summary>
public sealed class AdCard(string unit, bool rewards = false) : StandInAd(unit)
{
    private static AdCard? open;
    private SceneObject? canvas;

    static AdCard()
    {
        FrameLoop.InputRead += TakeInput;
        Statics.OnReset(() => SetOpen(null));
    }

    public static bool IsAnyOpen => open != null;

    /// <summary>The game is silent as long as a card is open.</summary>
    private static void SetOpen(AdCard? card)
    {
        open = card;
        SoundMix.Held = card != null;
    }

    public event Action? Opened, Closed;

    /// <summary>It comes before the card closes, when that <c>rewards</c>.</summary>
    public event Action? RewardEarned;
    public event Action<string>? ShowFailed;

    public void Show()
    {
        if (Fault() is { } fault)
        {
            ShowFailed.Raise(fault);
            return;
        }
        IsLoaded = false;
        SetOpen(this);
        (canvas, _) = OverlayPanel.Make("Ad", default, default, new(0.25f, 0.45f, 0.6f), $"{Unit}\nTap to close");
        Opened.Raise();
    }

    private string? Fault()
    {
        if (!IsLoaded) return "it is not loaded";
        return open == null ? AdScript.ShowFault?.Invoke(Unit) : "another one is open";
    }

    /// <summary>It takes the input before anybody else sees it.</summary>
    private static void TakeInput()
    {
        if (open is not { } card) return;
        var tapped = Input.MousePressed() || Array.Exists(Input.Touches, static t => t.Phase == TouchPhase.Began)
            || Input.KeyPressed(Keys.Escape);
        Input.Swallow();
        if (tapped) card.Close();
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
