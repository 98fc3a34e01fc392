using System.Collections;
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

    private Routine? playing;
    private Camera? mainCamera;

    static PromoCharacterAnimator() => Statics.OnReset(() => IsPlayedOnFirstAppear = false);

    /// <summary>Set when the first start screen of a run closes. On later start screens the characters are silent.</summary>
    public static bool IsPlayedOnFirstAppear { get; private set; }

    [NotCopied] public bool IsEnabled { get; private set; }

    /// <summary>True from <see cref="Play"/> until <see cref="Reset"/>, even after the animation has ended.</summary>
    [NotCopied] public bool IsPlaying { get; private set; }

    /// <summary>Plays once, and again only after <see cref="Reset"/>.</summary>
    public void Play()
    {
        if (!IsEnabled || playing != null) return;
        playing = StartRoutine(Begin());
        IsPlaying = true;
    }

    public void Reset()
    {
        playing?.Stop();
        playing = null;
        IsPlaying = false;
        Animator.Play(DefaultStateName);
    }

    public bool IsInCameraView()
    {
        if (!mainCamera) mainCamera = Camera.Main;
        return mainCamera && CharacterMesh && mainCamera.Sees(CharacterMesh.Bounds);
    }

    protected override void OnWake() => IsEnabled = RemotesData.UI.IsStartScreenCharactersEnabled.Value;
    protected override void OnDestroy() => IsPlayedOnFirstAppear = true;

    private IEnumerator Begin()
    {
        yield return Wait.Seconds(PlayDelay);
        Animator.SetTrigger(TriggerName);
    }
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
