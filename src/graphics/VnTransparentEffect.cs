using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Fades an object in or out when a clip's event names it: the event's float is the final alpha, its int the frames.</summary>
public sealed class VnTransparentEffect : Script
{
    private const string EventType = "AE_TransparentEffect";
    private static readonly int ColorId = Shader.PropertyId("_Color");

    /// <summary>A fade brings the target in front of everything; faded out, it goes back.</summary>
    public bool autoZ;
    public float speed = 1;
    public bool isApply = true;

    /// <summary>When it is unset, this object fades.</summary>
    public SceneObject? targetEffect;

    /// <summary>This object fades the other way.</summary>
    public SceneObject? targetInvertedEffect;

    private Renderer[] faded = [], inverted = [];
    private bool fading;
    private float alpha, endAlpha, step, restZ;

    public void OnTransparent(ClipEvent call)
    {
        if (call.Text == Name) OnTransparent(call.Float, call.Int);
    }

    /// <summary>Runs from 1 − <paramref name="alphaEnd"/>. A request during a fade is dropped.</summary>
    public void OnTransparent(float alphaEnd, int frameCount)
    {
        if (fading || !isApply || !targetEffect) return;
        faded = RenderersOf(targetEffect);
        inverted = RenderersOf(targetInvertedEffect);
        endAlpha = alphaEnd;
        if (frameCount < 1 || speed == 0)
        {
            Finish();
            return;
        }
        if (autoZ && Camera.Main is { } camera) MoveTo(camera.Transform.Position.z + 0.5f);
        fading = true;
        alpha = 1 - alphaEnd;
        var direction = alpha > endAlpha ? -1 : 1;

        // The speed counts twice, so a fade at double speed takes a quarter of the time. Old clips are timed for it.
        var duration = frameCount / (speed * 60);
        step = Time.PhysicsStep * speed / duration * direction;
    }

    protected override void OnWake()
    {
        if (!targetEffect) targetEffect = SceneObject;
        restZ = targetEffect.Transform.Position.z;
        Messenger.Subscribe<ClipEvent>(EventType, OnTransparent);
    }

    protected override void OnUpdate()
    {
        if (!fading) return;
        var arrived = step < 0 ? alpha <= endAlpha : alpha >= endAlpha;
        if (!targetEffect || arrived) Finish();
        else SetTransparent(alpha);
        alpha += step;
    }

    protected override void OnDestroy() => Messenger.Unsubscribe<ClipEvent>(EventType, OnTransparent);

    /// <summary>The search for children finds nothing on an inactive target, but its own renderers fade all the same.</summary>
    private static Renderer[] RenderersOf(SceneObject? target) =>
        target ? [.. target.GetComponents<Renderer>().Union(target.GetComponentsInChildren<Renderer>())] : [];

    private static void SetAlpha(Renderer[] renderers, float alpha)
    {
        foreach (var renderer in renderers)
            if (renderer && renderer.Material is { } material && material.Has(ColorId)) material.Color = material.Color.WithAlpha(alpha);
    }

    private void Finish()
    {
        fading = false;
        SetTransparent(endAlpha);
        if (autoZ && Mathf.Approximately(endAlpha, 0)) MoveTo(restZ);
    }

    private void SetTransparent(float value)
    {
        SetAlpha(faded, value);
        SetAlpha(inverted, 1 - value);
    }

    private void MoveTo(float z)
    {
        if (targetEffect) targetEffect.Transform.Position = targetEffect.Transform.Position with { z = z };
    }
}
