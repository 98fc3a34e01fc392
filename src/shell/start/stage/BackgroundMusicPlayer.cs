using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Starts its music when a scene is loaded, and stops it when a scene is unloaded.</summary>
public sealed class BackgroundMusicPlayer : Script
{
    public string ClipPath = "";
    private bool listens;

    protected override void OnEnable()
    {
        // A player that was enabled once goes on listening while it is disabled, for old scenes.
        if (listens) return;
        listens = true;
        Scenes.Loaded += Play;
        Scenes.Unloaded += Stop;
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= Play;
        Scenes.Unloaded -= Stop;
        // When the player's own scene is unloaded, the player is destroyed before Unloaded is raised.
        AudioService.StopAudio(ClipPath);
    }

    private void Play(Scene scene, LoadMode mode)
    {
        AudioService.StopAudio(ClipPath);
        if (AudioService.PlayAudio(ClipPath, loop: true) is { } source) AudioService.RegisterAudioSource(ClipPath, source);
    }

    private void Stop(Scene scene) => AudioService.StopAudio(ClipPath);
}
