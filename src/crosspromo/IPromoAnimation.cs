namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The component that animates a promo icon.</summary>
public interface IPromoAnimation
{
    bool IsPlaying { get; }

    /// <summary>Calls back when the clip has ended.</summary>
    void PlayBackgroundClipAsync(Action? ended);
}
