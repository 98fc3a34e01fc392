using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Shell;

public enum HelpType { ClickStartButton = 0, ClickSwiperArrows = 1, Swipe = 2 }

public sealed class HandHelperSettings
{
    /// <summary>Seconds between two hints.</summary>
    public float HelpTimeout = 5;

    /// <summary>The point at which the hand taps, for each look of the play button. It belongs to the page, if there is one.</summary>
    public Vector3 StartButtonOffset, YellowButtonOffset;
}

public sealed class HandHelperData : DataAsset
{
    public HandHelperSettings Settings = new();

    /// <summary>The template of the hand. It has a <see cref="HelpHand"/>.</summary>
    public SceneObject? HandHelperAsset;
}

/// <summary>Shows children where to press. The hint is repeated every few seconds.</summary>
public sealed class HandHelperExecutor : Script
{
    private const float ZOffsetForHand = -500;

    public HandHelperData data = null!;
    public PlayButtonsTypeConfig playButtonsTypeConfig = null!;

    /// <summary>
    /// The page with the play button. While a finger pulls the page aside, the hand moves with it. Without a page the hand stands still.
    /// </summary>
    public Transform? page;

    [Inject] private IViewState? views;
    private float timer;

    private bool isHelperNeed;

    public Vector3 StartScreenHelpPosition => PlayButtonPosition;

    public Vector3 PlayButtonPosition => playButtonsTypeConfig.Data.Type switch
    {
        PlayButtonType.Default or PlayButtonType.WhiteTransparent => data.Settings.StartButtonOffset,
        PlayButtonType.RedYellow => data.Settings.YellowButtonOffset,
        // The hand appears even without a play button, for old scenes. It then taps at the origin, in front of the scene.
        PlayButtonType.None => new(0, 0, ZOffsetForHand),
        var other => throw new ArgumentOutOfRangeException(nameof(PlayButtonPosition), other, "There is no such play button"),
    };

    public void ResetTimer() => timer = data.Settings.HelpTimeout;

    /// <summary>In spite of the name, the timer counts down to the next hint.</summary>
    public void IncreaseOrResetTimer()
    {
        if (isHelperNeed) timer -= Time.Delta;
        else ResetTimer();
    }

    public void ExecuteHandHelper()
    {
        ShowHandHelper(HelpType.ClickStartButton);
        ResetTimer();
    }

    /// <summary>Only the start button has a hint here; for other kinds of help nothing is shown.</summary>
    public void ShowHandHelper(HelpType type)
    {
        if (!Hints.AreAllowed) return;
        // Behind an open menu, the hand would be heard but not seen.
        if (StartScreenLoader.SceneLoading || MenuListener.IsAnyMenuOpened || views?.CurrentView != null) return;
        if (isHelperNeed && type == HelpType.ClickStartButton) ClickStartButton();
    }

    public void ClickStartButton()
    {
        if (InstantiateHandHelper() is not { } hand) return;
        hand.Transform.Position = page ? page.TransformPoint(PlayButtonPosition) : PlayButtonPosition;
        hand.PlayClickAnimation();
    }

    public HelpHand? InstantiateHandHelper() =>
        data.HandHelperAsset is { } template ? Clone(template, page ? page : Transform).GetComponent<HelpHand>() : null;

    // A child who already touches something when the start screen opens needs no hints. Input.AnyHeld knows keys and the mouse, but no
    // fingers on a touch screen.
    protected override void OnWake() => isHelperNeed = !Input.AnyHeld && !InputMT.GetMouseButton();
    protected override void OnStart() => ResetTimer();

    protected override void OnUpdate()
    {
        IncreaseOrResetTimer();
        if (timer <= 0) ExecuteHandHelper();
    }
}
