using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Plays sounds when an animator enters and leaves a state. The paths are full asset paths.</summary>
public class AudioPlayerStateBehaviour : AnimatorBehaviour
{
    public List<string> EnterClipPaths = [];
    public List<string> ExitClipPaths = [];

    public override void OnEnter(Animator animator) => Play(EnterClipPaths);

    public override void OnLeave(Animator animator) => Play(ExitClipPaths);

    private static void Play(List<string> paths)
    {
        foreach (var path in paths) AudioService.PlayAudio(path);
    }
}
