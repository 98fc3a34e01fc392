using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Corrects the height at which an object stands, and the width of the object, on screens of the chosen shapes.</summary>
public sealed class VnResizerX : Script
{
    public Camera? workCamera;
    public VornAppAspectRatio[] aspectPosCorrect = [], aspectScaleCorrect = [];

    /// <summary>The size at which the camera shows the whole interface. It is measured anew before each use.</summary>
    public float baseUICamSize = 768;

    /// <summary>On a screen with this aspect ratio, the width of the object stays as it is.</summary>
    public float baseUIScale = 1.5f;

    private Vector3 position, scale;

    public void GetBaseCamSize() => baseUICamSize = VnCommonUtils.CalcCamSizeToUIView(workCamera);

    protected override void OnWake()
    {
        position = Transform.LocalPosition;
        scale = Transform.LocalScale;
        Resize();
        Screen.Refitted += Resize;
    }

    protected override void OnDestroy() => Screen.Refitted -= Resize;

    private void Resize()
    {
        if (!workCamera) workCamera = Camera.Main;
        if (!workCamera) return;
        GetBaseCamSize();
        var screen = AppState.instance.aspect;
        // The object moves up or down together with the upper edge of the view.
        var edgeRise = baseUICamSize - VnCommonUtils.baseOrtographicSizeToUI;
        var wider = workCamera.Aspect / baseUIScale;
        Transform.LocalPosition = aspectPosCorrect.Contains(screen) ? position with { y = position.y + edgeRise } : position;
        Transform.FitScale(aspectScaleCorrect.Contains(screen) ? scale with { x = scale.x * wider } : scale);
    }
}
