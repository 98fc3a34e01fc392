using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace VornKit.Anim;

/// <summary>Lets an animation clip fade the object through the plain number <see cref="alpha"/>.</summary>
public sealed class AlphaController : Script
{
    public float alpha = 1;

    /// <summary>Fades every object that shares the material.</summary>
    public bool useSharedMaterial;

    private float written = -1;

    protected override void OnLateUpdate()
    {
        if (Mathf.Approximately(alpha, written)) return;
        // A component that stands later in the list may make the renderer only after this one has woken.
        if (Looks.RendererOf(SceneObject) is not { SharedMaterial: { } shared } renderer) return;
        if (useSharedMaterial) shared.Color = shared.Color.WithAlpha(alpha);
        else Fading.SetColorAlpha(renderer, alpha);
        written = alpha;
    }
}
