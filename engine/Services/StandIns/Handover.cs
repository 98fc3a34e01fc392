namespace Kelvo.Engine;

/// <summary>Stands in for features of a phone that a desktop does not have, such as the share sheet.</summary>
public static class Handover
{
    private static readonly HashSet<string> Told = [];

    static Handover() => Statics.OnReset(Told.Clear);

    /// <summary>
    /// Copies a text to the clipboard, where a phone would open the share sheet, the review prompt or a mail to support. The note tells the
    /// player what to do with the text.
    /// </summary>
    public static void Text(string text, string note = "The text is on the clipboard now")
    {
        Device.Clipboard = text;
        ScreenNote.Show(note);
    }

    /// <summary>
    /// Called in place of a service that only phones have, such as "attribution". The console reports once that the service is missing.
    /// </summary>
    public static void Missing(string service)
    {
        if (Told.Add(service)) EngineConsole.Log($"{service}: not available");
    }
}
