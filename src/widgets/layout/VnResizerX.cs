/*
 * Measures the camera's view on waking, then shifts the object vertically, scales its width, or
 * both, depending on which lists hold the current screen class.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Corrects an object's height and width for chosen screen classes, once.</summary>
public sealed class VnResizerX : Script
{
    public Camera? workCamera;
    public VornAppAspectRatio[] aspectPosCorrect = [], aspectScaleCorrect = [];
    /// <summary>
    /// Once OnWake has a camera it measures this anew, so a value set beforehand does not reach the
    /// shift.
    /// </summary>
    public float baseUICamSize = 768;

    /// <summary>The aspect at which the width stays.</summary>
    public float baseUIScale = 1.5f;

    public void GetBaseCamSize() => baseUICamSize = VnCommonUtils.CalcCamSizeToUIView(workCamera);

    protected override void OnWake()
    {
        if (!workCamera) workCamera = Camera.Main;
        if (!workCamera) return;
        GetBaseCamSize();
        var (at, scale, screen) = (Transform.LocalPosition, Transform.LocalScale, AppState.instance.aspect);
        // A view size 100 below the base size moves the object down by 100.
        if (aspectPosCorrect.Contains(screen)) Transform.LocalPosition = new(at.x, at.y - (VnCommonUtils.baseOrtographicSizeToUI - baseUICamSize), at.z);
        // At aspect 1.2 and base 1.5, an x scale of 1 becomes 0.8.
        if (aspectScaleCorrect.Contains(screen)) Transform.LocalScale = new(workCamera.Aspect / baseUIScale * scale.x, scale.y, scale.z);
    }
}
