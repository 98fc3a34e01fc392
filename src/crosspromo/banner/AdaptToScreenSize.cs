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
        var unscaled = CrossUtils.GetRendSize(SceneObject, takeScaleAway: true);
        if (unscaled.x <= 0 || unscaled.y <= 0) return;
        // A backdrop that is large enough without its scale keeps this scale, even if it leaves gaps. Old banners may depend on this.
        if (unscaled.x >= width && unscaled.y >= height) return;
        Transform.LocalScale = new(width / unscaled.x, height / unscaled.y, 1);
    }
}
