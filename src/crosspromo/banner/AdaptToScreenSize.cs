using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Stretches a backdrop so that it covers everything the camera shows.</summary>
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
        // Kept for old banners: a picture that is large enough without any scale keeps the scale that it has.
        if (size.x < width || size.y < height) Transform.LocalScale = new(width / size.x, height / size.y, 1);
    }
}
