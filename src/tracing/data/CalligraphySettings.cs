using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>How tracing behaves. Lengths are in the letter's units.</summary>
public sealed class CalligraphySettings
{
    /// <summary>When set, a stroke can be continued after the finger was lifted. Otherwise the drawn part disappears.</summary>
    public bool enablePause = true;

    /// <summary>When set, the drawn part shrinks back to the last stop point while no finger traces the stroke.</summary>
    public bool enableErasing = true;

    public bool enableBlink = true;
    public bool enablePen = true;

    /// <summary>When set, the guide of the active stroke lies in front of the finished strokes.</summary>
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
