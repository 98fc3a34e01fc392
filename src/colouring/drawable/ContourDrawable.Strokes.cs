using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>One stamp. The position is in the drawable's units, so that a canvas of another resolution can repeat the stamp.</summary>
public sealed class PainterDrawEventArgs : EventArgs
{
    public float x, y;
    public int brushId;
    public Color32 brushColor;
}

// This part turns the pointer's movement into stamps on the canvas.
public sealed partial class ContourDrawable
{
    private readonly StampSpacing spacing = new();
    private TrajectorySmoother? smoother;
    private Action<Vector2i, bool>? paintPoint;
    private float intervalScale = 1;

    /// <summary>The length that was painted since the latest <see cref="PaintNow"/> began. The sound of painting depends on it.</summary>
    private float newLength;

    /// <summary>
    /// True if the present press began on the interface. Such a press paints nothing, even if it began before the picture was opened or
    /// shown.
    /// </summary>
    private bool startedOnWidget;

    public static event EventHandler<PainterDrawEventArgs>? OnPainterDraw, OnPainterErase;
    public static event Action? OnPencilDrew;

    /// <summary>True gives the brush a size in screen pixels. False makes the size a multiple of the picture's average radius.</summary>
    [NotCopied] public bool IgnoreContourRadius { get; set; }

    /// <summary>Despite its name this is no duration, but the moment of the latest frame with a press.</summary>
    [NotCopied] public float TimeSinceMousePress { get; set; }

    private CanvasBrushPreset Preset => Settings.ActiveBrushPreset(painter!.EraserMode);
    private CanvasBrushPreset.DrawableBrushCollection Brushes => Preset.GetBrushCollection(this);

    public static bool IsPointerOverUIObject() => EventSystem.Exists && EventSystem.IsPointerOver((Vector2)InputMT.mousePosition);

    /// <summary>The mode is 1 for the first mouse button, −1 for the second button, and 0 for both buttons or none.</summary>
    public static int PaintModeOf(MouseEmulator mouse)
    {
        // The right button of the player's mouse also counts as the left one, and would look like both.
        if (mouse.UserInput && Input.IsOnlyRightHeld) return -1;
        return (mouse.GetButton(0) ? 1 : 0) - (mouse.GetButton(1) ? 1 : 0);
    }

    /// <summary>The mode is that of <see cref="PaintModeOf"/>, or 0 when the pointer does not meet the canvas.</summary>
    public void CalculateMouse(out Vector3 position, out int mode)
    {
        position = default;
        mode = 0;
        if (MouseEmulator.Instance is not { } mouse) return;
        var from = mouse.GetPos();
        var canvas = canvas_coodrsys!.Transform;
        var normal = canvas.Forward;

        // The pointer points along the z axis, and meets the canvas at this distance.
        var distance = Vector3.Dot(canvas.Position - from, normal) / normal.z;

        // Scripts and the hint hand put the pointer on the picture, which may lie slightly behind its canvas. So a small negative distance
        // is valid.
        if (!float.IsFinite(distance) || distance < -0.1f) return;
        position = (Vector2)canvas.InverseTransformPoint(from + new Vector3(0, 0, distance));
        mode = PaintModeOf(mouse);
    }

    public void PaintNow()
    {
        CalculateMouse(out var position, out var mode);
        if (mode != 0)
        {
            Finger.KeepWhileMoving();
            TimeSinceMousePress = Time.Seconds;
        }
        if (!deriv_info.ReproductionMode)
        {
            if (InputMT.GetMouseButtonDown(0)) startedOnWidget = IsPointerOverUIObject();
            // The child may press a button of the interface while a script moves the pointer. The script must go on painting then.
            var childPaints = MouseEmulator.Instance is { UserInput: true };
            if (startedOnWidget && childPaints) mode = 0;
        }
        // Usually the second mouse button erases. With MarkerIsEraser, the second button paints, and the first one erases.
        var isSecondButton = mode < 0;
        painter!.EraserMode = Settings.MarkerIsEraser ? !isSecondButton : isSecondButton;
        painter.PaintMode = Settings.PaintMode;
        UpdateBrush();
        newLength = 0;
        var hasFadedIn = FadeAlpha == 1;
        if (mode == 0)
        {
            EndStroke();
            // While the child does not paint, another thread measures how much is painted.
            StartProcessingThread();
        }
        else if (hasFadedIn) PaintTo(position);
        UpdatePaintSound();
    }

    public void UpdateBrush()
    {
        var s = Settings;
        var radius = painter!.EraserMode ? s.EraserScale : s.MarkerScale;
        if (!IgnoreContourRadius && HasTemplate && deriv_info.Metadata is { } shape)
            radius *= shape.AverageRadius * PaintingPixmap.size.min;
        else radius /= ScreenPixelsPerPixel;
        var color = painter.EraserMode ? (Color32)Color.White : s.MarkerColor;
        intervalScale = 1;
        if (Array.Exists(Input.Touches, touch => touch.Kind == TouchKind.Pen))
        {
            float pressure = InputMT.touchPressure, upright = InputMT.touchAltitude / (MathF.PI / 2);
            var width = s.PenPressureRadius.Evaluate(pressure) * s.PenAngleRadius.Evaluate(upright);
            // Some pens report no pressure when they touch down. But a brush of size 0 is as large as its picture.
            radius *= Math.Max(width, 0.001f);
            var opacity = s.PenPressureOpacity.Evaluate(pressure) * s.PenAngleOpacity.Evaluate(upright);
            // Without the small addition, a rounding error would make a pen at full pressure a little transparent.
            color.a = (byte)Math.Clamp(opacity * color.a + 0.001f, 0, 255);
            // The two curves tell how many times closer together the stamps lie. The stamps never lie further apart than usual.
            var density = s.PenPressureInterval.Evaluate(pressure) * s.PenAngleInterval.Evaluate(upright);
            intervalScale = 1 / Math.Max(1, density);
        }
        Brushes.Update(2 * radius * Preset.scale, color);
    }

    /// <summary>Adds a point to a stroke. Call this between the painter's Begin and End.</summary>
    public void Paint(Vector2i p, bool first_point)
    {
        var preset = Preset;
        var canvas = painter!;
        var brushes = preset.GetBrushCollection(this);
        // Between two stamps, there is no brush, and the canvas paints nothing.
        var brush = spacing.BrushAt(p, first_point, preset, brushes, intervalScale);
        canvas.Brush = brush;

        // Paint that the mask hides makes no sound.
        var onMask = p - CanvasOffset;
        var isHidden = BakedMaskPixmap?.Get(onMask.x, onMask.y, default).g == 0;
        if (!isHidden) newLength += spacing.Step;
        canvas.Paint(p.x, p.y);
        var listeners = canvas.EraserMode ? OnPainterErase : OnPainterDraw;
        if (brush == null || listeners == null) return;
        var at = (Vector2)p * canvas_coodrsys!.Transform.LocalScale.x;
        listeners(this,
            new() { x = at.x, y = at.y, brushId = brushes.current_id, brushColor = canvas.EraserMode ? default : brush.BrushColor });
    }

    public void UpdatePaintSound() => Preset.UpdateSound(painter!.EraserMode, newLength);

    /// <summary>
    /// Repeats a stamp that <see cref="OnPainterDraw"/> has reported. From then on, the child's marker paints in the stamp's colour.
    /// </summary>
    public void MyDraw(float x, float y, Color32 color, int brushId)
    {
        Settings.MarkerColor = color;
        Settings.MarkerIsEraser = false;
        Replay(new(x, y), brushId, erase: false);
    }

    /// <summary>Repeats a stamp that <see cref="OnPainterErase"/> has reported. From then on, the child's marker erases.</summary>
    public void MyDrawEraser(float x, float y, int brushId)
    {
        Settings.MarkerIsEraser = true;
        Replay(new(x, y), brushId, erase: true);
    }

    /// <summary>Despite its name this saves nothing. It measures again how much is painted.</summary>
    public void MySave() => MeasureAgain();

    /// <summary>Paints the whole picture at once.</summary>
    public void AutoWin()
    {
        if (!HasTemplate || deriv_info.Metadata is not { RefMap: { } map, Points: { } points }) return;
        var cell = ((Vector2)PaintingPixmap.size).Div(map.size);
        painter!.EraserMode = false;
        painter.Begin();
        for (var i = 0; i < points.Count; i++)
        {
            // A listener may change the marker's colour, so the event comes before the stamp.
            OnPencilDrew?.Invoke();
            UpdateBrush();
            Paint((Vector2)CanvasOffset + new Vector2(cell.x * points[i].x, cell.y * points[i].y), first_point: i == 0);
        }
        EndCycle();
        MeasureAgain();
    }

    private void ChooseMarkerColor()
    {
        if (HasTemplate && deriv_info.ReproductionMode) Settings.MarkerColor = deriv_info.MostCommonColor;
    }

    private void PaintTo(Vector3 position)
    {
        smoother ??= new(Settings.MarkerTau);
        paintPoint ??= Paint;
        painter!.Begin();
        if (Settings.MarkerKeepsUp && !deriv_info.ReproductionMode) smoother.ReachPoint(position, paintPoint);
        else smoother.NewPoint(position, paintPoint, deriv_info.ReproductionMode);
        var hasPainted = EndCycle();
        // In nonstop mode, new paint neither raises OnPencilDrew nor drops the measurement, for old scenes.
        if (!hasPainted || Settings.NonstopCompletenessCalculations) return;
        OnPencilDrew?.Invoke();
        DropMeasurement();
    }

    private void Replay(Vector2 at, int brushId, bool erase)
    {
        painter!.EraserMode = erase;
        painter.Begin();
        UpdateBrush();
        painter.Brush = Brushes.brushes.ElementAtOrDefault(brushId) ?? Brushes.current_brush;
        at /= canvas_coodrsys!.Transform.LocalScale.x;
        painter.Paint(at.x, at.y);
        EndCycle();
    }

    /// <summary>Shows the new paint. Returns false if there is none.</summary>
    private bool EndCycle()
    {
        if (painter!.End() == 0) return false;
        changedSincePass = true;
        // With SaveWhilePainting, new paint is saved a moment after the first change. Further changes must not put this off.
        keepAt = Math.Min(keepAt, Time.Unscaled + KeepEvery);
        return true;
    }

    /// <summary>
    /// In a window of another size, a finger that rests points at another place of the picture. No line must lead there.
    /// </summary>
    private void EndFingerStroke()
    {
        if (!ReproductionMode) EndStroke();
    }

    private void EndStroke()
    {
        if (smoother is not { previous_data: true }) return;
        smoother.previous_data = false;
        // ReleaseAndSave saves the pictures with a template.
        if (!HasTemplate) SaveUserPainting();
    }
}
