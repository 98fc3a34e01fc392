namespace Kelvo.Engine;

/// <summary>A full-screen ad: a card that a tap closes. Until then the game sees no input and its sounds stand still.</summary>
public sealed class AdCard(string unit, bool rewards = false) : StandInAd(unit)
{
    private static AdCard? open;
    private SceneObject? canvas;

    static AdCard()
    {
        FrameLoop.InputRead += TakeInput;
        Statics.OnReset(() => Open = null);
    }

    public static bool IsAnyOpen => open != null;

    private static AdCard? Open { set => SoundMix.Held = (open = value) != null; }

    public event Action? Opened, Closed;

    /// <summary>Before it closes, when it <c>rewards</c>.</summary>
    public event Action? RewardEarned;
    public event Action<string>? ShowFailed;

    public void Show()
    {
        var fault = !IsLoaded ? "it is not loaded" : open != null ? "another one is open" : AdScript.ShowFault?.Invoke(Unit);
        if (fault != null)
        {
            ShowFailed.Raise(fault);
            return;
        }
        IsLoaded = false;
        Open = this;
        (canvas, _) = OverlayPanel.Make("Ad", default, default, new(0.25f, 0.45f, 0.6f), $"{Unit}\nTap to close");
        Opened.Raise();
    }

    /// <summary>Before anybody else sees this frame's input.</summary>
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
        if (open == this) Open = null;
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
