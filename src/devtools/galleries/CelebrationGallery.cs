using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Plays the variants of the celebration one after the other, without end.</summary>
public sealed class CelebrationGallery : Script
{
    /// <summary>How many celebrations have ended.</summary>
    public int played;

    protected override void OnStart() => CallLater(() => Celebration.Play(PlayNext, variant: 0), 0.1f);

    private void PlayNext()
    {
        played++;
        CallLater(() => Celebration.Play(PlayNext), 0.3f);
    }
}
