using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Something on the map that can come to life for a moment.</summary>
public interface IAnimation
{
    bool IsAnimate { get; }
    bool IsVisible { get; }
    void Animate();
}

/// <summary>Animates its items one after another. When all have had their turn, they begin again in a new order.</summary>
public abstract class AnimationManager : Script
{
    protected List<IAnimation> animations = [];

    protected static IAnimation[] Below(SceneObject? parent, bool includeInactive) =>
        parent ? parent.GetComponentsInChildren<IAnimation>(includeInactive) : [];

    // The loop ends by itself when the object is hidden, but not when only the component is switched off. Without this, switching the
    // component on again would start a second loop.
    protected override void OnDisable() => StopAllRoutines();

    protected IEnumerator PlayRandomAnimationInLoop(bool onlyVisible, float longestPause)
    {
        while (true)
        {
            // Without this pause, a list without items would keep the loop in the same frame for ever.
            yield return null;
            Rng.Shuffle(animations);
            for (var i = 0; i < animations.Count; i++)
            {
                // A map may have many icons, and checking all of them in the same frame would take too long.
                if (onlyVisible) yield return null;
                var item = animations[i];
                if (IsHidden(item) || (onlyVisible && !item.IsVisible)) continue;
                item.Animate();
                while (!IsHidden(item) && item.IsAnimate) yield return null;
                var end = Time.Now + Rng.Range(1f, longestPause);
                while (Time.Now < end) yield return null;
            }
        }
    }

    // The clip of a hidden item never ends, so waiting for it would stop the loop. An item that was destroyed counts as hidden too.
    private static bool IsHidden(IAnimation item) => item is Component { IsActiveAndEnabled: false };
}

public sealed class AnimationManagerMap : AnimationManager
{
    public SceneObject? GameIconsContainer, CrosIconsContainer;

    public void StartAnimation() => StartRoutine(PlayRandomAnimationInLoop(onlyVisible: true, longestPause: 2));

    /// <summary>
    /// With Auto, promo icons repeat their background clips by themselves. With ManualBckg, a background clip plays only when
    /// <see cref="AnimationManager.PlayRandomAnimationInLoop"/> animates its icon.
    /// </summary>
    public static void SwitchCrossIconAnimationControl(IconAnimationControlType control) =>
        AppSettings.instance.promo.iconAnimationControlType = control;

    protected override void OnWake() => SwitchCrossIconAnimationControl(IconAnimationControlType.ManualBckg);
    protected override void OnDestroy() => SwitchCrossIconAnimationControl(IconAnimationControlType.Auto);

    // The first turn comes only after OnStart.
    protected override void OnEnable() => StartAnimation();

    // A promo slot is listed even while it is switched off. Its turn is skipped as long as it cannot be seen.
    protected override void OnStart() =>
        animations = [.. Below(GameIconsContainer, includeInactive: false), .. Below(CrosIconsContainer, includeInactive: true)];
}
