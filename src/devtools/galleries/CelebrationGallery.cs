using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Plays the variants of the celebration one after the other, without end.</summary>
public sealed class CelebrationGallery : Script
{
    /// <summary>How many celebrations have ended.</summary>
    public int played;

    // The first call names the first variant. Each later call names none, so Celebration takes the next variant.
    protected override void OnStart() => CallLater(() => Celebration.Play(PlayNext, variant: 0), 0.1f);

    private void PlayNext()
    {
        played++;
        CallLater(() => Celebration.Play(PlayNext), 0.3f);
    }
}
