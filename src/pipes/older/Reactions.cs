/*
 * Reacts to the marks that OnProgressEvent passes to DoOutProgressEvent: one listener plays a clip
 * with its sound, the other enables a chain. Both then call Retire, which may disable or destroy
 * the listener, depending on its flags. OnStart must have found the chain before a mark can start
 * it.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Pipes;

/// <summary>Plays the clip and sound that belong to the mark's sign: "&lt;" forward, "&gt;" backward.</summary>
public abstract class AnimatingListener<TMark> : OneTimeListener<TMark> where TMark : PipeMark
{
    /// <summary>A direction without an entry takes that of <see cref="FlowDirection.None"/>.</summary>
    public bool foneAnimFuzzyLogic = true;
    public Dictionary<FlowDirection, AnimClipItemData?> foneAnim = [];

    protected override void DoOutProgressEvent(TMark evt)
    {
        var direction = evt.isOn ? FlowDirection.Forward : evt.isOff ? FlowDirection.Backward : FlowDirection.None;
        // An entry that is present but null counts as found, so it plays nothing and does not fall
        // back to None.
        if (!foneAnim.TryGetValue(direction, out var entry) && foneAnimFuzzyLogic) entry = foneAnim.GetValueOrDefault(FlowDirection.None);
        if (entry is { animClip: { } clip }) Play(entry, clip);
        Retire();
    }

    private static void Play(AnimClipItemData entry, Clip clip)
    {
        // The source found is kept in the entry, so later marks skip the search through the scene.
        if (!entry.animSource)
            entry.animSource = Array.Find(Search.All<Animation>(), a => a.Any(state => state.Clip.Name == clip.Name))?.SceneObject;
        if (entry.animSource?.GetComponent<Animation>() is not { } animation || animation[clip.Name] is not { } state) return;
        state.Speed = entry.speed;
        animation.Play(clip.Name);
        VnAudioHelper.Play(entry.audioClip, entry.volume, loop: clip.Wrap == WrapMode.Loop, entry.speed);
    }
}

/// <summary>Enables the chain on its own object.</summary>
public abstract class StartingListener<TMark, TChain> : OneTimeListener<TMark> where TMark : PipeMark where TChain : PipeChain
{
    private TChain? subSystem;

    protected override void OnStart() => subSystem = GetComponent<TChain>();

    protected override void DoOutProgressEvent(TMark evt)
    {
        // Without a chain the listener does not retire, so it can still react to a later mark.
        if (!subSystem) return;
        subSystem.Enabled = true;
        Retire();
    }
}
