using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>Keeps the views' size and top edge on the screen when the camera zooms, and enlarges the views on very wide screens.</summary>
public sealed class AdaptUIContainer : Script
{
    // This is a little more than 16:9. Only in wider windows are the views enlarged.
    private const float WideAspect = 1.79f;

    // In wider windows than this, the views stop growing. Otherwise they would reach beyond the window's upper edge.
    private const float WidestAspect = 2.4f;

    public Camera? workCamera;

    /// <summary>
    /// The camera's size at which the views have their original scale. The size is computed anew when the window changes.
    /// </summary>
    public float baseUICamSize = 768;

    /// <summary>A smaller change of the camera's size is ignored.</summary>
    public float sensitivityCamSize = 0.1f;

    /// <summary>Moves the views up or down, so that their top edge lies at the upper edge of the screen.</summary>
    public bool shiftAtDeltaCamSize = true;

    /// <summary>Computes the shift from <see cref="baseUICamSize"/>, not from the camera's present size.</summary>
    public bool adaptiveCamSize = true;

    /// <summary>Adds the height of the camera's parent to the shift, for old scenes.</summary>
    public bool adaptiveShiftCamSize = true;

    private Vector3 originalScale, originalPosition;
    private float cameraSizePrev, shiftY;

    /// <summary>True until the end of the first frame. From then on, the views follow the camera and the window.</summary>
    private bool waitInit = true;

    protected override void OnWake()
    {
        originalScale = Transform.LocalScale;
        originalPosition = Transform.LocalPosition;
        if (!workCamera) workCamera = Camera.Main;
        Messenger.Subscribe(AMEvents.uiCameraSizeToUIView, OnCameraChanged);
        Screen.Refitted += OnCameraChanged;
    }

    // Hiding the container in its first frame stops the routine. OnEnable starts the routine again when the container is shown.
    protected override void OnEnable()
    {
        if (waitInit) StartRoutine(VnRoutineHelper.WaitEndOfFrameThenCallback(EndFirstFrame));
    }

    // Objects in the container look for their places on the screen in the first frame already. By then the camera has its size.
    protected override void OnStart() => Adapt();

    protected override void OnLateUpdate()
    {
        if (!waitInit && workCamera && MathF.Abs(cameraSizePrev - workCamera.Size) > sensitivityCamSize) AdaptScale(workCamera);
    }

    protected override void OnDestroy()
    {
        Messenger.Unsubscribe(AMEvents.uiCameraSizeToUIView, OnCameraChanged);
        Screen.Refitted -= OnCameraChanged;
    }

    private void EndFirstFrame()
    {
        Adapt();
        waitInit = false;
    }

    private void OnCameraChanged()
    {
        if (!waitInit) Adapt();
    }

    private void Adapt()
    {
        if (!workCamera) workCamera = Camera.Main;
        if (!workCamera) return;
        AdaptCamera(workCamera);
        AdaptScale(workCamera);
    }

    private void AdaptCamera(Camera camera)
    {
        baseUICamSize = VnCommonUtils.CalcCamSizeToUIView(camera);
        if (!shiftAtDeltaCamSize) return;
        var size = adaptiveCamSize ? baseUICamSize : camera.Size;
        shiftY = size - VnCommonUtils.baseOrtographicSizeToUI;
        if (adaptiveShiftCamSize) shiftY += camera.Transform.Position.y - camera.Transform.LocalPosition.y;
    }

    private void AdaptScale(Camera camera)
    {
        cameraSizePrev = camera.Size;
        var zoom = camera.Size / baseUICamSize;
        var scale = originalScale * zoom;
        if (shiftAtDeltaCamSize) Transform.LocalPosition = originalPosition + new Vector3(0, zoom * shiftY, 0);
        if (camera.Aspect > WideAspect)
        {
            scale *= MathF.Min(camera.Aspect, WidestAspect) / WideAspect;
            // In a wide window the scale in z is always 1, for old scenes.
            scale.z = 1;
        }
        Transform.LocalScale = scale;
    }
}
