using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Pipes;

// Shared by the listeners that react to marks. Unless autoDisable is switched off, a listener disables itself after its first reaction.
public abstract partial class FlowListener<TMark>
{
    [Authored] private bool _autoDisable = true, _autoDestroy, _fsmAutoEnable;

    /// <summary>While this is on, neither <see cref="autoDisable"/> nor <see cref="autoDestroy"/> can be switched on.</summary>
    public bool fsmAutoEnable
    {
        get => _fsmAutoEnable;
        set
        {
            if (value == _fsmAutoEnable) return;
            _fsmAutoEnable = value;
            if (value) SwitchBothOff();
        }
    }

    /// <summary>
    /// Switching autoDisable on switches <see cref="autoDestroy"/> off, and switching autoDestroy on switches autoDisable off.
    /// </summary>
    public bool autoDisable
    {
        get => _autoDisable;
        set
        {
            if (value == _autoDisable) return;
            _autoDisable = value;
            if (value) _autoDestroy = false;
            if (_fsmAutoEnable) SwitchBothOff();
        }
    }

    public bool autoDestroy
    {
        get => _autoDestroy;
        set
        {
            // A scene file can switch on all three flags together. Setting autoDestroy, even to its old value, then switches both off.
            if (value == _autoDestroy && !_fsmAutoEnable) return;
            _autoDestroy = value;
            if (value) _autoDisable = false;
            if (_fsmAutoEnable) SwitchBothOff();
        }
    }

    protected void Retire()
    {
        if (_autoDisable) Enabled = false;
        else if (_autoDestroy) Destroy(this);
    }

    /// <summary>Plays the clip and the sound for the mark's direction.</summary>
    /// <param name="noneIsDefault">A direction without an entry uses the entry of <see cref="FlowDirection.None"/>.</param>
    protected static void Play(Dictionary<FlowDirection, AnimClipItemData?> entries, TMark evt, bool noneIsDefault)
    {
        if (!entries.TryGetValue(DirectionOf(evt), out var entry) && noneIsDefault) entry = entries.GetValueOrDefault(FlowDirection.None);
        if (entry is not { animClip: { } clip }) return;
        // An entry without a source takes the first object in the scene that has the clip.
        if (!entry.animSource)
            entry.animSource = Array.Find(Search.All<Animation>(), a => a.Any(state => state.Clip.Name == clip.Name))?.SceneObject;
        if (entry.animSource?.GetComponent<Animation>() is not { } animation) return;
        if (animation[clip.Name] is not { } state) return;
        state.Speed = entry.speed;
        // At rest, a clip that plays backwards begins at its end. A clip that is still playing turns around where it is.
        if (state is { Playing: false, Speed: < 0 }) state.Time = state.Length;
        animation.Play(clip.Name);
        VnAudioHelper.Play(entry.audioClip, entry.volume, loop: clip.Wrap == WrapMode.Loop, entry.speed);
    }

    private static FlowDirection DirectionOf(TMark mark)
    {
        if (mark.isOn) return FlowDirection.Forward;
        return mark.isOff ? FlowDirection.Backward : FlowDirection.None;
    }

    private void SwitchBothOff()
    {
        _autoDisable = false;
        _autoDestroy = false;
    }
}
