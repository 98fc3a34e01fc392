using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>The hand that shows where to paint: after a wait it walks the paths of each picture that is being painted.</summary>
public sealed partial class DrawableHintAnimator : SceneSingleton<DrawableHintAnimator>
{
    private const string EventPrefix = "DrawableHintAnimator_";

    public float painting_pause = 0.25f, wait_initial = 5, wait_usual = 10, wait_period;
    public bool wait_intial_only_once = true;

    /// <summary>The speed in shorter sides of the screen a second.</summary>
    public float speed = 0.5f;

    /// <summary>The hand paints by itself, and the child cannot.</summary>
    public bool DriveMouse;
    public bool DontHide, AlwaysHide, HideZone, ForceAppear, ForceDisappear, OnTopOfEverything = true;

    /// <summary>Tells whether the child's painting hides the hand: 1 always, 0 from the first showing on, −1 never.</summary>
    public float ReactToUser = 1;

    /// <summary>The hand fades out and in instead of moving over more than <see cref="FadeDistance"/>.</summary>
    public bool UseFade = true;
    public float FadeTime = 0.3f, FadeDistance = 20;

    /// <summary>The place where it rests, in shares of the screen.</summary>
    public Vector2 initial_pos = new(0.5f, -0.05f);

    // Scenes may carry these; they have no effect.
    public float attraction_max = 0.5f, attraction = 10;
    public bool UseStateMachineEvent;
    public string StateMachineEventSetDrawable = "SetDrawable";
    public string StateMachineEventIterationStart = "IterationStart", StateMachineEventIterationEnd = "IterationEnd";

    private Renderer? hand;
    private bool reactsNow = true;
    private int showings;
    private float lastShown;

    public bool hand_is_hidden { get; private set; }

    private int Reaction => (int)MathF.Round(ReactToUser);

    public void Stop()
    {
        ClearDrawables();
        HideHand(force: false);
        hasPreviousWaypoint = false;
        hasNextWaypoint = false;
    }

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

    /// <summary>Begins a showing.</summary>
    public void Restart()
    {
        if (pathsBegun >= 1 && Reaction == 0) reactsNow = true;
        Array.Clear(usedPaths);
        pathsBegun = 0;
        showings++;
        if (showings == 1 || !DriveMouse || !DontHide) Transform.Position = AbsInitialPos;
        NextPathOrDrawable(wrap: true);
        InitHandRenderer();
        ShowHand(force: false);
        SetAlpha(1);
        pause = Pause.None;
        hasPreviousWaypoint = false;
        hasNextWaypoint = true;

        // The next picture follows at once; after the last the hand rests.
        wait_period = CountCandidateDrawables() < 2 ? wait_usual : 0;
    }

    /// <summary>The event goes over the bus, with the object of the current picture, or of the one just left.</summary>
    public void Broadcast(string evt_name)
    {
        if (lastDrawable && Messenger.eventTable.ContainsKey(EventPrefix + evt_name))
            Messenger.Broadcast(EventPrefix + evt_name, lastDrawable.SceneObject);
    }

    protected override void OnStart() => InitHandRenderer();

    protected override void OnUpdate()
    {
        UpdateDrawables();
        var mouse = MouseEmulator.Instance;
        if (!IsValidDrawable(drawable, temporarily: false))
        {
            if (DriveMouse && !drawable) mouse?.ButtonOff(0);
            Stop();
            return;
        }
        if (ForceAppear) drawable.TimeSinceMousePress = -1;
        if (DriveMouse) mouse?.UserInput = false;
        // Despite its name, this is the moment of the child's last press.
        var press = reactsNow && !DriveMouse ? drawable.TimeSinceMousePress : -1;
        if (!IsDue(press))
        {
            // A picture is complete only after a pause, and a hand that waits with the button down makes none.
            if (DriveMouse) mouse?.ButtonOff(0);
            return;
        }

        // The mouse that the hand drives is pressed just in the frames that pass a waypoint.
        var passedWaypoint = Time.Seconds >= pausedUntil && Move();
        if (DriveMouse) mouse?.SetButton(0, passedWaypoint);
        var childPresses = InputMT.GetMouseButton(0) || InputMT.GetMouseButton(1);
        if (DriveMouse || !childPresses) mouse?.SetPos(Transform.Position);
    }

    /// <summary>
    /// Begins or ends a showing, and tells whether one runs. The moment of the child's last press is −1 when it does not count.
    /// </summary>
    private bool IsDue(float press)
    {
        // From the second picture on, a child who has painted needs no more hints.
        if (press > 0 && timesMadeCurrent >= 2)
        {
            Stop();
            return false;
        }
        if (press > 0) wait_period = wait_usual;
        if (hand_is_hidden)
        {
            if (!ForceAppear && Time.Seconds <= Math.Max(lastShown, press) + wait_period) return false;
            Restart();
            Broadcast("IterationStart");
            return true;
        }
        lastShown = Time.Seconds;

        var hasWaited = press <= 0 || Time.Seconds > press + wait_period;
        if (hasWaited && !ForceDisappear) return true;
        HideHand(force: false);
        Broadcast("IterationEnd");
        return false;
    }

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
