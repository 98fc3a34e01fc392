using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>An action that starts a sound and may hold its state until that is over. The sound outlives the state.</summary>
public abstract class SoundAction : MachineAction
{
    protected const string MigrationObject = "Omnix/MigrationObject";

    private AudioSource? awaited;
    private string? endEvent;
    private float secondsLeft;

    public override void Update()
    {
        if (awaited && awaited.Playing) return;
        secondsLeft -= Time.Delta;
        if (secondsLeft >= 0) return;
        Send(endEvent);
        Finish();
    }

    /// <summary>Finishes when the source stops; at once without one, or when nobody wants to wait.</summary>
    protected void FinishWith(AudioSource? source, bool wait)
    {
        awaited = source;
        endEvent = null;
        secondsLeft = -1;
        if (!source || !wait) Finish();
    }

    /// <summary>Sends the event and finishes once the seconds have passed; with 0 in the next frame.</summary>
    protected void FinishAfter(float seconds, string? sendEvent)
    {
        awaited = null;
        endEvent = sendEvent;
        secondsLeft = seconds;
    }

    /// <summary>Waits only when there is an event to send afterwards.</summary>
    protected void ReportAfter(float seconds, string? sendEvent)
    {
        if (string.IsNullOrEmpty(sendEvent)) Finish();
        else FinishAfter(seconds, sendEvent);
    }

    /// <summary>The sound plays on an object of its own that outlives the scene and goes when the clip is over.</summary>
    protected static AudioSource PlayAcrossScenes(AudioClip clip, string group, SceneObject? keeper)
    {
        var holder = new SceneObject($"Audio:{clip.Name}");
        if (keeper) holder.Transform.SetParent(keeper.Transform);
        else Scenes.Keep(holder);
        var source = holder.AddComponent<AudioSource>();
        source.Clip = clip;
        source.Group = VornAudioMixer.GetGroup(group);
        source.Play();
        holder.AddComponent<Omnix_DestroyOneShotAudio>();
        return source;
    }

    protected static SceneObject? GlobalObject(string name) => Globals.Find(name)?.Boxed as SceneObject;
}
