using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Chooses a camera's size and shift by the window's aspect, when the scene opens and again whenever the window changes.</summary>
public abstract class CameraFitter : Script
{
    private Camera? fitted;
    private float authoredSize;
    private Vector3 addedShift;

    /// <summary>Where the camera stood when the scene started.</summary>
    protected Vector3 AuthoredPosition { get; private set; }

    protected abstract Camera? FindCamera();

    /// <summary>When the result is null, the camera keeps its authored size and position.</summary>
    protected abstract (float size, Vector3 shift)? Choose(Camera camera);

    /// <summary>Other objects place themselves by the camera when they start, so the camera is fitted before any start.</summary>
    protected override void OnEnable()
    {
        if (fitted != null || FindCamera() is not { } camera) return;
        fitted = camera;
        authoredSize = camera.Size;
        AuthoredPosition = camera.Transform.Position;
        Fit();
        Screen.Resized += Fit;
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    private void Fit()
    {
        if (!fitted) return;
        fitted.Transform.Position -= addedShift;
        var chosen = Choose(fitted) ?? (authoredSize, Vector3.Zero);
        // A band that only shifts the camera leaves out the size.
        fitted.Size = chosen.size > 0 ? chosen.size : authoredSize;
        fitted.Transform.Position += chosen.shift;
        addedShift = chosen.shift;
    }
}

/// <summary>
/// Has the camera sizes that all games share: 768 for windows below 3:2, 683 from 3:2 and 681 from 16:9. Subclasses add wider windows.
/// </summary>
public abstract class BandedCameraFitter : CameraFitter
{
    /// <summary>
    /// Windows from 3:2 on add this shift to the camera's position. Narrower ones put the camera on the origin, for old scenes.
    /// </summary>
    public float CameraXShift, CameraYShift;

    /// <summary>True fits the camera on this object; false fits the scene's main camera.</summary>
    public bool CorrectThisCam = true;

    /// <summary>These objects are shown when the script starts.</summary>
    public SceneObject?[] SetActiveSceneObjects = [];

    protected Vector3 Shift => new(CameraXShift, CameraYShift);
    private Vector3 ShiftToOrigin => new(-AuthoredPosition.x, -AuthoredPosition.y);

    protected override Camera? FindCamera() => CorrectThisCam ? GetComponent<Camera>() : SceneCamera.GetMainCamera();

    /// <summary>The limits lie a little below the exact aspects, which are 1.78 for 16:9 and 1.5 for 3:2.</summary>
    protected override (float, Vector3)? Choose(Camera camera) => camera.Aspect switch
    {
        >= 1.7f => (681, Shift),
        >= 1.49f => (683, Shift),
        _ => (768, ShiftToOrigin),
    };

    protected override void OnStart()
    {
        foreach (var o in SetActiveSceneObjects)
            if (o) o.SetActive(true);
    }
}

/// <summary>
/// The fitter for new scenes. It has sizes for wide windows too, and bands in <see cref="OverrideData"/> replace its sizes.
/// </summary>
[AlsoNamed("FittedCamera")]
public sealed class JD3_CorrectCameraSizeAndPos : BandedCameraFitter
{
    public sealed class CameraData
    {
        /// <summary>The lowest aspect of the band.</summary>
        public float Aspect;
        public float OrtographicSize;

        /// <summary>
        /// Moves the camera along its own axes, while <c>CameraXShift</c> and <c>CameraYShift</c> follow the world's axes.
        /// </summary>
        public Vector2 Shift;
    }

    public CameraData[] OverrideData = [];

    protected override (float, Vector3)? Choose(Camera camera)
    {
        if (OverrideData.Where(b => camera.Aspect >= b.Aspect).MaxBy(b => b.Aspect) is { } band)
            return (band.OrtographicSize, camera.Transform.TransformDirection(band.Shift));
        return camera.Aspect switch
        {
            >= 2 => (590, Shift),
            >= 1.9f => (620, Shift),
            _ => base.Choose(camera),
        };
    }
}
