using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Ends the sounds of a looping animation together with it. The animation may go on long after the state that started it was left.
/// </summary>
internal sealed class LoopSounds : Script
{
    private Animation? player;
    private string clip = "";
    private AudioController.Sound?[] sounds = [];

    public void Begin(Animation loopingPlayer, string loopingClip, params AudioController.Sound?[] loopingSounds)
    {
        player = loopingPlayer;
        clip = loopingClip;
        sounds = loopingSounds;
    }

    public void End()
    {
        foreach (var sound in sounds) sound?.Destroy();
        sounds = [];
    }

    protected override void OnUpdate()
    {
        if (!player || !player.IsPlayingState(clip)) End();
    }

    protected override void OnDisable() => End();
}
