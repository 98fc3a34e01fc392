using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The intro or the background animation of an icon or banner.</summary>
public interface IPromoAnimationItem
{
    /// <summary>The longest wait for the end of a clip or script, since a downloaded clip or script may never end.</summary>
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
