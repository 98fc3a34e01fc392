using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Puts its object to another place for each screen format. A camera on this object also gets another size. The format is the aspect of the
/// main camera.
/// </summary>
public sealed class CameraAdaptation : Script
{
    public List<Aspect> aspects = [];

    private Camera? mainCamera;
    private float cameraAspect;

    protected override void OnWake() => mainCamera = Camera.Main;

    // Layouts measure the camera at their start and right after a resize, so the camera must not wait for the end of the frame.
    protected override void OnEnable()
    {
        Screen.Resized += OnLateUpdate;
        OnLateUpdate();
    }

    protected override void OnDisable() => Screen.Resized -= OnLateUpdate;

    protected override void OnLateUpdate()
    {
        if (!mainCamera)
        {
            // A newly found camera is not measured until the next frame.
            mainCamera = Camera.Main;
            return;
        }
        if (mainCamera.Aspect == cameraAspect) return;
        cameraAspect = mainCamera.Aspect;
        Adapt(cameraAspect);
    }

    private void Adapt(float ratio)
    {
        if (aspects.Find(entry => entry.ratio.x < ratio && ratio < entry.ratio.y) is not { } fitting) return;
        Transform.LocalPosition = fitting.position ?? Transform.LocalPosition;
        if (fitting.orthographicSize > 0) GetComponent<Camera>()?.Size = fitting.orthographicSize;
    }

    public sealed class Aspect
    {
        /// <summary>Lower and upper bound, both excluded.</summary>
        public Vector2 ratio;
        public Vector3? position;
        public float orthographicSize;
    }
}

/// <summary>Zooms a 4:3 scene in and shifts it on wider screens, then shows its "GUIElements" and listed objects.</summary>
public sealed class JW_COO_AspectSetter : Script
{
    public float CameraXShift, CameraYShift;

    /// <summary>True fits the camera on this object; false fits the main camera.</summary>
    public bool CorrectThisCam;
    public List<SceneObject?> SetActiveSceneObjects = [];

    private Camera? camera;

    /// <summary>Where the camera stood when the scene started.</summary>
    private Vector2 authored;

    /// <summary>Where the previous fitting has put the camera.</summary>
    private Vector2 fitted;

    protected override void OnWake()
    {
        camera = CorrectThisCam ? GetComponent<Camera>() : Camera.Main;
        if (camera == null) return;
        authored = camera.Transform.Position;
        fitted = authored;
        Fit();
        Screen.Resized += Fit;
        Transform.FindDescendant("GUIElements")?.SceneObject.SetActive(true);
        foreach (var shown in SetActiveSceneObjects)
            if (shown) shown.SetActive(true);
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    private void Fit()
    {
        if (!camera) return;

        // On 4:3, 3:2 and 16:9 screens these sizes give a view that is about 2048 units wide. On even wider screens the view is larger.
        camera.Size = camera.Aspect switch { >= 1.85f => 604, >= 1.7f => 578, >= 1.49f => 683, _ => 768 };

        // On a 4:3 screen the camera stands at the world's origin, wherever the scene has put it.
        var is4on3 = camera.Aspect < 1.49f;
        var wanted = is4on3 ? Vector2.Zero : authored + new Vector2(CameraXShift, CameraYShift);

        // The game may have scrolled the camera since the previous fitting. Adding only the difference keeps the scrolled distance.
        camera.Transform.Position += (Vector3)(wanted - fitted);
        fitted = wanted;
    }
}

/// <summary>Lets the canvas on its object draw through the main camera.</summary>
public sealed class JW_SetCanvasRenderMode : Script
{
    protected override void OnWake()
    {
        if (GetComponent<Canvas>() is { } canvas)
        {
            canvas.Camera = Camera.Main;
            canvas.Mode = CanvasMode.Camera;
        }
    }
}

/// <summary>Asks for 60 frames a second.</summary>
public sealed class TargetFPS : Script
{
    protected override void OnStart() => Screen.FrameRate = 60;
}

/// <summary>Asks for as many frames as the display allows; the game still steps 60 times a second.</summary>
public sealed class QJ_SetFrameRate : Script
{
    protected override void OnStart() => Screen.FrameRate = 300;
}
