using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>How tracing behaves. Lengths are in the letter's units.</summary>
public sealed class CalligraphySettings
{
    /// <summary>When set, a stroke can be continued after the finger was lifted. Otherwise the drawn part disappears at once.</summary>
    public bool enablePause = true;

    /// <summary>When set, the drawn part shrinks back to the last stop point while it waits to be continued.</summary>
    public bool enableErasing = true;

    /// <summary>When set, the drawn stroke pulses towards white while the finger strays.</summary>
    public bool enableBlink = true;

    /// <summary>When set, a pen follows the finger.</summary>
    public bool enablePen = true;

    /// <summary>When set, the guide of the active stroke lies in front of the finished strokes.</summary>
    public bool enableChangeDrawingBackgroundPosition;

    /// <summary>The full width of the drawing zone, the band that the finger must not leave.</summary>
    public float drawingZoneWidth = 250;

    /// <summary>
    /// The full width of a narrower band inside the drawing zone. Between this band and the edge of the zone, the finger strays, and the
    /// stroke blinks.
    /// </summary>
    public float drawingCloseToFailZone = 200;

    /// <summary>How far the finger may go back along the stroke.</summary>
    public float drawingBackDistance = 200;

    /// <summary>The drawing gets a new point only when the finger is further than this from the last point.</summary>
    public float minDistanceBetweenPoints = 25;

    /// <summary>Some drawing methods do not draw a ribbon, but place copies of this object along the stroke.</summary>
    public SceneObject? spawnObject;

    /// <summary>The width of the ribbon, or the scale of the copies of <see cref="spawnObject"/>.</summary>
    public float meshWidth = 150;

    /// <summary>The seconds in which a finished drawing moves onto the ideal stroke.</summary>
    public float drawedToPerfectTime = 0.5f;
    public float helpHandSpeed = 500;

    /// <summary>The seconds from one hint of the hand to the next.</summary>
    public float helpHandDelay = 5;
    public float helpHandDelayToFirstShow = 5;
    public bool hideHelpHandWhenDrawing = true;
}

public sealed class ScriptableCalligraphySettings : DataAsset
{
    public CalligraphySettings calligraphySettings = new();
}
