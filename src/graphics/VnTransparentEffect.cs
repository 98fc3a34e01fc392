using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Fades an object in or out when a clip sends an event with the name of this object. The float of the event is the final alpha, and its
/// int is the number of frames.
/// </summary>
public sealed class VnTransparentEffect : Script
{
    private const string EventType = "AE_TransparentEffect";
    private const float ClipFramesPerSecond = 60;

    /// <summary>How far from the camera the target lies while <see cref="autoZ"/> keeps it in front of everything.</summary>
    private const float FrontDistance = 0.5f;

    private static readonly int ColorId = Shader.PropertyId("_Color");

    /// <summary>Brings the target in front of everything when a fade begins, and back to its own depth once it is invisible.</summary>
    public bool autoZ;
    public float speed = 1;

    /// <summary>Whether a new fade may begin.</summary>
    public bool isApply = true;

    /// <summary>The object that fades. By default this is the component's own object.</summary>
    public SceneObject? targetEffect;

    /// <summary>An object that fades out while the target fades in, and the other way round.</summary>
    public SceneObject? targetInvertedEffect;

    private bool fading;
    private float alpha, endAlpha, alphaPerUpdate, restZ;

    public void OnTransparent(ClipEvent call)
    {
        if (call.Text == Name) OnTransparent(call.Float, call.Int);
    }

    /// <summary>
    /// Fades from 1 − <paramref name="alphaEnd"/> to <paramref name="alphaEnd"/>. Does nothing while another fade is running.
    /// </summary>
    public void OnTransparent(float alphaEnd, int frameCount)
    {
        if (fading || !isApply || !targetEffect) return;
        endAlpha = alphaEnd;
        if (frameCount < 1 || speed == 0)
        {
            Finish();
            return;
        }
        if (autoZ && Camera.Main is { } camera) MoveTo(camera.Transform.Position.z + FrontDistance);
        fading = true;
        alpha = 1 - alphaEnd;
        var direction = alpha > endAlpha ? -1 : 1;

        var duration = frameCount / (speed * ClipFramesPerSecond);
        // Old clips expect that the speed counts twice, in the duration and here, and that an update is as long as a step of the physics.
        var secondsPerUpdate = speed * Time.PhysicsStep;
        alphaPerUpdate = secondsPerUpdate / duration * direction;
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
        var arrived = alphaPerUpdate < 0 ? alpha <= endAlpha : alpha >= endAlpha;
        if (!targetEffect || arrived) Finish();
        else SetTransparent(alpha);
        alpha += alphaPerUpdate;
    }

    protected override void OnDestroy() => Messenger.Unsubscribe<ClipEvent>(EventType, OnTransparent);

    /// <summary>
    /// Fades an object, even an inactive one, and all descendants that are shown with it. Since this happens in each frame, a child that
    /// appears during the fade fades too.
    /// </summary>
    private static void SetAlpha(Transform part, float alpha)
    {
        if (part.GetComponent<Renderer>()?.Material is { } material && material.Has(ColorId))
            material.Color = material.Color.WithAlpha(alpha);
        for (var i = 0; i < part.ChildCount; i++)
        {
            var child = part.GetChild(i);
            if (child.SceneObject.ActiveSelf) SetAlpha(child, alpha);
        }
    }

    private void Finish()
    {
        fading = false;
        SetTransparent(endAlpha);
        if (autoZ && Mathf.Approximately(endAlpha, 0)) MoveTo(restZ);
    }

    private void SetTransparent(float value)
    {
        if (targetEffect) SetAlpha(targetEffect.Transform, value);
        if (targetInvertedEffect) SetAlpha(targetInvertedEffect.Transform, 1 - value);
    }

    private void MoveTo(float z)
    {
        if (targetEffect) targetEffect.Transform.Position = targetEffect.Transform.Position with { z = z };
    }
}
