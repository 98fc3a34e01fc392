using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores a scale factor. It falls evenly from its maximum at 0 inches to its minimum at 12.9 inches.</summary>
public sealed class XJ_ScaleByScreenSize : InstantAction
{
    private const float LargestDiagonal = 12.9f;

    public Var<float> minScaleFactor = 1f, maxScaleFactor = 1f, SaveScaleFactor = new();
    public Var<bool> DebugLog = false;

    protected override void Work()
    {
        var diagonal = SysUtilsProxy.screenSize;
        var share = Mathf.Clamp01(diagonal / LargestDiagonal);

        // Lerp could miss the minimum by a rounding error, so the largest screens get the minimum itself.
        var factor = share < 1 ? Mathf.Lerp(maxScaleFactor.Value, minScaleFactor.Value, share) : minScaleFactor.Value;
        SaveScaleFactor.Value = factor;
        if (DebugLog.Value) EngineConsole.Log($"CURRENT SCREENSIZE: {diagonal} Screen t: {share} ScaleFactor: {factor}");
    }
}

/// <summary>Stores the screen's diagonal in inches.</summary>
public sealed class QY_GetInch : VariableRepeatAction
{
    public Var<float> store = new();

    protected override void Work() => store.Value = SysUtilsProxy.screenSize;
}

/// <summary>Zooms a camera out a little on screens of more than seven inches. In spite of its name, the action stores no size.</summary>
public sealed class QV_GetCamWeightHeight : InstantAction
{
    private const float LargeFrom = 7, ExtraSize = 80;

    public Var<SceneObject?> cam = new();

    protected override void Work()
    {
        if (SysUtilsProxy.screenSize > LargeFrom) cam.Value?.GetComponent<Camera>()?.Size += ExtraSize;
    }
}

/// <summary>Sets the screen's orientation, or forbids or allows the screen to turn. On a desktop these settings are only stored.</summary>
public sealed class WJ_SetScreenOrientation : InstantAction
{
    public Orientation orientation;

    /// <summary>When true, the screen may no longer turn, and the other settings have no effect.</summary>
    public bool fixOrientation;
    public bool autorotateToLandscape, autorotateToPortrait;

    protected override void Work()
    {
        var allowed = ScreenTurns.None;
        if (autorotateToLandscape) allowed |= ScreenTurns.Landscape;
        if (autorotateToPortrait) allowed |= ScreenTurns.Portrait;
        if (fixOrientation) Screen.Turns = ScreenTurns.None;
        else if (allowed == ScreenTurns.None) Screen.Orientation = orientation;
        // The action only adds directions. Other directions that were allowed before stay allowed.
        else Screen.Turns |= allowed;
    }
}
