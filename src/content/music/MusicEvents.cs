namespace Kelvo.ToolKit.Content;

/// <summary>Events on the bus that control the music.</summary>
public static class MusicEvents
{
    /// <summary>Tells that the stored setting of the same name has changed.</summary>
    public const string Enabled = "Omnix/musicEnabled";

    public const string Off = "Omnix/musicOff";
    public const string On = "Omnix/musicOn";
}
