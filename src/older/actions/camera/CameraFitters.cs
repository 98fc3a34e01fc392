using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Fits the camera by the range with the highest <c>aspectMoreThan</c> that the window's aspect reaches.</summary>
public sealed class XQ_CorrectCamera : CameraFitter
{
    public sealed class CameraRange
    {
        public float aspectMoreThan, setCameraSize, shiftCameraY;
    }

    /// <summary>The fitted camera. This script writes the field, so a value from the scene has no effect.</summary>
    public Camera? main;

    /// <summary>The size for narrow windows is 786 on purpose, although it is 768 in <see cref="BandedCameraFitter"/>.</summary>
    public List<CameraRange> cameraRanges =
    [
        new() { aspectMoreThan = 1.7f, setCameraSize = 681, shiftCameraY = -82 },
        new() { aspectMoreThan = 1.49f, setCameraSize = 683, shiftCameraY = -82 },
        new() { aspectMoreThan = 0, setCameraSize = 786 },
    ];

    protected override Camera? FindCamera()
    {
        main = GetComponent<Camera>() ?? SceneCamera.GetMainCamera();
        return main;
    }

    protected override (float, Vector3)? Choose(Camera camera)
    {
        var range = cameraRanges.Where(r => camera.Aspect >= r.aspectMoreThan).MaxBy(r => r.aspectMoreThan);
        return range == null ? null : (range.setCameraSize, new Vector3(0, range.shiftCameraY));
    }
}

/// <summary>Fits the camera. For windows from 1.9:1 on, the scene can set the size and the vertical shift.</summary>
public class JD1_CorrectCameraSizeAndPos : BandedCameraFitter
{
    /// <summary>
    /// The size and the vertical shift for the widest windows. While the size is 0, the widest windows are fitted like 16:9.
    /// </summary>
    public float XcamSize, XcamPosY;

    protected virtual float Widest => 1.9f;

    protected override (float, Vector3)? Choose(Camera camera) =>
        camera.Aspect >= Widest && XcamSize > 0 ? (XcamSize, new Vector3(CameraXShift, XcamPosY)) : base.Choose(camera);
}

/// <summary>Fits the camera. For windows from 2:1 on, the scene can set the size and the vertical shift.</summary>
public sealed class JD2_CorrectCameraSizeAndPos : JD1_CorrectCameraSizeAndPos
{
    /// <summary>False leaves every camera as it is.</summary>
    public bool CorrectCam = true;

    protected override float Widest => 2;
    protected override Camera? FindCamera() => CorrectCam ? base.FindCamera() : null;
}
