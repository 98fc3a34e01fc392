namespace Kelvo.ToolKit.Content;

/// <summary>The events on the bus that control the music, and the stored setting for it.</summary>
public static class MusicEvents
{
    /// <summary>The stored setting. It is 1 when the music is on, and 0 when it is off.</summary>
    public const string Setting = "Omnix/musicEnabled";

    /// <summary>The event that tells that the setting has changed. It has the same name as the setting.</summary>
    public const string Enabled = Setting;

    public const string Off = "Omnix/musicOff";
    public const string On = "Omnix/musicOn";
}
