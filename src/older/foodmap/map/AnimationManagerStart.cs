/*
 * Collects the animations below two scene objects on waking, and each enabling starts a loop that
 * plays random ones.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

public sealed class AnimationManagerStart : AnimationManager
{
    public SceneObject? basketFood, crossPromoContainer;

    /// <summary>
    /// Animations on inactive objects are collected too.
    /// </summary>
    protected override void OnWake() =>
        animations = [.. Below(basketFood, includeInactive: true), .. Below(crossPromoContainer, includeInactive: true)];

    protected override void OnEnable() => StartRoutine(PlayRandomAnimationInLoop(onlyVisible: false, longestPause: 1));
}
