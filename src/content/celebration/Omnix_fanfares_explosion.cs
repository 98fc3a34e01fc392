using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// A flying thing that bursts when the child touches it. Its first child has the animation clips: the first for the burst, the second for
/// the flight.
/// </summary>
[AlsoNamed("Burstable")]
public sealed class Omnix_fanfares_explosion : Script
{
    public AudioClip? sound;
    public float animationSpeed = 0.75f;

    private Animation? animation;
    private AnimationState? burst;
    private bool touched;

    public void Kill()
    {
        GetComponent<IMover>()?.StopRoutine();
        Destroy(SceneObject);
    }

    public void ResetAnimation(SceneObject? target) => JollyDishExtensions.ResetAnimation(target);

    protected override void OnStart()
    {
        animation = Transform.Children.FirstOrDefault()?.GetComponent<Animation>();
        burst = animation?.FirstOrDefault();
        if (animation?.ElementAtOrDefault(1) is { } flight) animation.Play(flight.Name);
    }

    protected override void OnUpdate()
    {
        var isAnimating = animation && animation.IsPlaying;
        var hasBurst = touched && !isAnimating;
        if (hasBurst) Kill();
    }

    // When the mouse already hovers over the thing, a press causes no enter event, so the press itself must burst the thing.
    private void OnMouseDownMT() => Burst();

    private void OnMouseEnterMT()
    {
        if (InputMT.GetMouseButton(0)) Burst();
    }

    private void Burst()
    {
        if (touched) return;
        touched = true;
        GetComponent<TouchArea>()?.Enabled = false;
        Audio.PlaySound(sound);
        if (!animation || burst == null) return;
        ResetAnimation(animation.SceneObject);
        burst.Speed = animationSpeed;
        animation.Play(burst.Name);
    }
}
