using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>A thing by the road that acts as its <see cref="Habit"/> says.</summary>
public sealed class RoadsideThing
{
    private readonly SceneObject go;
    private readonly Habit habit;
    private readonly Animation? looping;

    /// <summary>The animations of all common acts. While one of them plays, the thing does not react to the passing car.</summary>
    private readonly Animation[] commonParts;
    private Animation? anim;
    private Habit.Act? next;
    private SceneObject? scenarioGOClone;
    private bool tapEndsStory;

    /// <summary>Seconds until the loop may begin.</summary>
    private float timeAnim = 2;

    /// <summary>True when the thing has reacted to the passing car, until the thing comes from the right again.</summary>
    private bool idleAnimPlayed;

    /// <summary>
    /// The thing comes from the right. Left of this x, it reacts to the passing car with an act. A number of pixels serves as a place in
    /// the world, for old scenes. On a large screen that would lie outside the view, so there the view's edge counts.
    /// </summary>
    private static float PlayPointX => MathF.Min(2 * Screen.Width / 3, Camera.Main?.HalfWidth ?? float.MaxValue);

    public RoadsideThing(SceneObject go, Habit habit)
    {
        this.go = go;
        this.habit = habit;
        commonParts = [.. habit.Common.SelectMany(act => new[] { act, act.With }).Select(AnimationOf).OfType<Animation>()];
        looping = AnimationOf(habit.Loop);
        // An act without a clip is a story. Its object stays hidden, and only copies of the object are shown.
        var acts = habit.Special.Concat(habit.Common).Append(habit.Endless);
        foreach (var act in acts)
            if (act is { Clip: null }) PartOf(act)?.SetActive(false);
    }

    /// <summary>True when a sound was missing in the last <see cref="Update"/>.</summary>
    public bool LacksSound { get; private set; }

    public void Update()
    {
        LacksSound = false;
        timeAnim -= Time.Delta;
        if (go.Transform.Position.x >= PlayPointX) idleAnimPlayed = false;
        if (scenarioGOClone) WatchStory();
        else if (next != null) AwaitNext();
        else Begin();
    }

    /// <summary>Begins an act if there is a reason for one. This is only called when no story is told and no next act waits.</summary>
    private void Begin()
    {
        // An endless story begins again each time it has ended.
        if (habit.Endless != null) Play(habit.Endless);
        else if (habit.Special.Length > 0 && IsTapped()) Play(Rng.Pick(habit.Special));
        else if (looping && !looping.IsPlaying && timeAnim <= 0) Play(habit.Loop!);
        else if (habit.Common.Length > 0 && IsPassing()) Pass();
    }

    private void WatchStory()
    {
        var brokenOff = tapEndsStory && IsTapped();
        // The copy switches itself off when the story has ended.
        if (brokenOff || !scenarioGOClone!.ActiveSelf) EngineObject.Destroy(scenarioGOClone);
        if (brokenOff) Play(Rng.Pick(habit.Special));
    }

    private void AwaitNext()
    {
        if (!anim || !anim.IsPlaying) Play(next!);
    }

    private bool IsTapped()
    {
        if (!InputMT.GetMouseButtonDown()) return false;
        var touched = InputMT.Raycast(InputMT.mousePosition);
        return habit.OwnTapsOnly ? touched == go : touched?.Name == go.Name;
    }

    private bool IsPassing() =>
        !idleAnimPlayed && go.Transform.Position.x < PlayPointX && !Array.Exists(commonParts, static part => part.IsPlaying);

    private void Pass()
    {
        idleAnimPlayed = true;
        // Each habit that has common acts also has special acts, so neither list is empty here.
        var isRare = !habit.SpecialOnlyAtTap && Rng.Range(0, 20) == 0;
        var acts = isRare ? habit.Special : habit.Common;
        Play(Rng.Pick(acts));
    }

    private void Play(Habit.Act act)
    {
        // Play sets anim and next. Their values must come from this act in the end, so act.With is played first.
        if (act.With != null) Play(act.With);
        if (act.Sound != null) PlaySound(act.Sound);
        anim = AnimationOf(act);
        next = act.Next;
        if (act.Clip == null)
        {
            Tell(act);
            return;
        }
        if (!anim) return;
        var plays = anim.Play(act.Clip);
        if (plays && act.PingPong) anim[act.Clip]!.Wrap = WrapMode.PingPong;
    }

    private void Tell(Habit.Act story)
    {
        if (PartOf(story) is not { } original) return;
        scenarioGOClone = EngineObject.Clone(original, original.Transform.Parent!);
        tapEndsStory = story.TapEnds;
        scenarioGOClone.SetActive(true);
    }

    private void PlaySound(string name)
    {
        var clip = JW_SoundLoader.GetAudioclip("GAMES/ISLAND_CAR/" + name, out var group);
        if (clip) Audio.PlaySound(clip, group_name: group);
        else LacksSound = true;
    }

    private SceneObject? PartOf(Habit.Act act) => act.Part == Habit.Itself ? go : go.Transform.FindDeepChild(act.Part)?.SceneObject;
    private Animation? AnimationOf(Habit.Act? act) => act?.Clip == null ? null : PartOf(act)?.GetComponent<Animation>();
}
