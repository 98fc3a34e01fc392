using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>One playable part of a promo's animation.</summary>
public interface IPromoAnimationItem
{
    /// <summary>A downloaded clip or script may never end, and the maps wait for it.</summary>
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
