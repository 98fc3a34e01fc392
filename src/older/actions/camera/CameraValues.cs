using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores half the width and half the height of the main camera's view.</summary>
public sealed class QX_GetCameraParam : InstantAction
{
    public Var<float> cameraSizeX = new(), cameraSizeY = new();
    public Var<bool> debugLog = false;

    protected override void Work()
    {
        if (Camera.Main?.HalfView() is { } half)
        {
            cameraSizeX.Value = half.x;
            cameraSizeY.Value = half.y;
        }
        else if (debugLog.Value) EngineConsole.Log("Camera is not found");
    }
}

/// <summary>Stores the main camera's half sizes, aspect and position.</summary>
public sealed class GetMainCameraParam : InstantAction
{
    public Var<float> XSize = new(), YSize = new(), aspect = new();
    public Var<Vector3> Pos = new();

    protected override void Work()
    {
        if (Camera.Main is not { } camera) return;
        var half = camera.HalfView();
        XSize.Value = half.x;
        YSize.Value = half.y;
        aspect.Value = camera.Aspect;
        Pos.Value = camera.Transform.Position;
    }
}

/// <summary>Stores half the height of the main camera's view.</summary>
public sealed class QY_GET_ORTHOGRAPHIC : InstantAction
{
    public Var<float> orthographicMainCam = new();

    protected override void Work()
    {
        if (Camera.Main is { } camera) orthographicMainCam.Value = camera.Size;
    }
}

/// <summary>Reads or sets size, aspect and position of the newest scene's camera. Only values that the graph gives are set.</summary>
public sealed class WJ_GetMainCameraParam : InstantAction
{
    /// <summary>Receives half the view's width. The width cannot be set, because it follows from size and aspect.</summary>
    public Var<float> XSize = new();
    public Var<float> YAndOrtSize = new(), Aspect = new(), CamPosX = new(), CamPosY = new(), CamPosZ = new();

    /// <summary>Receives the position, but never sets it.</summary>
    public Var<Vector3> CamPosition = new();
    public Var<bool> SetParams = false;

    protected override void Work()
    {
        if (SceneCamera.GetMainCamera() is not { } camera) return;
        var at = camera.Transform.Position;
        if (SetParams.Value)
        {
            camera.Size = YAndOrtSize.Or(camera.Size);
            SetAspect(camera);
            camera.Transform.Position = new(CamPosX.Or(at.x), CamPosY.Or(at.y), CamPosZ.Or(at.z));
            return;
        }
        XSize.Value = camera.HalfView().x;
        YAndOrtSize.Value = camera.Size;
        Aspect.Value = camera.Aspect;
        if (camera.FollowsTarget) camera.Remembered<WindowAspect>().Value = camera.Aspect;
        CamPosition.Value = at;
        CamPosX.Value = at.x;
        CamPosY.Value = at.y;
        CamPosZ.Value = at.z;
    }

    /// <summary>
    /// A camera whose aspect has been set no longer follows the window. A graph that only gives back what it has read wants the camera to
    /// follow, even if the window has changed meanwhile.
    /// </summary>
    private void SetAspect(Camera camera)
    {
        if (!Aspect.Bound || Aspect.Value == camera.Aspect) return;
        if (Aspect.Value == camera.Remembered<WindowAspect>().Value) camera.ResetAspect();
        else camera.Aspect = Aspect.Value;
    }

    /// <summary>The aspect that a graph has read while the camera followed the window.</summary>
    private sealed class WindowAspect
    {
        public float Value;
    }
}

/// <summary>Reads the main camera's size and aspect, or sets its size.</summary>
public class QZ_GetSetMainCameraParam : InstantAction
{
    public Var<bool> Get = true;
    public Var<float> OrthographicSize = new(), Aspect = new();

    protected virtual Camera? Chosen => Camera.Main;

    protected override void Work()
    {
        if (Chosen is not { } camera) return;
        if (Get.Value)
        {
            OrthographicSize.Value = camera.Size;
            Aspect.Value = camera.Aspect;
        }
        else camera.Size = OrthographicSize.Or(camera.Size);
    }
}

/// <summary>
/// Reads size and aspect, or sets the size, of the first root object with a camera in the active scene. The camera of a canvas does not
/// count, because it shows nothing of the scene.
/// </summary>
public sealed class WJ_GetSetMainCameraParam : QZ_GetSetMainCameraParam
{
    protected override Camera? Chosen =>
        Scenes.Active?.Roots.SelectMany(root => root.GetComponents<Camera>()).FirstOrDefault(camera => !camera.IsOverlay);
}

/// <summary>Remembers a given camera's size and sets a new one.</summary>
public sealed class ZX_SetCameraOrtographicSizeAction : InstantAction
{
    public Var<SceneObject?> cam = new();
    public Var<float> oldOrtographicSize = new(), newOrtographicSize = new();

    protected override void Work()
    {
        if (cam.Value?.GetComponent<Camera>() is not { } camera) return;
        oldOrtographicSize.Value = camera.Size;
        camera.Size = newOrtographicSize.Or(camera.Size);
    }
}

/// <summary>
/// Branches on whether an object is inside a rectangle of the view's size. The rectangle is centred on the world's origin, wherever the
/// camera is. The Russian messages come from older builds.
/// </summary>
public sealed class QX_CameraBounds : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<bool> inCamera = new(), debugLog = false;

    /// <summary>
    /// The rectangle's half width is half the view's width times multCameraWidht. Without multCameraWidht, it is half the view's width
    /// minus valueWidht. The same holds for the height.
    /// </summary>
    public Var<float> multCameraWidht = new(), multCameraHeight = new(), valueWidht = new(), valueHeight = new();
    public EventTarget eventTargetTrue = new(), eventTargetFalse = new();
    public string? fsmEventTrue, fsmEventFlase;

    protected override void Work()
    {
        if (go.Value is { } target && Camera.Main is { } camera) Test(target.Transform.Position, camera.HalfView());
        else if (debugLog.Value) EngineConsole.Log(go.Value == null ? "Не зада объект" : "Camera is not found");
    }

    private void Test(Vector2 at, Vector2 half)
    {
        var width = multCameraWidht.Bound ? half.x * multCameraWidht.Value : half.x - valueWidht.Value;
        var height = multCameraHeight.Bound ? half.y * multCameraHeight.Value : half.y - valueHeight.Value;
        if (debugLog.Value) EngineConsole.Log($"Позиция объект {at.x} {at.y} граница камеры: ширина {width} Высота {height}");
        var inside = MathF.Abs(at.x) <= width && MathF.Abs(at.y) <= height;
        inCamera.Value = inside;
        if (inside) Send(eventTargetTrue, fsmEventTrue);
        else Send(eventTargetFalse, fsmEventFlase);
    }
}
