using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

public sealed partial class DrawingCurve
{
    // Changes of volume in a second.
    private const float DrawingSwell = 4, DrawingFade = 1, ErasingChange = 3;

    /// <summary>The id of the finger that is tracing this stroke.</summary>
    [NotCopied] public int? HeldBy { get; private set; }
    public bool IsHeld => HeldBy != null;

    /// <summary>The point where the next finger has to land, and the length of the stroke up to this point.</summary>
    public (Vector2 point, float length) Grip => HasLength ? (drawer.LastPoint, drawer.PositionLength) : (Curve.startPoint, 0);

    /// <summary>
    /// Letters that stand side by side share the sounds. Only the letter on which a finger has landed or moved last changes them.
    /// </summary>
    private bool HasSounds => BaseAudio.LastTouched == drawingCharacterBehaviour;

    /// <summary>Whether more than a single point is drawn.</summary>
    private bool HasLength => drawer.Count > 1;

    protected override void OnUpdate()
    {
        if (stop) return;
        // The sound of drawing fades all the time. A moving finger adds more volume than the fade takes away.
        if (HasSounds) drawingAudio.SubstractVolume(DrawingFade * Time.Delta);
        if (HeldBy is { } id) CheckTouch(id);
        // The finger may just have finished the stroke.
        if (stop) return;
        // One finger may land in the frame in which the other lifts.
        var isErasing = !IsHeld && !CheckStartTouches() && Pause();
        var change = isErasing ? ErasingChange : -ErasingChange;
        if (HasSounds) erasingAudio.AddVolume(change * Time.Delta);
    }

    /// <summary>The first finger that lands at the start, or at the end of what is drawn, takes the stroke.</summary>
    private bool CheckStartTouches()
    {
        foreach (var touch in InputManager.Instance.Touches)
        {
            if (touch.TouchState != InputManager.TouchState.Start) continue;
            var taken = HasLength ? CheckForUnPause(touch) : CheckForStart(touch);
            if (!taken) continue;
            BaseAudio.LastTouched = drawingCharacterBehaviour;
            return true;
        }
        return false;
    }

    private bool CheckForStart(InputManager.Touch touch)
    {
        var point = LocalPoint(touch);
        var ahead = BezierMath.GetSecondStartCurvePoint(Curve, DrawingZoneHalfWidth / 2);

        // A finger that is near the start but far from the point ahead would leave the zone as soon as it moves.
        if (!IsNear(point, Curve.startPoint) || !IsNear(point, ahead)) return false;
        HeldBy = touch.TouchId;
        TouchStart(point);
        return true;
    }

    private bool CheckForUnPause(InputManager.Touch touch)
    {
        if (!IsNear(LocalPoint(touch), drawer.LastPoint)) return false;
        HeldBy = touch.TouchId;
        // The last finger may have gone back before it lifted. Measured from the furthest point that it had reached, the new finger would
        // be too far back at once, and nobody could finish the stroke.
        Progress = drawer.SpawnProgress[^1];
        TouchContinue(LocalPoint(touch));
        return true;
    }

    private void CheckTouch(int id)
    {
        var touch = InputManager.Instance.GetTouchById(id);
        // There is no touch if the finger was lifted while the letter was hidden.
        if (touch == null) EngineConsole.Error($"TouchFail id {id}");
        if (touch is null or { TouchState: InputManager.TouchState.End }) TouchEnd();
        else if (touch.TouchState == InputManager.TouchState.Continue) TouchContinue(LocalPoint(touch));
    }

    private void TouchStart(Vector2 point)
    {
        touchCounter.CountRange(point, first: true);
        Progress = touchCounter.PositionOnCurve;
        drawer.DrawStart(point);
        // A dot is finished by a mere tap.
        if (touchCounter.CheckCloseDrawing(Progress, point)) DrawingEnded = true;
        if (blinkBehaviour) blinkBehaviour.Material = DrawingMaterial;
    }

    private void TouchContinue(Vector2 point)
    {
        var good = touchCounter.CountIsSwipeGood(point, out var moved);
        // Two children may trace two letters at once. The sounds must fade when the last finger that moved comes to rest.
        if (moved) BaseAudio.LastTouched = drawingCharacterBehaviour;
        if (good) Progress = MathF.Max(Progress, touchCounter.PositionOnCurve);
        var turnedBack = good && touchCounter.DrawingBack(Progress, calligraphySettings.drawingBackDistance);
        // Every movement is heard, also one that leaves the stroke. Only a turn back is silent.
        if (moved && !turnedBack) drawingAudio.AddVolume(DrawingSwell * Time.Delta);
        if (good && !turnedBack) Draw(point);
        else TouchEnd();
    }

    private void Draw(Vector2 point)
    {
        // The pen lies just in front of the drawing.
        drawingPen?.MovePen(point, drawer.DrawedSceneObject!.Transform.LocalPosition.z - 1);
        drawer.TryDraw(point, touchCounter.PositionOnCurve);
        var warning = touchCounter.HowCloseToFail(calligraphySettings.drawingCloseToFailZone);
        if (blinkBehaviour) blinkBehaviour.BlinkMaxValue = warning;
        badAudio.SetVolume(warning);
        if (touchCounter.CheckCloseDrawing(Progress, point)) DrawingEnded = true;
    }

    private void TouchEnd()
    {
        drawingPen?.HidePen();
        HeldBy = null;
        if (blinkBehaviour) blinkBehaviour.BlinkMaxValue = 0;
        if (DrawingEnded) EndDrawing();
        else badAudio.Mute(this);
    }

    /// <summary>Handles a frame without a finger. The result tells whether a part of the drawing was erased.</summary>
    private bool Pause()
    {
        if (!calligraphySettings.enablePause)
        {
            drawer.Clean();
            Progress = 0;
            return false;
        }
        var erased = false;
        if (calligraphySettings.enableErasing)
        {
            erased = Erase();
            Progress = drawer.MaxProgress;
        }
        // Wherever the last finger was, the next one continues from the last drawn point.
        if (drawer.Count > 0) touchCounter.SetProgress(drawer.PositionLength, drawer.LastPoint);
        return erased;
    }

    private bool Erase()
    {
        if (!HasLength) return false;
        var before = drawer.LastPoint;
        drawer.Erase(DrawingConstants.EraseSpeed * Time.Delta);
        // When nothing is left to erase, the result is false, so that the sound of erasing fades.
        return HasLength && drawer.LastPoint != before;
    }

    private bool IsNear(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < DrawingZoneHalfWidth;

    private Vector2 LocalPoint(InputManager.Touch touch) => Transform.InverseTransformPoint(touch.TouchPosition);
}
