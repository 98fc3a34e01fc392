using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches on whether the sound manager has a sound of a given name. A paused sound counts too.</summary>
public sealed class JW_IsAudioPlaying : MachineAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar owner = new();
    public Var<string> SoundName = "";
    public string? hasSound, hasNoSound;

    public override void Enter()
    {
        Send(PlayingSounds.Named(SoundName.Value).Any() ? hasSound : hasNoSound);
        Finish();
    }
}

/// <summary>Sends an event in each frame in which an object's audio source is silent or missing. The action never finishes.</summary>
public sealed class JW_IsAudioPlayingOnGO : MachineAction
{
    public OwnerVar owner = new();
    public string? NotPlaying;

    private AudioSource? source;

    public override void Enter()
    {
        source = owner.Get<AudioSource>();
        Update();
    }

    public override void Update()
    {
        if (!source || !source.Playing) Send(NotPlaying);
    }
}

/// <summary>Destroys an object whose audio source is silent now.</summary>
public sealed class JD1_IsAudioPlaying : MachineAction
{
    public OwnerVar owner = new();

    public override void Enter()
    {
        if (owner.Get<AudioSource>() is not { } source) Log.Warning("There is no audio source");
        else if (!source.Playing) EngineObject.Destroy(source.SceneObject);
        Finish();
    }
}

/// <summary>Waits until an object's audio source is silent, then destroys the object.</summary>
public sealed class JD2_IsAudioPlaying : MachineAction
{
    public OwnerVar owner = new();

    private AudioSource? source;

    public override void Enter()
    {
        source = owner.Get<AudioSource>();
        if (source) return;
        Log.Warning("There is no audio source");
        Finish();
    }

    public override void Update()
    {
        if (source && source.Playing) return;
        if (source) EngineObject.Destroy(source.SceneObject);
        Finish();
    }
}

/// <summary>Branches, once or every frame, on whether a sound of a given name is playing. A paused sound does not count.</summary>
public sealed class ZJ_SoundIsPlaying : MachineAction
{
    public Var<string> SoundName = new();
    public Var<bool> evryFrame = false;
    public string? isPlaying, isNotPlaying;

    public override void Enter()
    {
        Update();
        if (!evryFrame.Value) Finish();
    }

    public override void Update()
    {
        if (!SoundName.Bound) return;
        Send(AudioController.Plays(SoundName.Value) ? isPlaying : isNotPlaying);

        // Without an event for silence, the action finishes as soon as the game has no sounds at all.
        if (string.IsNullOrEmpty(isNotPlaying) && AudioController.SoundsCount == 0) Finish();
    }
}
