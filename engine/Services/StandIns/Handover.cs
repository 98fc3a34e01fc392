namespace Kelvo.Engine;

/// <summary>
/// Takes what a phone hands to other apps or to windows of its own. A desktop puts it on the clipboard, or has no such thing.
/// </summary>
public static class Handover
{
    private static readonly HashSet<string> Told = [];

    static Handover() => Statics.OnReset(Told.Clear);

    /// <summary>
    /// Stands for the share sheet, the review prompt and the mail to support. The note tells the player what to do with the text.
    /// </summary>
    public static void Text(string text, string note = "The text is on the clipboard now")
    {
        Device.Clipboard = text;
        ScreenNote.Show(note);
    }

    /// <summary>
    /// Stands for services that there are only on phones, such as "attribution". Each is reported once; callers go on without it.
    /// </summary>
    public static void Missing(string service)
    {
        if (Told.Add(service)) EngineConsole.Log($"{service}: not available");
    }
}
