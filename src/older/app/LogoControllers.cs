using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.App;

/// <summary>Shows a logo, then loads the main scene. The logo's clip plays only the first time.</summary>
public sealed class VornLogoController : Script
{
    /// <summary>True until the logo has been shown once since the app was started.</summary>
    private static bool isFirstRun = true;
    private Animation? thisAnim;

    static VornLogoController() => Statics.OnReset(() => isFirstRun = true);

    // The clip does not always play yet in OnWake, so it is stopped in OnStart.
    protected override void OnStart()
    {
        thisAnim = GetComponent<Animation>();
        if (!isFirstRun) thisAnim?.Stop();
    }

    protected override void OnUpdate()
    {
        if (thisAnim is { IsPlaying: false }) StartRoutine(LoadMain());
    }

    private IEnumerator LoadMain()
    {
        // Otherwise OnUpdate would start this routine again in the next frame.
        thisAnim = null;
        // On a later visit, assets of other scenes may still be loaded.
        if (!isFirstRun) Assets.UnloadUnused();
        isFirstRun = false;
        yield return null;
        // The first use of AppState.instance starts the app's services, while the logo is still shown.
        var app = AppState.instance;
        yield return Wait.Seconds(1);
        app.LoadScene(AppSettings.instance.scene.mainIndex);
    }
}

/// <summary>Shows an animated logo, then loads the main scene. A tap ends the logo early.</summary>
public sealed class PaxLogoController : Script
{
    private const string animStateEnd = "End", animStop = "Stop", animStart = "Start";
    private Animator? thisAnimator;
    private AudioSource? thisSound;
    private Collider? ownCollider;
    private Renderer[] renderers = [];

    protected override void OnWake()
    {
        // The logo needs the pointer layer for its taps.
        InputMT.Run();
        ownCollider = GetComponent<Collider>();
        // What the scene hides stays hidden until the animation shows it.
        renderers = [.. GetComponentsInChildren<Renderer>().Where(renderer => renderer.Enabled)];
        Show(false);
        StartRoutine(Begin());
    }

    protected override void OnUpdate()
    {
        if (thisAnimator && thisAnimator.Current.Is(animStateEnd)) StartRoutine(LoadMain());
    }

    private void OnMouseDownMT()
    {
        thisAnimator?.SetTrigger(animStop);
        thisSound?.Stop();
    }

    private IEnumerator Begin()
    {
        yield return Wait.Seconds(1);
        thisAnimator = GetComponent<Animator>();
        thisSound = GetComponent<AudioSource>();
        Show(true);
        thisAnimator?.SetTrigger(animStart);
        thisSound?.Play();
    }

    private IEnumerator LoadMain()
    {
        // Otherwise OnUpdate would start this routine again in the next frame.
        thisAnimator = null;
        // The first use of AppState.instance starts the app's services, while the logo is still shown.
        var app = AppState.instance;
        yield return Wait.Seconds(1);
        app.LoadScene(AppSettings.instance.scene.mainIndex);
    }

    private void Show(bool visible)
    {
        foreach (var renderer in renderers) renderer.Enabled = visible;
        if (ownCollider) ownCollider.Enabled = visible;
    }
}
