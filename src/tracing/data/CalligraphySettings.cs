using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>How tracing behaves. Lengths are in the letter's units.</summary>
public sealed class CalligraphySettings
{
    /// <summary>Lifting the finger leaves the stroke to be continued; otherwise it is wiped.</summary>
    public bool enablePause = true;

    /// <summary>A paused stroke shrinks back to the last stop point.</summary>
    public bool enableErasing = true;

    public bool enableBlink = true;
    public bool enablePen = true;

    /// <summary>The guide of the active stroke lies over the finished strokes.</summary>
    public bool enableChangeDrawingBackgroundPosition;

    /// <summary>The full width of the band that the finger must stay in.</summary>
    public float drawingZoneWidth = 250;

    /// <summary>The full width of the band outside which the warning grows.</summary>
    public float drawingCloseToFailZone = 200;

    /// <summary>How far the finger may go back along the stroke.</summary>
    public float drawingBackDistance = 200;

    public float minDistanceBetweenPoints = 25;

    /// <summary>The width of the ribbon, or the scale of the copies.</summary>
    public float meshWidth = 150;

    public SceneObject? spawnObject;
    public float drawedToPerfectTime = 0.5f;
    public float helpHandSpeed = 500;
    public float helpHandDelay = 5;
    public float helpHandDelayToFirstShow = 5;
    public bool hideHelpHandWhenDrawing = true;
}

public sealed class ScriptableCalligraphySettings : DataAsset
{
    public CalligraphySettings calligraphySettings = new();
}
