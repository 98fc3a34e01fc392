using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Lets a camera show the whole interface, also after the window was resized.</summary>
public sealed class CameraSizeToUIView : Script
{
    private Camera? cam;

    protected override void OnWake()
    {
        cam = GetComponent<Camera>() ?? Camera.Main;
        Fit();
        Screen.Resized += Fit;
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    private void Fit()
    {
        if (cam) cam.Size = VnCommonUtils.CalcCamSizeToUIView(cam);
    }
}
