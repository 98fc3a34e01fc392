using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Pauses the background music of a scene while another scene is active.</summary>
public sealed class RestartFonAudio : Script
{
    /// <summary>The build index of the music's scene.</summary>
    public int foneAudioLevel = 1;

    private AudioSource? audio;
    private bool isPaused, wasPlaying;

    protected override void OnUpdate()
    {
        if (!audio) audio = GetComponent<AudioSource>();
        if (!audio) return;
        var away = Scenes.Active?.BuildIndex != foneAudioLevel;
        if (away == isPaused) return;
        isPaused = away;
        if (away)
        {
            wasPlaying = audio.Playing;
            audio.Pause();
        }
        else if (wasPlaying) audio.Play();
    }
}
