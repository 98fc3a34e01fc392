using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Animates the icons of a page one after the other. Each icon in view bounces and plays its clips.</summary>
[AlsoNamed("LivelyIcons")]
public sealed class Map_PlayIconsAnimations : Script
{
    /// <summary>An icon that has this clip plays no other, and makes no sound.</summary>
    private const string QuietClip = "background";
    private const float BounceSeconds = 0.5f;

    /// <summary>The share of an icon's last clip that passes before the next icon is picked.</summary>
    public float timeCoefficient = 0.8f;
    /// <summary>The number of different icons that are picked before an icon may be picked again.</summary>
    public int orderCount = 5;
    public float startDeley = 0.5f;

    private readonly List<Animation> recent = [];
    private Animation[] animations = [];
    private Routine? playAnim;

    protected override void OnEnable() => playAnim = StartRoutine(PlayRandomAnimation());

    protected override void OnDisable() => StopRoutine(playAnim);

    private IEnumerator PlayRandomAnimation()
    {
        // The icons may be put on the page only after this script has started.
        yield return Wait.While(() => Transform.ChildCount == 0);
        SetAnimationIcons();
        yield return Wait.Seconds(startDeley);
        while (true)
        {
            yield return null;
            if (GetNoRepeatAnimation() is not { } icon) continue;
            var length = 0f;
            var clips = icon[QuietClip] is { } quiet ? [quiet] : icon.ToArray();
            foreach (var state in clips)
            {
                if (Bounce(icon)) yield return Wait.Seconds(BounceSeconds);
                if (!icon) break;
                Play(icon, state.Name);
                // Kept as in older builds: if the icon has several clips, each clip is interrupted by the next one, and only the last clip
                // is waited for.
                length = state.Length;
            }
            yield return Wait.Seconds(length * timeCoefficient);
        }
    }

    private void SetAnimationIcons()
    {
        animations =
        [
            .. Transform.Children.Where(place => place.GetComponentInChildren<PromoAnimationBehaviour>() == null)
                .Select(place => place.GetComponentInChildren<Animation>()).OfType<Animation>(),
        ];
        foreach (var icon in animations)
            foreach (var state in icon) ShowEnd(icon, state);
        // In manual mode, promo icons play their background clips only when they are told to.
        if (!PromoAnimationBehaviour.IsManual) return;
        foreach (var promo in GetComponentsInChildren<PromoAnimationBehaviour>()) promo.PlayBackgroundClipAsync(callback: null);
    }

    /// <summary>
    /// If the page was left in the middle of a clip, the icon now rests at the clip's end. The next play still begins at its start.
    /// </summary>
    private static void ShowEnd(Animation icon, AnimationState state)
    {
        Anim.SetAnimTime(icon.SceneObject, state.Name, 1);
        icon.Stop(state.Name);
    }

    private Animation? GetNoRepeatAnimation()
    {
        var edge = Camera.Main?.HalfView().x ?? 0;
        // Without the shuffle, the first icon in view would also be picked in place of all icons that are out of view.
        Rng.Shuffle(animations);
        // The search ends at the first icon in view that was not picked lately. If all were picked lately, any icon in view is taken, but
        // not the previous one again.
        Animation? picked = null;
        foreach (var icon in animations)
        {
            if (!icon || MathF.Abs(icon.Transform.Position.x) >= edge) continue;
            if (!picked || icon != recent.LastOrDefault()) picked = icon;
            if (!recent.Contains(icon)) break;
        }
        if (!picked) return null;
        recent.Add(picked);
        if (recent.Count < Math.Min(orderCount, animations.Length)) return picked;
        // Now all icons may be picked again, except the icon that was picked just now.
        recent.Clear();
        recent.Add(picked);
        return picked;
    }

    private static bool Bounce(Animation icon)
    {
        if (icon.GetComponentInParents<BoxCollider>()?.Transform is not { } box) return false;
        // While a finger is down, the icon's button may be changing the same scale.
        if (InputMT.GetMouseButton() || Tweens.Any(box)) return false;
        box.ScaleTo(box.LocalScale * 1.05f, 0.2f).With(Ease.OutExpo).BackAndForth(2);
        return true;
    }

    private static void Play(Animation icon, string clip)
    {
        if (clip == QuietClip)
        {
            icon.Play(clip);
            return;
        }
        // PlayWithSound plays the clip once, whatever the clip's own wrap mode is. Its volume is 0, because the sound is played below, and
        // only while no view covers the map.
        Anim.PlayWithSound(icon.SceneObject, clip, wrap_mode: WrapMode.Once, sound_volume: 0, align_sound: false);
        var isMapInFront = !AppState.instance.isShowUIView && AppState.instance.uiContainer is { Transform.ChildCount: 0 };
        if (!isMapInFront) return;
        // Large icons have the same sounds as small icons.
        var sound = JW_SoundLoader.GetAudioclip("_ICO/" + clip.Replace("_big", ""), out var group);
        Audio.PlaySound(sound, group_name: group);
    }
}
