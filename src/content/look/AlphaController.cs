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
    private Renderer? renderer;

    protected override void OnWake() => renderer = GetComponent<Renderer>();

    protected override void OnLateUpdate()
    {
        if (!renderer || Mathf.Approximately(alpha, written) || renderer.SharedMaterial is not { } shared) return;
        if (useSharedMaterial) shared.Color = shared.Color.WithAlpha(alpha);
        else Fading.SetColorAlpha(renderer, alpha);
        written = alpha;
    }
}
