namespace Kelvo.ToolKit.Content;

/// <summary>What the event bus tells the music.</summary>
public static class MusicEvents
{
    /// <summary>The stored switch of this name has changed.</summary>
    public const string Enabled = "Omnix/musicEnabled";

    public const string Off = "Omnix/musicOff";
    public const string On = "Omnix/musicOn";
}
