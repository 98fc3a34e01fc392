using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>From time to time, a hand moves along the rest of the stroke to show the way.</summary>
public sealed class HandHelper : Script
{
    /// <summary>The z of the hand, in the world and within the letter. Of these two places, the nearer one is taken.</summary>
    private const float Depth = -10;

    /// <summary>A child who only watches hears the task again with every third hand.</summary>
    private const int HandsPerSpokenTask = 3;

    /// <summary>
    /// A called hand comes when no finger has touched the screen for so many seconds. If the hand came at once, it would flicker between
    /// the taps of a child who drums on the letter.
    /// </summary>
    private const float Calm = 0.15f;

    private readonly FingerWatch fingers = new();
    private RenderedBackgroundSettings settings = null!;
    private DrawingCurve drawingCurve = null!;
    private SceneObject? hand;
    private float curveLength, handProgress, waitsSince, touchedAt, handSpeed, handDelay, handDelayToFirstShow;
    private bool isHandShowed, isCalled, hideHelpHandWhenDrawing;
    private int handsWatched;

    static HandHelper() => Statics.OnReset(() => SetActions(appear: null, disappear: null, actionTime: 0));

    public static Action<SceneObject>? HandAppear { get; set; }
    public static Action<SceneObject>? HandDisappear { get; set; }

    /// <summary>The hand waits this many seconds after HandAppear, and again after HandDisappear.</summary>
    public static float ActionTime { get; set; }

    public InputManager InputManager => InputManager.Instance;

    public static void SetActions(Action<SceneObject>? appear, Action<SceneObject>? disappear, float actionTime)
    {
        HandAppear = appear;
        HandDisappear = disappear;
        ActionTime = actionTime;
    }

    public static void AddHandHelper(SceneObject container, RenderedBackgroundSettings settings, DrawingCurve drawingCurve, float speed,
        float delay, float firstDelay, bool hideWhenDrawing)
    {
        var helper = container.AddComponent<HandHelper>();
        helper.settings = settings;
        helper.drawingCurve = drawingCurve;
        helper.curveLength = drawingCurve.Curve.length;
        helper.handSpeed = speed;
        helper.handDelay = delay;
        helper.handDelayToFirstShow = firstDelay;
        helper.hideHelpHandWhenDrawing = hideWhenDrawing;
    }

    /// <summary>Makes the next hand come soon after the last finger has left the screen.</summary>
    public void Call() => isCalled = true;

    protected override void OnWake() => waitsSince = Time.Seconds;

    // A copy of a traced letter has the picture, but no stroke to follow.
    protected override void OnStart() => Enabled = drawingCurve != null && Hints.AreAllowed;

    protected override void OnDisable() => CleanHand();

    protected override void OnUpdate()
    {
        fingers.Watch();
        // Other fingers may rest on the screen, but the one that draws counts even while it hesitates.
        var isTouched = fingers.IsBusy || drawingCurve.IsHeld;
        if (isTouched)
        {
            handsWatched = 0;
            touchedAt = Time.Seconds;
        }
        var delay = isHandShowed ? handDelay : handDelayToFirstShow;
        var hasWaited = Time.Seconds - waitsSince > delay;
        var answersCall = isCalled && Time.Seconds - touchedAt > Calm;
        var mustLeave = hideHelpHandWhenDrawing && isTouched;
        if ((hasWaited || answersCall) && !hand && !drawingCurve.DrawingEnded)
        {
            CreateHand();
            isHandShowed = true;
            waitsSince = Time.Seconds;

            // A hand that leaves at once has not answered the call.
            if (!mustLeave) isCalled = false;
        }
        if (mustLeave) CleanHand();
    }

    private void CreateHand()
    {
        handsWatched++;
        if (handsWatched % HandsPerSpokenTask == 0) Wish.Repeat();
        handProgress = drawingCurve.Grip.length / curveLength;
        if (!settings.handGO) return;
        // A letter that lies in front of other things must not cover its hand.
        var inFrontOfLetter = Transform.TransformPoint(new(0, 0, Depth)).z;
        var place = WorldPoint() with { z = MathF.Min(Depth, inFrontOfLetter) };
        hand = Clone(settings.handGO, place, Quaternion.Identity);
        hand.Transform.SetParent(Transform);
        StartRoutine(Run(hand));
    }

    private IEnumerator Run(SceneObject shown)
    {
        if (HandAppear != null)
        {
            HandAppear(shown);
            yield return Wait.Seconds(ActionTime);
        }
        ShownMove.Begin(shown);
        while (handProgress < 1 && !drawingCurve.DrawingEnded)
        {
            MoveToPoint(shown, Time.Delta * handSpeed);
            ShownMove.GoOn(shown);
            yield return null;
        }
        if (HandDisappear != null && !drawingCurve.DrawingEnded)
        {
            HandDisappear(shown);
            yield return Wait.Seconds(ActionTime);
        }
        ShownMove.End();
        CleanHand();
    }

    private void MoveToPoint(SceneObject shown, float distance)
    {
        handProgress += distance / curveLength;
        shown.Transform.Position = WorldPoint() with { z = shown.Transform.Position.z };
    }

    private Vector3 WorldPoint()
    {
        var curve = drawingCurve.Curve;
        var point = handProgress < 1
            ? BezierMath.PointAtLength(curve, drawingCurve.LengthProgress, handProgress * curveLength)
            : curve.endPoint;
        return Transform.TransformPoint(point);
    }

    private void CleanHand()
    {
        Destroy(hand);
        StopAllRoutines();
    }
}
