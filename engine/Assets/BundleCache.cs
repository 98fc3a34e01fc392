namespace Kelvo.Engine;

/// <summary>Downloaded bundles, kept by name and version until nobody has used them for a while.</summary>
public static class BundleCache
{
    private const string RefusedMark = ".refused";
    private static readonly Lock Gate = new();
    private static string? folder;

    static BundleCache() => Statics.OnReset(() =>
    {
        folder = null;
        Expiry = TimeSpan.FromDays(7);
    });

    public static string Folder { get => folder ??= Path.Combine(Folders.Cache, "bundles"); set => folder = value; }

    /// <summary>The time since the last use after which a bundle is removed.</summary>
    public static TimeSpan Expiry { get; set; } = TimeSpan.FromDays(7);

    /// <summary>A download by address goes under the address's last segment without extension.</summary>
    public static string NameOf(string address)
    {
        var path = Uri.TryCreate(address, UriKind.Absolute, out var uri) ? Uri.UnescapeDataString(uri.AbsolutePath) : address;
        return Path.GetFileNameWithoutExtension(path.TrimEnd('/').Split('/')[^1]);
    }

    public static bool IsCached(string name, Hash128 version) => File.Exists(FileOf(name, version));

    public static Hash128[] Versions(string name)
    {
        if (!Directory.Exists(FolderOf(name))) return [];
        var files = Directory.EnumerateFiles(FolderOf(name), "*.zip").Order();
        return [.. files.Select(file => Hash128.Parse(Path.GetFileNameWithoutExtension(file)))];
    }

    /// <summary>Returns null when that version is not cached or is damaged. A damaged one is removed.</summary>
    public static Bundle? Load(string name, Hash128 version, uint crc = 0)
    {
        lock (Gate)
        {
            var file = FileOf(name, version);
            if (!File.Exists(file)) return null;
            Bundle? bundle = null;
            Try(() =>
            {
                bundle = Bundle.FromBytes(File.ReadAllBytes(file), name, crc, file);
                if (bundle == null) File.Delete(file);
                else File.SetLastWriteTimeUtc(file, Time.UtcNow);
            });
            return bundle;
        }
    }

    /// <summary>Keeps the bytes of a download if they are a bundle, and returns it, also when the disk has no room.</summary>
    public static Bundle? Store(string name, Hash128 version, byte[] zip, uint crc = 0, string? from = null)
    {
        if (Bundle.FromBytes(zip, name, crc, from) is not { } bundle) return null;
        lock (Gate)
            Try(() =>
            {
                var file = FileOf(name, version);
                Folders.Replace(file, zip);
                File.SetLastWriteTimeUtc(file, Time.UtcNow);
                RemoveExpired();
            });
        return bundle;
    }

    /// <summary>
    /// Marks a cached bundle as one to leave alone until it is accepted or the mark expires. Call it before anything is built from
    /// untrusted files: if that brings the game down, the next start does not try again.
    /// </summary>
    public static void Refuse(string name, Hash128 version)
    {
        lock (Gate)
            if (IsCached(name, version)) Try(() => File.WriteAllBytes(FileOf(name, version) + RefusedMark, []));
    }

    public static void Accept(string name, Hash128 version)
    {
        lock (Gate)
            if (IsRefused(name, version)) Try(() => File.Delete(FileOf(name, version) + RefusedMark));
    }

    public static bool IsRefused(string name, Hash128 version) => File.Exists(FileOf(name, version) + RefusedMark);

    /// <summary>Removes all versions of a name.</summary>
    public static void Clear(string name)
    {
        lock (Gate)
            if (Directory.Exists(FolderOf(name))) Directory.Delete(FolderOf(name), recursive: true);
    }

    public static void Clear(string name, Hash128 version)
    {
        lock (Gate)
            if (IsCached(name, version)) File.Delete(FileOf(name, version));
    }

    public static void ClearAll()
    {
        lock (Gate)
            if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
    }

    public static void RemoveExpired()
    {
        lock (Gate)
        {
            if (!Directory.Exists(Folder)) return;
            // The marks of refused bundles, which end with more than ".zip", expire too.
            foreach (var file in Directory.GetFiles(Folder, "*.zip*", SearchOption.AllDirectories))
                if (Time.UtcNow - File.GetLastWriteTimeUtc(file) > Expiry) File.Delete(file);
        }
    }

    private static void Try(Action action)
    {
        try { action(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warning($"The cache of bundles: {e.Message}");
        }
    }

    private static string FileOf(string name, Hash128 version) => Path.Combine(FolderOf(name), version + ".zip");

    /// <summary>Turns any name into a safe folder name: the prefix keeps "." and ".." from being read as paths.</summary>
    private static string FolderOf(string name) => Path.Combine(Folder, "_" + Uri.EscapeDataString(name.ToLowerInvariant()));
}
