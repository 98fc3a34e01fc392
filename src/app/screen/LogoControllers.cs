using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.App;

/// <summary>Shows a logo's clip to its end, the first time in a run, and goes on to the main scene.</summary>
public sealed class VornLogoController : Script
{
    private static bool _isFirstRun = true;
    private Animation? _thisAnim;
    private bool _isLoadingLevel;

    static VornLogoController() => Statics.OnReset(() => _isFirstRun = true);

    // Not on waking: the clip may start after this script has woken.
    protected override void OnStart()
    {
        _thisAnim = GetComponent<Animation>();
        if (!_isFirstRun) _thisAnim?.Stop();
    }

    protected override void OnUpdate()
    {
        if (!_isLoadingLevel && _thisAnim is { IsPlaying: false }) StartRoutine(LoadMain());
    }

    private IEnumerator LoadMain()
    {
        (_isLoadingLevel, _thisAnim) = (true, null);
        if (!_isFirstRun) Assets.UnloadUnused();
        _isFirstRun = false;
        yield return null;
        // It starts up while the logo still stands.
        var app = AppState.instance;
        yield return Wait.Seconds(1);
        app.LoadScene(AppSettings.instance.scene.mainIndex);
    }
}

/// <summary>Shows a logo driven by an animator, which a tap ends early.</summary>
public sealed class PaxLogoController : Script
{
    private const string animStateEnd = "End", animStop = "Stop", animStart = "Start";
    private Animator? _thisAnimator;
    private AudioSource? _thisSound;
    private Collider? _thisCollader;
    private Renderer[] _renderers = [];

    protected override void OnWake()
    {
        // Whoever asks for the pointer makes it exist, and the logo wants its taps.
        _ = InputMT.mousePosition;
        _thisCollader = GetComponent<Collider>();
        _renderers = GetComponentsInChildren<Renderer>();
        Show(false);
        StartRoutine(Begin());
    }

    protected override void OnUpdate()
    {
        if (_thisAnimator && _thisAnimator.Current.Is(animStateEnd)) StartRoutine(LoadMain());
    }

    private void OnMouseDownMT()
    {
        _thisAnimator?.SetTrigger(animStop);
        _thisSound?.Stop();
    }

    private IEnumerator Begin()
    {
        yield return Wait.Seconds(1);
        _thisAnimator = GetComponent<Animator>();
        _thisSound = GetComponent<AudioSource>();
        Show(true);
        _thisAnimator?.SetTrigger(animStart);
        _thisSound?.Play();
    }

    private IEnumerator LoadMain()
    {
        _thisAnimator = null;
        var app = AppState.instance;
        yield return Wait.Seconds(1);
        app.LoadScene(AppSettings.instance.scene.mainIndex);
    }

    private void Show(bool visible)
    {
        foreach (var renderer in _renderers) renderer.Enabled = visible;
        if (_thisCollader) _thisCollader.Enabled = visible;
    }
}
