using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// The place, the rotation and the size of an object for cameras whose aspect ratio lies between ratio.x and ratio.y. The rotation counts
/// in the world. The position and the scale count from the parent. The object keeps what is left out.
/// </summary>
public sealed class Aspect
{
    public Vector2 ratio;
    public Vector3? position, rotation, scale;

    /// <summary>The size of the view, if the object is itself a camera. At 0, the camera keeps its size.</summary>
    public float orthographicSize;
}

/// <summary>When the aspect ratio of the main camera changes, places this object by the first entry of the list that fits.</summary>
public sealed class AspectAdaptation : Script
{
    public List<Aspect> aspects = [];

    private float cameraAspect;

    // Layouts measure the camera at their start and right after a resize, so a camera must not wait for the end of the frame.
    protected override void OnEnable()
    {
        Screen.Resized += OnLateUpdate;
        OnLateUpdate();
    }

    protected override void OnDisable() => Screen.Resized -= OnLateUpdate;

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } mainCamera || mainCamera.Aspect == cameraAspect) return;
        cameraAspect = mainCamera.Aspect;
        if (aspects.Find(Fits) is not { } found) return;
        Transform.LocalPosition = found.position ?? Transform.LocalPosition;
        Transform.EulerAngles = found.rotation ?? Transform.EulerAngles;
        Transform.LocalScale = found.scale ?? Transform.LocalScale;
        if (found.orthographicSize > 0) GetComponent<Camera>()?.Size = found.orthographicSize;
    }

    private bool Fits(Aspect entry) => entry.ratio.x < cameraAspect && cameraAspect < entry.ratio.y;
}

/// <summary>Gives the main camera of each new scene to the canvas on this object.</summary>
public sealed class SetCameraWorldToCanvas : Script
{
    protected override void OnEnable() => Scenes.Loaded += Follow;
    protected override void OnDisable() => Scenes.Loaded -= Follow;

    private void Follow(Scene scene, LoadMode mode)
    {
        StopAllRoutines();
        if (GetComponent<Canvas>() is { } canvas) StartRoutine(TakeMainCamera(canvas));
    }

    private static IEnumerator TakeMainCamera(Canvas canvas)
    {
        while (!Camera.Main) yield return null;
        canvas.Camera = Camera.Main;
    }
}
