using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Fades scenery out while it drifts behind the stars that count the rounds, so that children see clearly how many stars there are.
/// </summary>
public sealed class FadeBehindStars : Script
{
    // The stars stand at the top of the view, in the middle.
    private const float HalfWidth = 220, Height = 170, Way = 160;

    private float shown = 1;

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } view) return;
        var offset = Transform.Position - view.Transform.Position;
        var away = MathF.Max(MathF.Abs(offset.x) - HalfWidth, view.Size - offset.y - Height);
        var alpha = Mathf.SmoothStep(0, 1, away / Way);
        if (alpha == shown) return;
        shown = alpha;
        Fading.SetAlpha(SceneObject, alpha);
    }
}
