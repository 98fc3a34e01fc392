using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Scenarios;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Goes on from the logo at a tap, or when its script has ended. The next scene is built meanwhile.</summary>
public sealed class LogoTap : Script
{
    /// <summary>The seconds until the logo feels touches, and the further ones until a touch leads on.</summary>
    private const float BeforeTouches = 0.5f, BeforeTaps = 1;

    /// <summary>The seconds from a touch that leads on to the next scene.</summary>
    private const float AfterTap = 0.5f;

    [Authored] private BoxCollider? BoxCollider;
    [Authored] private SceneFader? SceneFader;
    [Authored] private int firstSceneIndex;
    [Inject] private IViewState? views;
    private bool refusesTaps = true, isLeaving, wasTapped;

    /// <summary>The logo can be touched from now on.</summary>
    public event Action? OnLogoStarted;
    public event Action? OnLogoClosed;

    public int GetSceneIndex() => firstSceneIndex;

    /// <summary>Asks for the next scene, once.</summary>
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
        // A tap that comes too early is noted as well: when the script has ended, the next scene then waits as after a tap.
        wasTapped = true;
        DoTap();
    }

    private IEnumerator DelayBeforeLoadByTap()
    {
        if (wasTapped) yield return Wait.Seconds(AfterTap);
        // A grown-up who follows the privacy link must not lose the gate or the page with the scene.
        while (AppState.instance.isShowParentalGate || views?.CurrentView != null) yield return null;
        SceneFader!.LoadScene(firstSceneIndex);
    }
}

/// <summary>Reports the logo's begin and end.</summary>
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
