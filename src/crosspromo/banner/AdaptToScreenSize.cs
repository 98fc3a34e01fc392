using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Stretches a backdrop that is too small for the camera's view.</summary>
public sealed class AdaptToScreenSize : Script
{
    private const float Margin = 50;

    private Vector3? authoredScale;

    public void Refresh()
    {
        if (Camera.Main is not { } camera) return;
        var width = 2 * camera.HalfWidth + Margin;
        var height = 2 * camera.Size + Margin;
        Transform.Position = camera.Transform.Position with { z = Transform.Position.z };
        // An earlier window may have shrunk the backdrop in one direction.
        authoredScale ??= Transform.LocalScale;
        Transform.LocalScale = authoredScale.Value;
        var unscaled = CrossUtils.GetRendSize(SceneObject, takeScaleAway: true);
        if (unscaled.x <= 0 || unscaled.y <= 0) return;
        // As in older builds, a backdrop that is large enough at a scale of 1 is not stretched, even if its real scale makes it too small.
        var fillsViewUnscaled = unscaled.x >= width && unscaled.y >= height;
        if (fillsViewUnscaled) return;
        Transform.LocalScale = new(width / unscaled.x, height / unscaled.y, 1);
    }
}
