namespace Kelvo.ToolKit.Shell;

/// <summary>Turns the scene's sounds down when a view opens, and up again when the last view closes.</summary>
public interface IViewAudioController
{
    void DisableInGameSound(bool reduceToHalfVolume);
    void EnableInGameSound();
}

public sealed class NullViewAudioController : IViewAudioController
{
    public void DisableInGameSound(bool reduceToHalfVolume) { }
    public void EnableInGameSound() { }
}
