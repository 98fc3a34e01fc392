using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Plays the animation clip of a game's icon and the sound that has the name of the clip.</summary>
public sealed class GameIconAnimation : Script, IAnimation
{
    public Renderer? iconMeshRenderer;
    public Animation? animationComponent;

    /// <summary>False during a clip that never ends, because the other icons would wait for ever.</summary>
    public bool IsAnimate =>
        animationComponent is { IsActiveAndEnabled: true, Clip: { } clip }
            && animationComponent[clip.Name] is { Playing: true, IsEndless: false };

    public bool IsVisible
    {
        get
        {
            if (!iconMeshRenderer) EngineConsole.Log($"GameIconAnimation  : {Name} iconMeshRenderer == null ");
            return iconMeshRenderer && iconMeshRenderer.IsVisible;
        }
    }

    public void Animate()
    {
        if (!animationComponent || animationComponent.Clip is not { } clip) return;
        Anim.PlayWithSound(out var sound, animationComponent.SceneObject, clip.Name, align_sound: false);
        // If the build does not contain the sound, the bundle of the language may contain it.
        if (sound == null) Audio.PlaySound(DownloadAudioAssetBundle.LoadAssetFromBundle(tag: "", clip.Name));
    }
}

/// <summary>Belongs to a promo slot. It plays the background clip of the promo that is in the slot.</summary>
public sealed class CrossIconAnimation : Script, IAnimation
{
    public Renderer? iconBackgroundRenderer;

    [NotCopied] public bool IsAnimate { get; private set; }

    public bool IsVisible
    {
        get
        {
            // The promo is below the second child of the slot. It may arrive late, so the search is repeated until the promo is found.
            if (!iconBackgroundRenderer && Transform.ChildCount > 1)
                iconBackgroundRenderer = Transform.GetChild(1).GetComponentInChildren<Renderer>();
            return iconBackgroundRenderer && iconBackgroundRenderer.IsVisible;
        }
    }

    public void Animate()
    {
        if (GetComponentInChildren<PromoAnimationBehaviour>() is not { } promoAnimationController)
        {
            EngineConsole.Log($"CrossIconAnimation : {Name}promoAnimationController == null");
            return;
        }
        // Without manual control, the promo repeats its clip by itself. It would answer a request with an error in the console.
        if (!PromoAnimationBehaviour.IsManual) return;
        IsAnimate = true;
        promoAnimationController.PlayBackgroundClipAsync(() => IsAnimate = false);
    }
}

/// <summary>
/// A food character that plays a random clip when it is pressed. If its default clip repeats, the default clip goes on after that.
/// </summary>
public sealed class FoodAnimation : Script, IAnimation
{
    public List<string> AnimationNames = [];
    public Animation? AnimationComponent;

    private AnimationState? animationState;

    /// <summary>True from the moment when <see cref="Animate"/> stops the default clip until this clip may go on.</summary>
    private bool interrupted;

    /// <summary>False during a clip that never ends, because the other foods would wait for ever.</summary>
    public bool IsAnimate => IsAnswering && animationState is { IsEndless: false };
    public bool IsVisible { get; set; }

    private bool IsAnswering => animationState is { Playing: true };

    public void Animate()
    {
        if (!AnimationComponent)
        {
            Tell($"{Name} AnimationComponent == null ");
            return;
        }
        AnimationComponent.ResetPlayingAnimation();
        interrupted = true;
        if (AnimationNames.Count == 0) Tell($"{Name} AnimationNames == null ");
        else Play(AnimationComponent, Rng.Pick(AnimationNames));
    }

    protected override void OnUpdate()
    {
        if (!interrupted || IsAnswering) return;
        interrupted = false;
        if (AnimationComponent is { Clip.Wrap: WrapMode.Loop or WrapMode.PingPong }) AnimationComponent.Play();
    }

    /// <summary>The map hides what is far from the view. A flower that is hidden during a jump must not stay in the air.</summary>
    protected override void OnDisable()
    {
        if (AnimationComponent && IsAnswering) AnimationComponent.ResetAnimation();
    }

    private static void Tell(string problem) => EngineConsole.Log("FoodAnimation : " + problem);

    /// <summary>The input system calls this method by its name when the character is pressed.</summary>
    private void OnMouseDownMT() => Animate();

    private void Play(Animation animation, string clip)
    {
        animationState = animation[clip];
        if (animationState == null)
        {
            Tell($"gameObject {Name} Haven't animation {clip}");
            return;
        }
        Anim.PlayWithSound(animation.SceneObject, clip, align_sound: false);
        // Each food adds a sound of its own to the usual sound of the clip.
        Audio.PlaySound(JW_SoundLoader.GetAudioclip(animation.SceneObject.Tag + clip));
    }
}
