namespace Kelvo.ToolKit.FoodMap;

/// <summary>Switches that are kept in memory only and change no sound.</summary>
public sealed class SoundMasterMock : ISoundMaster
{
    public bool MusicEnabled { get; set; }
    public bool SoundEnabled { get; set; }
}
