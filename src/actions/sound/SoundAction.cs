using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>An action that starts a sound and may wait until the sound is over. Leaving the state does not stop the sound.</summary>
public abstract class SoundAction : MachineAction
{
    /// <summary>The global variable with an object that outlives the scenes.</summary>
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

    /// <summary>With <paramref name="wait"/>, finishes when the source stops. Otherwise, or without a source, finishes at once.</summary>
    protected void FinishWith(AudioSource? source, bool wait)
    {
        awaited = source;
        endEvent = null;
        // No time is left, so Update finishes the action as soon as the source stops.
        secondsLeft = -1;
        // A sound with the speed 0 stands still and would never stop.
        if (!source || !wait || source.Pitch == 0) Finish();
    }

    /// <summary>Sends the event and finishes when the seconds have passed. With 0 seconds, this happens in the next frame.</summary>
    protected void FinishAfter(float seconds, string? sendEvent)
    {
        awaited = null;
        endEvent = sendEvent;
        // With 0 seconds, the next frame finishes the action even while the game's time stands still.
        secondsLeft = seconds > 0 ? seconds : -1;
    }

    /// <summary>Works like <see cref="FinishAfter"/>, but finishes at once when there is no event to send.</summary>
    protected void ReportAfter(float seconds, string? sendEvent)
    {
        if (string.IsNullOrEmpty(sendEvent)) Finish();
        else FinishAfter(seconds, sendEvent);
    }

    /// <summary>
    /// Plays a clip that goes on when the scene changes. The sound has an object of its own, which is destroyed when the clip is over. The
    /// keeper is an object that outlives the scene. If there is a keeper, the sound's object lies below the keeper.
    /// </summary>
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
