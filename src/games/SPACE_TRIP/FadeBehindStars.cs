using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Fades scenery out while it drifts behind the stars that count the rounds, or behind the arrow below them, so that children see both
/// clearly.
/// </summary>
public sealed class FadeBehindStars : Script
{
    /// <summary>The area of the stars and the arrow, in the middle above the ship. Scenery is invisible there.</summary>
    private const float HalfWidth = 220, Bottom = 330;

    /// <summary>Scenery at this distance from the area of the stars is fully visible.</summary>
    private const float FadeDistance = 160;

    private float shown = 1;

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } view) return;
        var offset = Transform.Position - view.Transform.Position;
        var away = MathF.Max(MathF.Abs(offset.x) - HalfWidth, Bottom - offset.y);
        var alpha = Mathf.SmoothStep(0, 1, away / FadeDistance);
        if (alpha == shown) return;
        shown = alpha;
        Fading.SetAlpha(SceneObject, alpha);
    }
}
