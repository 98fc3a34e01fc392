using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Background music that pauses while another scene than its own is active.</summary>
public sealed class RestartFonAudio : Script
{
    /// <summary>Build index of the music's scene.</summary>
    public int foneAudioLevel = 1;

    private AudioSource? _audio;
    private bool _statePause, _statePrevPlaying;

    protected override void OnWake() => _audio = GetComponent<AudioSource>();

    protected override void OnUpdate()
    {
        if (!_audio)
        {
            _audio = GetComponent<AudioSource>();
            return;
        }
        var away = Scenes.Active?.BuildIndex != foneAudioLevel;
        if (away == _statePause) return;
        _statePause = away;
        if (away)
        {
            _statePrevPlaying = _audio.Playing;
            _audio.Pause();
        }
        else if (_statePrevPlaying) _audio.Play();
    }
}
