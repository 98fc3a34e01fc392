using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Stretches a backdrop that is too small for the camera's view.</summary>
public sealed class AdaptToScreenSize : Script
{
    private const float Margin = 50;

    public void Refresh()
    {
        if (Camera.Main is not { } camera) return;
        var width = 2 * camera.HalfWidth + Margin;
        var height = 2 * camera.Size + Margin;
        Transform.Position = camera.Transform.Position with { z = Transform.Position.z };
        var size = CrossUtils.GetRendSize(SceneObject, takeScaleAway: true);
        if (size.x <= 0 || size.y <= 0) return;
        // A picture that is large enough keeps the scale that it has in the banner's file.
        if (size.x >= width && size.y >= height) return;
        Transform.LocalScale = new(width / size.x, height / size.y, 1);
    }
}
