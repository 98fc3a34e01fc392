using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Content;

/// <summary>The sounds that the sound manager plays, oldest first. Audio sources in the scene are not included.</summary>
public static class PlayingSounds
{
    // A marked source was stopped, but is still on the object until the end of the frame.
    public static IEnumerable<AudioSource> All =>
        AudioController.Instance?.GetComponents<AudioSource>().Where(source => !source.IsMarked && source.Clip) ?? [];

    public static IEnumerable<AudioSource> Named(string? clipName) => All.Where(source => source.Clip!.Name == clipName);

    public static void Stop(string? clipName) => Stop(Named(clipName));

    public static void Stop(IEnumerable<AudioSource> sources)
    {
        foreach (var source in sources)
        {
            source.Stop();
            EngineObject.Destroy(source);
        }
    }

    /// <summary>
    /// Finds a clip with <see cref="JW_SoundLoader"/> and plays the clip in its mixer group. Returns null for an unknown name.
    /// </summary>
    public static AudioController.Sound? Play(string? clipName, float volume = 1, float speed = 1, bool loop = false)
    {
        var clip = JW_SoundLoader.GetAudioclip(clipName, out var group);
        return Audio.PlaySound(clip, volume, speed, loop: loop, group_name: group);
    }
}
