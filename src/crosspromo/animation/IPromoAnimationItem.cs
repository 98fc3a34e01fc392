using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>One playable part of a promo's animation.</summary>
public interface IPromoAnimationItem
{
    /// <summary>The maps wait for a clip or script to end. A downloaded one may never do so, so the wait is over after this time.</summary>
    private const float LongestSeconds = 30;

    bool isPlaying { get; }

    void SetFirstFrame();
    void Stop();
    void OnDestroy();
    IEnumerator SetFirstFrameAsync();
    IEnumerator PlayAsync();

    internal static Wait While(Func<bool> running)
    {
        var end = Time.Now + LongestSeconds;
        return Wait.While(() => Time.Now < end && running());
    }
}
