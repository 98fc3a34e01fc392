using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Brings a character to life. The animation clips of the same object change <see cref="pose"/> and call <see cref="Show"/>. The puppet
/// adds breath and blinks, and places the parts of the body. An idle character breathes and blinks without a clip.
/// </summary>
public sealed class Puppet : Component
{
    private const float BlendSeconds = 0.14f;

    [NotCopied] public Stance pose;

    /// <summary>The face between movements.</summary>
    public Mood mood;

    /// <summary>Breathes, blinks and glances about.</summary>
    public bool lively = true;

    private readonly Idling idling = new();
    private Skeleton? skeleton;
    private FaceParts? face;
    private Animation? player;
    private AnimationState? playing;

    // The time in the playing movement when the last frame was drawn.
    private float playedTo;

    // The ends of the limbs lie behind the body, and must not show through when the body is faded.
    private HiddenEnds? hiddenEnds;

    // The face that a clip has asked for, and the movement of that clip. The face lasts until the movement ends.
    private Mood acted;
    private AnimationState? actedIn;

    // After a change of movement, the shown stance goes from blendFrom to the pose while blend goes from 0 to 1.
    private Stance shown, blendFrom;
    private float blend = 1;

    /// <summary>The face that the character shows now.</summary>
    public Mood ShownMood => actedIn is { Playing: true } ? acted : mood;

    /// <summary>Whether the character is busy with a movement that repeats itself, such as a dance.</summary>
    public bool IsLooping => FindPlaying() is { Clip.Wrap: WrapMode.Loop };

    /// <summary>Plays a movement from its start. The result is false for an unknown name.</summary>
    public bool Play(string movement)
    {
        if (GetComponent<Animation>() is not { } animation || animation[movement] is not { } state) return false;
        state.Time = 0;
        state.Speed = 1;
        state.Wrap = state.Clip.Wrap;
        return animation.Play(movement);
    }

    /// <summary>Clips call this to show the face of a <see cref="Mood"/> until the movement ends.</summary>
    public void Show(string name)
    {
        // The generic Enum.Parse is compiled for each type at its first call, which would delay the first movement.
        acted = (Mood)Enum.Parse(typeof(Mood), name);
        actedIn = FindPlaying();
    }

    public void Blink() => idling.Blink();

    /// <summary>Finds the parts anew, after some were added.</summary>
    public void Bind()
    {
        face?.Release();
        skeleton = new(Transform);
        face = new(Transform);
        hiddenEnds = new(Transform);
        player = GetComponent<Animation>();
    }

    protected override void OnWake() => Bind();

    protected override void OnDestroy() => face?.Release();

    protected override void OnLateUpdate()
    {
        FollowMovement();
        blend = MathF.Min(1, blend + Time.Delta / BlendSeconds);
        shown = Stance.Lerp(blendFrom, pose, blend);
        var stance = idling.AddTo(shown, lively, resting: playing == null);
        KeepThickness();
        skeleton!.Place(stance);
        LiftTouch(stance);
        // The face of a sleeper is drawn with shut lids, so this face does not blink.
        var eyesOpen = ShownMood == Mood.Asleep ? 1 : idling.EyesOpen;
        face!.Show(ShownMood, stance, eyesOpen);
        hiddenEnds!.FollowFade();
    }

    /// <summary>
    /// Some layouts scale a character almost flat. All its parts would then lie at the same depth, and its limbs in front of its body.
    /// </summary>
    private void KeepThickness()
    {
        if (Transform.Parent is not { LocalScale.z: not 0 } root) return;
        var thickness = MathF.Max(1, MathF.Abs(root.LocalScale.x / root.LocalScale.z));
        Transform.LocalScale = Transform.LocalScale with { z = thickness };
    }

    /// <summary>During a jump the collider stays on the ground, but a finger also touches the body in the air.</summary>
    private void LiftTouch(in Stance stance)
    {
        if (GetComponentInParents<Character>()?.GetComponent<Collider2D>() is not { } area) return;
        area.Leap = Transform.TransformVector(new(stance.shift, stance.hop));
    }

    /// <summary>
    /// Notices when another movement begins, when the same one begins anew, or when it ends. Then starts to blend to the new pose.
    /// </summary>
    private void FollowMovement()
    {
        var before = playing;
        var now = FindPlaying();
        var beganAnew = now is { Speed: > 0 } && now.Time < playedTo;
        playedTo = now?.Time ?? 0;
        if (now == before && !beganAnew) return;
        playing = now;
        // The new movement may have called Show already. Only the face of an older movement ends here.
        if (actedIn != now) actedIn = null;
        // A character that was halted in the middle of a movement keeps its pose.
        if (now == null && WasHalted(before!)) return;
        blendFrom = shown;
        blend = 0;
        // A clip sets only some values of the pose. All others would still come from the old clip, so the pose is cleared, and the new clip
        // sets its values again.
        pose = default;
        if (player) player.Sample();
    }

    /// <summary>A movement that has ended goes back to time 0. A movement that was halted on the way keeps its time.</summary>
    private static bool WasHalted(AnimationState movement) => movement.Time != 0;

    private AnimationState? FindPlaying()
    {
        if (playing is { Playing: true }) return playing;
        if (!player || !player.IsPlaying) return null;
        for (var i = 0; i < player.ClipCount; i++)
            if (player[i].Playing) return player[i];
        return null;
    }
}
