using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Pipes;

// What listeners share that react: they retire after their first reaction, unless told otherwise.
public abstract partial class FlowListener<TMark>
{
    [Authored] private bool _autoDisable = true, _autoDestroy, _fsmAutoEnable;

    /// <summary>Switching it on switches <see cref="autoDestroy"/> off, and the other way round.</summary>
    public bool autoDisable
    {
        get => _autoDisable;
        set
        {
            if (value != _autoDisable) SetFlags(value, _autoDestroy && !value);
        }
    }

    public bool autoDestroy
    {
        get => _autoDestroy;
        set
        {
            // A stored scene may have this flag or autoDisable on beside fsmAutoEnable. Even an unchanged value then clears both.
            if (value != _autoDestroy || _fsmAutoEnable) SetFlags(_autoDisable && !value, value);
        }
    }

    /// <summary>While it is set, the other two stay off.</summary>
    public bool fsmAutoEnable
    {
        get => _fsmAutoEnable;
        set
        {
            if (value == _fsmAutoEnable) return;
            _fsmAutoEnable = value;
            SetFlags(_autoDisable, _autoDestroy);
        }
    }

    protected void Retire()
    {
        if (_autoDisable) Enabled = false;
        else if (_autoDestroy) Destroy(this);
    }

    /// <summary>Plays the clip and sound that belong to the mark's sign: "&lt;" forward, "&gt;" backward.</summary>
    /// <param name="orNone">A direction without an entry takes that of <see cref="FlowDirection.None"/>.</param>
    protected static void Play(Dictionary<FlowDirection, AnimClipItemData?> entries, TMark evt, bool orNone)
    {
        if (!entries.TryGetValue(DirectionOf(evt), out var entry) && orNone) entry = entries.GetValueOrDefault(FlowDirection.None);
        if (entry is not { animClip: { } clip }) return;
        // An entry without a source takes the first object in the scene that has the clip.
        if (!entry.animSource)
            entry.animSource = Array.Find(Search.All<Animation>(), a => a.Any(state => state.Clip.Name == clip.Name))?.SceneObject;
        if (entry.animSource?.GetComponent<Animation>() is not { } animation) return;
        if (animation[clip.Name] is not { } state) return;
        state.Speed = entry.speed;
        animation.Play(clip.Name);
        VnAudioHelper.Play(entry.audioClip, entry.volume, loop: clip.Wrap == WrapMode.Loop, entry.speed);
    }

    private static FlowDirection DirectionOf(TMark mark)
    {
        if (mark.isOn) return FlowDirection.Forward;
        return mark.isOff ? FlowDirection.Backward : FlowDirection.None;
    }

    private void SetFlags(bool disable, bool destroy)
    {
        _autoDisable = disable && !_fsmAutoEnable;
        _autoDestroy = destroy && !_fsmAutoEnable;
    }
}
