using System.Globalization;
using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>Describes the program. The folder with the player's data is called <see cref="Name"/>.</summary>
public sealed record AppInfo(string Id, string Name, string Version)
{
    /// <summary>The text in the title bar of the window.</summary>
    public string Title { get; init; } = Name;

    /// <summary>The asset path of the window's icon.</summary>
    public string? Icon { get; init; }
}

/// <summary>
/// Describes the player's device to the game. Every computer counts as an Android tablet, because the game has settings files for that
/// platform and its store only.
/// </summary>
public static class Device
{
    private static readonly AppInfo Unnamed = new("game", "Game", "1.0");
    private static string? language, id;

    static Device() => Statics.OnReset(() =>
    {
        App = Unnamed;
        Platform = "android";
        Store = "google";
        language = null;
        id = null;
    });

    public static AppInfo App { get; set; } = Unnamed;
    public static string Platform { get; set; } = "android";
    public static string Store { get; set; } = "google";
    public static bool IsEditor => false;
    public static bool IsTelevision => false;

    /// <summary>The English name of the player's language, without spaces, such as "German" or "ChineseTraditional".</summary>
    public static string Language
    {
        get => language ??= LanguageName(LanguageTags.FirstOrDefault("en"));
        set => language = value;
    }

    /// <summary>The user's languages, most wanted first, such as "pt-BR".</summary>
    public static string[] LanguageTags => Desktop.Current.Languages;

    public static string System => RuntimeInformation.OSDescription;
    public static string Model => $"{RuntimeInformation.RuntimeIdentifier} computer";
    public static string Processor => $"{Environment.ProcessorCount} × {RuntimeInformation.ProcessArchitecture}";
    public static string Graphics => GraphicsDevice.Description;
    public static string GraphicsVersion => GraphicsDevice.DriverVersion;
    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>A random id that is made at the first start and stored in the player's folder.</summary>
    public static string Id => id ??= FindId();

    public static long FreeDiskSpace
    {
        get
        {
            try { return new DriveInfo(Folders.Persistent).AvailableFreeSpace; }
            catch (Exception e) when (e is IOException or ArgumentException or UnauthorizedAccessException) { return 0; }
        }
    }

    public static string Clipboard { get => Desktop.Current.Clipboard; set => Desktop.Current.Clipboard = value; }

    /// <summary>
    /// Opens http, https, mailto and market links. Returns false for all other links, and when no program opens the link.
    /// </summary>
    public static bool OpenLink(string link)
    {
        if (Uri.TryCreate(link, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto" or "market")
        {
            if (!Desktop.Current.Open(uri)) return false;
            // The game pauses for some seconds, because callers wait for a pause and for its end.
            Game.LookAway();
            return true;
        }
        EngineConsole.Warning($"This link does not open: {link}");
        return false;
    }

    /// <summary>Always false: a desktop build knows of no other apps.</summary>
    public static bool IsInstalled(string appId) => false;

    private static string FindId()
    {
        var file = Path.Combine(Folders.Persistent, "device-id");
        var made = Guid.NewGuid().ToString("N");
        try
        {
            if (File.Exists(file) && Folders.ReadText(file).Trim() is { Length: > 0 } known) return known;
            Folders.Replace(file, made);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // When the id cannot be stored, it is valid for this run only.
        }
        return made;
    }

    internal static string LanguageName(string tag)
    {
        tag = tag.Replace('_', '-');
        if (tag.StartsWith("zh", StringComparison.OrdinalIgnoreCase))
        {
            var isTraditional = tag.Contains("Hant", StringComparison.OrdinalIgnoreCase)
                || tag[2..].ToUpperInvariant() is "-TW" or "-HK" or "-MO";
            return isTraditional ? "ChineseTraditional" : "ChineseSimplified";
        }
        try
        {
            var name = CultureInfo.GetCultureInfo(tag.Split('-')[0], predefinedOnly: true).EnglishName.Split(' ')[0];
            return name is "" or "Invariant" ? "English" : name;
        }
        catch (CultureNotFoundException) { return "English"; }
    }
}
