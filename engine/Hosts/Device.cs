using System.Globalization;
using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>Who the program is. Its folder of stored data is called by its <see cref="Name"/>.</summary>
public sealed record AppInfo(string Id, string Name, string Version)
{
    /// <summary>The name of its window.</summary>
    public string Title { get; init; } = Name;

    /// <summary>The picture for its window.</summary>
    public string? Icon { get; init; }
}

/// <summary>
/// The device that the game believes to run on, and what the desktop can do. Every computer counts as an Android tablet, since the game has
/// settings files for that platform and store alone.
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

    /// <summary>An English name without spaces, such as "German" or "ChineseTraditional".</summary>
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

    /// <summary>The id is made up once and kept beside the stored settings.</summary>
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

    /// <summary>Opens only http, https, mailto and market links. Returns false for others and when nothing takes the link.</summary>
    public static bool OpenLink(string link)
    {
        if (Uri.TryCreate(link, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto" or "market")
        {
            if (!Desktop.Current.Open(uri)) return false;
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
            if (File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 } known) return known;
            Folders.Replace(file, made);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // If the disk is full, the id is valid for this run only.
        }
        return made;
    }

    internal static string LanguageName(string tag)
    {
        tag = tag.Replace('_', '-');
        if (tag.StartsWith("zh", StringComparison.OrdinalIgnoreCase))
        {
            var usesOldSigns = tag.Contains("Hant", StringComparison.OrdinalIgnoreCase)
                || tag[2..].ToUpperInvariant() is "-TW" or "-HK" or "-MO";
            return usesOldSigns ? "ChineseTraditional" : "ChineseSimplified";
        }
        try
        {
            var name = CultureInfo.GetCultureInfo(tag.Split('-')[0], predefinedOnly: true).EnglishName.Split(' ')[0];
            return name is "" or "Invariant" ? "English" : name;
        }
        catch (CultureNotFoundException) { return "English"; }
    }
}
