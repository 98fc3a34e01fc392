using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>A hand that shows a gesture once, fades out and is destroyed.</summary>
public sealed class HelpHand : Script
{
    private const string ClickAnimationName = "ShowHandHelper";
    private const float Rest = 0.7f, Fade = 0.6f;

    public void PlayClickAnimation() =>
        AnimationService.PlayAnimation(SceneObject, ClickAnimationName, callback: () => DestroyAfterFade(Rest));

    /// <summary>Moves the hand along x only.</summary>
    public void Swipe(Vector3 finish, float seconds) => Transform.MoveXTo(finish.x, seconds).With(Ease.InOutQuad).Then(Stop);

    public void Stop() => DestroyAfterFade(0);

    // Without this, a hand whose screen is turned away would stay for ever when the screen comes back.
    protected override void OnDisable() => Destroy(SceneObject);

    public void DestroyAfterFade(float delay)
    {
        // The clip's callback also comes when the hand was destroyed with its scene.
        if (!this) return;
        if (GetComponentInChildren<SpriteRenderer>(includeInactive: true) is not { } sprite)
        {
            EngineConsole.Warning($"The hand {Name} has no SpriteRenderer to fade.");
            Destroy(SceneObject);
            return;
        }
        var fading = Tweens.To(() => sprite.Color.a, alpha => sprite.Color = sprite.Color.WithAlpha(alpha), 0f, Fade);
        fading.For(sprite).After(delay).Then(() => Destroy(SceneObject));
    }
}
