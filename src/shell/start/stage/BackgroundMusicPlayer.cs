using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Plays music from the moment a scene is loaded until one is unloaded.</summary>
public sealed class BackgroundMusicPlayer : Script
{
    public string ClipPath = "";
    private bool listens;

    protected override void OnEnable()
    {
        if (listens) return;
        listens = true;
        Scenes.Loaded += Play;
        Scenes.Unloaded += Stop;
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= Play;
        Scenes.Unloaded -= Stop;
        // The unloading of its own scene is announced only after this.
        AudioService.StopAudio(ClipPath);
    }

    private void Play(Scene scene, LoadMode mode)
    {
        AudioService.StopAudio(ClipPath);
        if (AudioService.PlayAudio(ClipPath, loop: true) is { } source) AudioService.RegisterAudioSource(ClipPath, source);
    }

    private void Stop(Scene scene) => AudioService.StopAudio(ClipPath);
}
