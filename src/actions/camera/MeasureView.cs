using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores half the width and half the height of a camera's view. Without a given camera, the main camera is measured.</summary>
[AlsoNamed("MeasureView")]
public sealed class QX_GetScreenSizeXandY : InstantAction
{
    public Camera? camera;
    public Var<float> screenWidth = new(), screenHeight = new();

    protected override void Work()
    {
        var measured = camera ? camera : Camera.Main;
        if (measured?.HalfView() is not { } half) return;
        screenWidth.Value = half.x;
        screenHeight.Value = half.y;
    }
}
