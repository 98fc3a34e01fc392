namespace Kelvo.ToolKit.Shell;

/// <summary>What becomes of the scene's sounds while views are open.</summary>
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
