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

    /// <summary>What the last correction has changed. A copy of a corrected object begins with it.</summary>
    [Authored] private float addedHeight, widening = 1;
    private Vector3 position, scale;

    public void GetBaseCamSize() => baseUICamSize = VnCommonUtils.CalcCamSizeToUIView(workCamera);

    protected override void OnWake()
    {
        position = Transform.LocalPosition - new Vector3(0, addedHeight, 0);
        scale = Vector3.Scale(Transform.LocalScale, new(1 / widening, 1, 1));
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
        addedHeight = aspectPosCorrect.Contains(screen) ? edgeRise : 0;
        widening = aspectScaleCorrect.Contains(screen) ? workCamera.Aspect / baseUIScale : 1;
        Transform.LocalPosition = position + new Vector3(0, addedHeight, 0);
        Transform.FitScale(Vector3.Scale(scale, new(widening, 1, 1)));
    }
}
