using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Keeps the gate in front of the camera and at the same size on the screen, also while the camera moves or zooms.</summary>
public sealed class ParentalGateFit : Script
{
    /// <summary>The narrowest view, width by height, that shows the whole panel of the usual template.</summary>
    private const float NarrowestView = 0.95f;

    private Vector3 authoredScale;
    private float narrowestView;

    protected override void OnWake()
    {
        authoredScale = Transform.LocalScale;
        // The template for upright screens fits into every view.
        narrowestView = Screen.Height < Screen.Width ? NarrowestView : 0;
        Fit();
    }

    protected override void OnLateUpdate() => Fit();

    private void Fit()
    {
        if (Camera.Main is not { } camera) return;
        Transform.Position = camera.Transform.Position + Vector3.Forward;
        var scale = VnCommonUtils.ScaleUnitToPoint(camera);
        Transform.LocalScale = Vector3.Scale(authoredScale, new(scale, scale, 1));
        Transform.Find("Size")?.LocalScale = Vector3.One * MathF.Min(1, camera.Aspect / narrowestView);
    }
}
