using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Colouring;

/// <summary>The hand that shows where to paint: after a wait it walks the paths of each picture that is being painted.</summary>
public sealed partial class DrawableHintAnimator : SceneSingleton<DrawableHintAnimator>
{
    private const string EventPrefix = "DrawableHintAnimator_";

    public float painting_pause = 0.25f, wait_initial = 5, wait_usual = 10;

    /// <summary>The seconds for which the hand waits before its next showing. The hand sets this value itself.</summary>
    public float wait_period;
    public bool wait_intial_only_once = true;

    /// <summary>How far the hand moves in a second. The value 1 stands for the length of the screen's shorter side.</summary>
    public float speed = 0.5f;

    /// <summary>The hand paints by itself, and the child cannot.</summary>
    public bool DriveMouse;
    public bool DontHide, AlwaysHide, HideZone, ForceAppear, ForceDisappear, OnTopOfEverything = true;

    /// <summary>
    /// Tells when the hand reacts to the child's painting: 1 always, 0 only after the hand was shown for the picture, −1 never.
    /// </summary>
    public float ReactToUser = 1;

    /// <summary>The hand fades out and in instead of moving over more than <see cref="FadeDistance"/>.</summary>
    public bool UseFade = true;
    public float FadeTime = 0.3f, FadeDistance = 20;

    /// <summary>The place where the hand rests, in shares of the screen.</summary>
    public Vector2 initial_pos = new(0.5f, -0.05f);

    // These settings have no effect. They exist because scenes may contain them.
    public float attraction_max = 0.5f, attraction = 10;
    public bool UseStateMachineEvent;
    public string StateMachineEventSetDrawable = "SetDrawable";
    public string StateMachineEventIterationStart = "IterationStart", StateMachineEventIterationEnd = "IterationEnd";

    private Renderer? hand;

    /// <summary>The pointer that the hand has taken from the child.</summary>
    private MouseEmulator? taken;

    /// <summary>While this is true, the child's painting hides the hand, or makes a hidden hand wait longer.</summary>
    private bool reactsToPainting;
    private int showings;
    private float lastShown;

    /// <summary>True between two showings, even if <see cref="DontHide"/> keeps the hand visible.</summary>
    public bool hand_is_hidden { get; private set; }

    /// <summary>The parents can switch hints off. A hand that paints by itself is no hint.</summary>
    private bool IsAllowed => DriveMouse || Hints.AreAllowed;

    private int Reaction => (int)MathF.Round(ReactToUser);
    private bool ReactsBeforeShowing => Reaction > 0;
    private bool ReactsOnlyAfterShowing => Reaction == 0;

    /// <summary>
    /// A hand that paints by itself and never hides does not return to its place of rest. Its next showing begins where it has stopped.
    /// </summary>
    private bool StaysNearLastPath => DriveMouse && DontHide;

    public void Stop()
    {
        ClearDrawables();
        HideHand(force: false);
        hasPreviousWaypoint = false;
        hasNextWaypoint = false;
    }

    /// <summary>Finds the hand. The first call also hides the hand and begins the initial wait.</summary>
    public void InitHandRenderer()
    {
        bool known = hand;
        hand = GetComponentInChildren<Renderer>();
        if (OnTopOfEverything) hand?.Material?.Queue = ContourDrawable.RenderQueue_Painter + 1;
        isFading = false;
        if (known) return;
        HideHand(force: true);
        wait_period = wait_initial;
        if (HideZone) MakeZoneTransparent();
    }

    public void HideHand(bool force)
    {
        if (force || !DontHide) hand?.Enabled = false;
        hand_is_hidden = true;
    }

    public void ShowHand(bool force)
    {
        if (force || !AlwaysHide) hand?.Enabled = true;
        hand_is_hidden = false;
    }

    /// <summary>Begins a showing: the hand becomes visible and walks the paths of the picture from the first one on.</summary>
    public void Restart()
    {
        if (ReactsOnlyAfterShowing) reactsToPainting = true;
        Array.Clear(usedPaths);
        pathsBegun = 0;
        showings++;

        var isFirstShowing = showings == 1;
        if (isFirstShowing || !StaysNearLastPath) Transform.Position = AbsInitialPos;
        NextPathOrDrawable(wrap: true);
        // The scene may have exchanged the hand since the last showing.
        InitHandRenderer();
        ShowHand(force: false);
        SetAlpha(1);
        latestPause = Pause.None;
        hasPreviousWaypoint = false;
        hasNextWaypoint = true;

        // CountCandidateDrawables counts the current picture and those after it.
        var isLastPicture = CountCandidateDrawables() <= 1;
        // After the last picture the hand waits as usual. After any other picture the next one follows at once.
        wait_period = isLastPicture ? wait_usual : 0;
    }

    /// <summary>Sends the event with the object of the picture that was current last.</summary>
    public void Broadcast(string evt_name)
    {
        if (lastDrawable && Messenger.eventTable.ContainsKey(EventPrefix + evt_name))
            Messenger.Broadcast(EventPrefix + evt_name, lastDrawable.SceneObject);
    }

    protected override void OnStart() => InitHandRenderer();

    protected override void OnDisable() => GivePointerBack();

    protected override void OnUpdate()
    {
        if (!DriveMouse) GivePointerBack();
        UpdateDrawables();
        var mouse = MouseEmulator.Instance;
        if (!IsValidDrawable(drawable, temporarily: false))
        {
            // The child can paint a picture that the hand leaves out, or has left unfinished. The button is released a frame earlier, so
            // that no line leads from the hand to the child's finger.
            if (DriveMouse && mouse is { UserInput: false, Button0: true }) mouse.ButtonOff(0);
            else GivePointerBack();
            Stop();
            return;
        }
        // Despite its name, TimeSinceMousePress is the moment of the last press. −1 stands for no press.
        if (ForceAppear) drawable.TimeSinceMousePress = -1;
        if (DriveMouse && mouse is { UserInput: true })
        {
            mouse.UserInput = false;
            taken = mouse;
        }
        var lastPress = reactsToPainting && !DriveMouse ? drawable.TimeSinceMousePress : -1;
        if (!UpdateShowing(lastPress))
        {
            // The hand waits between two showings. A picture becomes complete only a while after the last press. If the hand kept the
            // button pressed, the painted pictures would never become complete.
            if (DriveMouse) mouse?.ButtonOff(0);
            return;
        }

        // A hand that paints by itself presses the button only in frames in which it passes a waypoint. On a path with close waypoints,
        // these are nearly all frames. While the hand pauses or fades to another path, it does not paint.
        var passedWaypoint = Time.Seconds >= pausedUntil && Move();
        if (DriveMouse) mouse?.SetButton(0, passedWaypoint);
        // The emulated pointer follows the hand, except while the child paints.
        var childPaints = !DriveMouse && InputMT.GetMouseButton(0);
        if (!childPaints) mouse?.SetPos(Transform.Position);
    }

    private void GivePointerBack()
    {
        if (!taken) return;
        taken.ButtonOff(0);
        taken.UserInput = true;
        taken = null;
    }

    /// <summary>
    /// Begins or ends a showing when it is time to, and returns whether the hand is being shown. The moment of the last press is −1 when
    /// the child's painting does not count.
    /// </summary>
    private bool UpdateShowing(float lastPress)
    {
        var isFirstPicture = picturesBegun <= 1;
        // From the second picture on, the hints end as soon as the child paints, for old scenes.
        if (!isFirstPicture && lastPress > 0)
        {
            Stop();
            return false;
        }
        // When the child has painted, the hand stays away for the usual time, even if it would otherwise come back at once.
        if (lastPress > 0) wait_period = wait_usual;
        if (hand_is_hidden)
        {
            var isDue = ForceAppear || Time.Seconds > Math.Max(lastShown, lastPress) + wait_period;
            if (!isDue || !IsAllowed) return false;
            Restart();
            Broadcast("IterationStart");
            return true;
        }
        lastShown = Time.Seconds;

        var hasPaintedLately = lastPress > 0 && Time.Seconds <= lastPress + wait_period;
        if (!hasPaintedLately && !ForceDisappear && IsAllowed) return true;
        HideHand(force: false);
        Broadcast("IterationEnd");
        return false;
    }

    /// <summary>
    /// Makes the colours of the zone transparent. Only _ColorR stays, because the finished picture is filled with this colour.
    /// </summary>
    private static void MakeZoneTransparent()
    {
        if (ContourAnalyzisSettings.Instance is not { DrawingZoneMaterial: { } zone } settings) return;
        var clear = RuntimeAssets.MarkGC(ObjectUtils.CopyMaterial(zone))!;
        foreach (var color in (string[])["_ColorG", "_ColorB", "_ColorA"]) clear.SetColor(color, clear.GetColor(color).WithAlpha(0));
        settings.DrawingZoneMaterial = clear;
    }

    private void SetAlpha(float alpha)
    {
        if (hand?.Material is { } material) material.Color = material.Color.WithAlpha(alpha);
    }
}
