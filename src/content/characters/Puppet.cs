using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Brings a character to life. Clips beside it move its <see cref="pose"/> and call <see cref="Show"/>; it adds breath and blinks, and
/// places the parts. Being idle is no clip, so a character at rest counts as not playing.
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
    private HiddenEnds? hiddenEnds;
    private Animation? player;
    private AnimationState? playing;

    // The face that a clip asked for, and the movement that it lasts for.
    private Mood acted;
    private AnimationState? actedIn;

    // The blend runs from 0 to 1, from the stance at the last change of movement to the pose.
    private Stance shown, blendFrom;
    private float blend = 1;

    /// <summary>The face that can be seen.</summary>
    public Mood ShownMood => actedIn is { Playing: true } ? acted : mood;

    /// <summary>Plays a movement from its start, without sound. The result is false for an unknown name.</summary>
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
        // The generic Enum.Parse would be compiled only now, in the middle of the first movement, and delay it.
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
        var stance = idling.Over(shown, lively, resting: playing == null);
        skeleton!.Place(stance);
        face!.Show(ShownMood, stance, ShownMood == Mood.Asleep ? 1 : idling.EyesOpen);
        hiddenEnds!.FollowFade();
    }

    /// <summary>A movement that has ended or is broken off leaves nothing behind; one that is held at a moment keeps its pose.</summary>
    private void FollowMovement()
    {
        var before = playing;
        var now = FindPlaying();
        if (now == before) return;
        playing = now;
        if (actedIn != now) actedIn = null;
        // Stopping takes a movement back to its start. One that stands elsewhere is held, and keeps its pose.
        if (now == null && before!.Time != 0) return;
        blendFrom = shown;
        blend = 0;
        // In this frame the new clip has started from the pose that the old one left. It now starts again from none.
        pose = default;
        if (player) player.Sample();
    }

    private AnimationState? FindPlaying()
    {
        if (playing is { Playing: true }) return playing;
        if (!player || !player.IsPlaying) return null;
        for (var i = 0; i < player.ClipCount; i++)
            if (player[i].Playing) return player[i];
        return null;
    }
}
