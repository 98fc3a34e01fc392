using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Plays the intro of an icon or banner once, and then the background animation again and again. With manual control, icons stop after the
/// intro, and the map starts each background animation.
/// </summary>
public sealed partial class PromoAnimationBehaviour : Script
{
    /// <summary>The log keeps this name from older builds, with its mistake.</summary>
    private const string BackgroundCall = "PlayBackgroungClip()";

    private static int activeIconAnimationsCounter;

    [Authored] private PromoAnimationSettings? settings;
    [Authored] private bool isIcon;
    [Authored] private int bundleRevision;
    [Authored] private string logPrefix = "";

    private PromoAnimationClip? introAnimation;
    private IPromoAnimationItem? backgroundAnimation;
    private bool firstAnimationSequencePlaybackStarted, isCounted;
    private State animationState;
    private Routine? run;

    static PromoAnimationBehaviour() => Statics.OnReset(() => activeIconAnimationsCounter = 0);

    public enum State { Init = 0, Reset = 1, Play = 2, Stop = 3, Disabled = 4 }

    public static bool IsAnyIconAnimationPlaying => activeIconAnimationsCounter > 0;
    public static bool IsIconBackgroundAnimationEnabled => CPAnimRemoteSettings.iconSettings.useBckg;

    public bool IsPlaying => animationState == State.Play;

    public State AnimationState
    {
        get => animationState;
        private set
        {
            if (animationState != value) Log("changed state to ", value);
            animationState = value;
        }
    }

    /// <summary>
    /// With manual control, icons play their background animation only when <see cref="PlayBackgroundClipAsync"/> is called.
    /// </summary>
    public static bool IsManual => AppSettings.instance.promo.iconAnimationControlType == IconAnimationControlType.ManualBckg;

    public float GetIntroClipLength() => animationState is State.Init or State.Disabled ? 0 : introAnimation?.GetClipLength() ?? 0;

    /// <summary>
    /// Shows the first frame and then calls back. Without an animation, the callback comes at once. When another request interrupts this
    /// one, the callback does not come.
    /// </summary>
    public void ResetToFirstFrameAsync(Action? callback) => Pose("ResetToFirstFrameAsync()", idle: false, callback);

    /// <summary>Shows the last frame of the intro together with the first frame of the background animation, and then calls back.</summary>
    public void ResetToIdleAsync(Action? callback) => Pose("ResetToIdleAsync()", idle: true, callback);

    public bool PlayAnimationSequence()
    {
        if (Refuses("Play()")) return false;
        if (IsPlaying)
        {
            Log("Play() is already working!");
            return true;
        }
        Log("Play() started");
        StopPosing();
        run = StartRoutine(PlayAnimationSequenceAsync());
        return true;
    }

    /// <summary>
    /// Plays an icon's sequence anew after the icon was hidden. Under manual control, a sequence that has come to its end stays there.
    /// </summary>
    public void ResumeAnimationSequence()
    {
        if (isCounted) PlayAnimationSequence();
    }

    public void StopAnimationSequence()
    {
        if (Refuses("Stop()")) return;
        if (animationState == State.Stop)
        {
            Log("Stop() won't be executed: animation isn't playing");
            return;
        }
        StopAnimationRun();
        backgroundAnimation?.SetFirstFrame();
        introAnimation?.SetFirstFrame();
    }

    public void PlayBackgroundClipAsync(Action? callback)
    {
        if (SceneObject.ActiveInHierarchy) StartRoutine(PlayBackgroundClipRoutine(callback));
        else callback.Raise();
    }

    /// <summary>
    /// Plays the background animation once. If the intro or the background animation is playing already, the routine only waits for its
    /// end. Other components may run this routine. The callback always comes, even when the routine's object is hidden or destroyed.
    /// </summary>
    public IEnumerator PlayBackgroundClipRoutine(Action? callback)
    {
        try
        {
            if (RefusesBackground()) yield break;
            Log(BackgroundCall, " started");
            StopPosing();
            if (IsPlaying) yield return WaitForPlayingPart();
            else if (firstAnimationSequencePlaybackStarted) yield return PlayBackgroundOnce();
            else Log("intro animation has not been played yet");
        }
        finally { callback.Raise(); }
    }

    // Hiding the object ends its routines, but not its clips.
    protected override void OnDisable()
    {
        if (!IsPlaying) return;
        var introIsOver = IsManual && introAnimation is { isPlaying: false };
        if (!introIsOver)
        {
            StopAnimationSequence();
            return;
        }
        // The intro will not play again. At its first frame, the icon may be too small to be seen, so the icon keeps the last one.
        StopAnimationRun();
        backgroundAnimation?.SetFirstFrame();
    }

    protected override void OnDestroy()
    {
        backgroundAnimation?.OnDestroy();
        introAnimation?.OnDestroy();
        RegisterAnimationPlayback(false);
    }

    private void Pose(string call, bool idle, Action? callback)
    {
        if (Refuses(call))
        {
            callback.Raise();
            return;
        }
        Log(call, " started");
        StopAnimationRun();
        run = StartRoutine(PoseRoutine(idle, callback));
    }

    private IEnumerator PoseRoutine(bool idle, Action? callback)
    {
        AnimationState = State.Reset;
        // Intro and background may move the same objects, which then keep the pose that is set last. When idle, the background is set last.
        // Otherwise the intro is set last.
        if (idle && introAnimation != null) yield return introAnimation.SetLastFrameAsync();
        if (backgroundAnimation != null) yield return backgroundAnimation.SetFirstFrameAsync();
        if (!idle && introAnimation != null) yield return introAnimation.SetFirstFrameAsync();
        AnimationState = State.Stop;
        run = null;
        callback.Raise();
    }

    private IEnumerator PlayAnimationSequenceAsync()
    {
        AnimationState = State.Play;
        firstAnimationSequencePlaybackStarted = true;
        Log(introAnimation != null ? "play intro animation" : "intro animation is disabled");
        if (introAnimation != null) yield return introAnimation.PlayAsync();
        if (isIcon && IsManual)
        {
            Log("animation sequence stopped. Switching to manual control.");
            AnimationState = State.Stop;
            // The icon has counted as playing since RefreshSettings was called.
            RegisterAnimationPlayback(false);
            yield break;
        }
        if (settings!.useSwitchDelay) yield return Pause("switch", settings.switchDelay);
        // Without a background animation, the state stays Play until the animation is stopped.
        if (backgroundAnimation == null) Log("bckg animation is disabled");
        while (backgroundAnimation != null)
        {
            Log("play bckg animation");
            yield return backgroundAnimation.PlayAsync();
            if (settings.useBckgDelay) yield return Pause("bckg", settings.bckgDelay);
            else yield return null;
        }
    }

    private Wait Pause(string name, FloatInterval range)
    {
        var seconds = range.GetRandomValue();
        Log("wait ", name, " delay (", seconds, " sec)");
        return Wait.Seconds(seconds);
    }

    private IEnumerator WaitForPlayingPart()
    {
        Log("waiting for playing animation to stop");
        var part = introAnimation is { isPlaying: true } ? introAnimation : backgroundAnimation!;
        if (part.isPlaying) yield return IPromoAnimationItem.While(() => part.isPlaying, part.Length);
        // The routine that plays the part sets this state too, but perhaps only later in this frame.
        AnimationState = State.Stop;
    }

    private IEnumerator PlayBackgroundOnce()
    {
        RegisterAnimationPlayback(true);
        AnimationState = State.Play;
        Log("play bckg animation");
        try { yield return backgroundAnimation!.PlayAsync(); }
        finally
        {
            AnimationState = State.Stop;
            RegisterAnimationPlayback(false);
        }
    }

    private void StopPosing()
    {
        if (animationState == State.Reset) StopAnimationRun();
    }

    private void StopAnimationRun()
    {
        StopRoutine(run);
        introAnimation?.Stop();
        backgroundAnimation?.Stop();
        AnimationState = State.Stop;
    }

    /// <summary>
    /// Sets whether the icon counts as playing. <see cref="RefreshSettings"/> sets this to true before the intro begins. It stays true when
    /// the intro is stopped, because the intro plays again when the icon comes back into view.
    /// </summary>
    private void RegisterAnimationPlayback(bool enable)
    {
        if (!isIcon || isCounted == enable) return;
        isCounted = enable;
        var change = enable ? 1 : -1;
        // A restart of the game sets the counter to 0, even if some icons still count as playing. They must not make it negative.
        activeIconAnimationsCounter = Math.Max(0, activeIconAnimationsCounter + change);
    }

    private bool RefusesBackground()
    {
        if (!isIcon)
        {
            LogError(BackgroundCall, " won't be started: manual animation control is not available for banners.");
            return true;
        }
        if (!IsManual)
        {
            LogError(BackgroundCall, " won't be started: you need to enable bckg animation manual playback in AppSettings "
                + "(set 'iconAnimationControlType' option to 'ManualBckg').");
            return true;
        }
        if (Refuses(BackgroundCall)) return true;
        if (backgroundAnimation != null) return false;
        Log("bckg animation is disabled");
        return true;
    }

    private bool Refuses(string call)
    {
        if (animationState == State.Disabled) Log(call, " won't be started: animation playback is disabled");
        if (animationState == State.Init) LogError(call, " call is prohibited. Call Init() or RefreshSettings() first!");
        return animationState is State.Disabled or State.Init;
    }
}
