using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Remembers how opaque a part of a thing is while the thing fades as a whole. A soft shadow stays soft, and a hidden part stays hidden.
/// </summary>
internal sealed class OwnAlpha : OwnNumber
{
    /// <summary>Shows the thing with this share of its own look: not at all with 0, and as it was before the first fade with 1.</summary>
    public static void Fade(SceneObject? thing, float share)
    {
        foreach (var part in Subtree.Of(thing))
            if (Looks.MeshOf(part) is { } renderer) Fade(renderer, share);
    }

    public static void Fade(Renderer renderer, float share)
    {
        var present = AlphaOf(renderer);
        var memory = renderer.SceneObject.Remembered<OwnAlpha>();
        var alpha = memory.Before(present) * share;
        if (alpha == present) return;
        memory.Replace(present, alpha);
        if (renderer.MainColor() is { } color) renderer.Tint(color.WithAlpha(alpha));
        else Fading.SetAlpha(renderer, alpha);
    }

    /// <summary>Vector materials without a colour have an alpha of their own. Other materials without a colour are opaque.</summary>
    private static float AlphaOf(Renderer renderer)
    {
        if (renderer.MainColor() is { } color) return color.a;
        return renderer.HasShader("SVG") ? renderer.SharedMaterial!.GetFloat(Looks.AlphaId) : 1;
    }
}
