using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Scenarios;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens the next scene after a tap on the logo, or when the logo's script has ended.</summary>
public sealed class LogoTap : Script
{
    /// <summary>The logo notices touches after this many seconds.</summary>
    private const float BeforeTouches = 0.5f;

    /// <summary>This many seconds later, a tap can open the next scene. Earlier taps are noticed, but open nothing.</summary>
    private const float BeforeTaps = 1;

    /// <summary>If the logo was tapped, the next scene waits this many seconds before it opens.</summary>
    private const float AfterTap = 0.5f;

    [Authored] private BoxCollider? BoxCollider;
    [Authored] private SceneFader? SceneFader;
    [Authored] private int firstSceneIndex;
    [Inject] private IViewState? views;
    private bool refusesTaps = true, isLeaving;

    /// <summary>True after the first tap, even if the tap came too early to open the next scene.</summary>
    private bool wasTapped;

    /// <summary>Raised when the logo begins to notice touches.</summary>
    public event Action? OnLogoStarted;
    public event Action? OnLogoClosed;

    public int GetSceneIndex() => firstSceneIndex;

    /// <summary>
    /// Runs after a tap, and when the script has ended. If the script ends before taps are accepted, its end is ignored, and only a tap
    /// opens the next scene.
    /// </summary>
    public void DoTap()
    {
        if (refusesTaps || isLeaving) return;
        isLeaving = true;
        StartRoutine(DelayBeforeLoadByTap());
    }

    protected override void OnWake() => Messenger.Subscribe(Stage_End.EventName, DoTap);

    protected override void OnStart() => StartRoutine(Begin());

    protected override void OnDestroy()
    {
        Messenger.Unsubscribe(Stage_End.EventName, DoTap);
        OnLogoClosed.Raise();
    }

    private IEnumerator Begin()
    {
        yield return EnableTouches();
        StartRoutine(VnRoutineHelper.WaitThenCallback(BeforeTaps, () => refusesTaps = false));
        OnLogoStarted.Raise();
    }

    private IEnumerator EnableTouches()
    {
        yield return Wait.Seconds(BeforeTouches);
        if (BoxCollider) BoxCollider.Enabled = true;
        Scenes.Preload(firstSceneIndex);
    }

    private void OnMouseDownMT()
    {
        wasTapped = true;
        DoTap();
    }

    private IEnumerator DelayBeforeLoadByTap()
    {
        if (wasTapped) yield return Wait.Seconds(AfterTap);
        // A grown-up may have opened the privacy policy. The scene stays until the parental gate and the policy are closed.
        while (AppState.instance.isShowParentalGate || views?.CurrentView != null) yield return null;
        SceneFader!.LoadScene(firstSceneIndex);
    }
}

/// <summary>Reports to analytics when the logo starts and closes.</summary>
public sealed class LogoEventsSubscriber : Script
{
    [Authored] private LogoTap? Logo;

    public void Construct(IStartScreenSegment segment)
    {
        if (!Logo) return;
        Logo.OnLogoStarted += segment.SendSessionStarted;
        Logo.OnLogoClosed += segment.SendLogoClosed;
    }
}
