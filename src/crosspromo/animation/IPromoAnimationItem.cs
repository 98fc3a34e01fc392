using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The intro or the background animation of an icon or banner.</summary>
public interface IPromoAnimationItem
{
    /// <summary>The longest wait for the end of an animation, since a downloaded loop or script may never end.</summary>
    private const float LongestSeconds = 30;

    bool isPlaying { get; }

    /// <summary>The seconds of one run, or 0 for a script, whose length nobody knows.</summary>
    float Length => 0;

    void SetFirstFrame();
    void Stop();
    void OnDestroy();
    IEnumerator SetFirstFrameAsync();
    IEnumerator PlayAsync();

    /// <summary>Waits while the animation runs. A long clip may come to its end.</summary>
    internal static Wait While(Func<bool> running, float length = 0)
    {
        var end = Time.Now + Math.Max(LongestSeconds, length);
        return Wait.While(() => Time.Now < end && running());
    }
}
