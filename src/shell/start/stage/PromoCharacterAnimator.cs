using Kelvo.Engine;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Animates the character that greets the user on the start screen.</summary>
public sealed class PromoCharacterAnimator : Script
{
    public Animator Animator = null!;
    public SkinnedMeshRenderer? CharacterMesh;
    public string TriggerName = "", DefaultStateName = "";
    public float PlayDelay;

    /// <summary>The seconds until the greeting, or null when there is none to come.</summary>
    private float? untilGreeting;
    private Camera? mainCamera;

    static PromoCharacterAnimator() => Statics.OnReset(() => IsPlayedOnFirstAppear = false);

    /// <summary>Set when the first start screen of a run closes. On later start screens the characters are silent.</summary>
    public static bool IsPlayedOnFirstAppear { get; private set; }

    public bool IsEnabled => RemotesData.UI.IsStartScreenCharactersEnabled.Value;

    /// <summary>True from <see cref="Play"/> until <see cref="Reset"/>, even after the animation has ended.</summary>
    [NotCopied] public bool IsPlaying { get; private set; }

    /// <summary>Plays once, and again only after <see cref="Reset"/>.</summary>
    public void Play()
    {
        if (!IsEnabled || IsPlaying) return;
        IsPlaying = true;
        untilGreeting = PlayDelay;
    }

    public void Reset()
    {
        IsPlaying = false;
        untilGreeting = null;
        Animator.Play(DefaultStateName);
    }

    public bool IsInCameraView()
    {
        if (!mainCamera) mainCamera = Camera.Main;
        return mainCamera && CharacterMesh && mainCamera.Sees(CharacterMesh.Bounds);
    }

    /// <summary>While the character is hidden, the time stands still, so nobody misses the greeting.</summary>
    protected override void OnUpdate()
    {
        if (untilGreeting == null) return;
        untilGreeting -= Time.Delta;
        if (untilGreeting > 0) return;
        untilGreeting = null;
        Animator.SetTrigger(TriggerName);
    }

    protected override void OnDestroy() => IsPlayedOnFirstAppear = true;
}

/// <summary>
/// Plays the sounds of the character's states and lets its <see cref="Speaker"/> speak, but only on the first start screen of a run.
/// </summary>
public sealed class PromoCharacterStateBehaviour : AudioPlayerStateBehaviour
{
    public override void OnEnter(Animator animator)
    {
        if (PromoCharacterAnimator.IsPlayedOnFirstAppear) return;
        base.OnEnter(animator);
        animator.GetComponent<Speaker>()?.Say();
    }

    public override void OnLeave(Animator animator)
    {
        if (!PromoCharacterAnimator.IsPlayedOnFirstAppear) base.OnLeave(animator);
    }
}
