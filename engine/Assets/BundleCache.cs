namespace Kelvo.Engine;

/// <summary>Stores downloaded bundles by name and version. A bundle that is not used for a while is removed.</summary>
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

    /// <summary>A bundle is removed when nobody has used it for this long. The write time of its file tells the last use.</summary>
    public static TimeSpan Expiry { get; set; } = TimeSpan.FromDays(7);

    /// <summary>The name for a download is the last part of its address, without extension.</summary>
    public static string NameOf(string address)
    {
        var path = Uri.TryCreate(address, UriKind.Absolute, out var uri) ? Uri.UnescapeDataString(uri.AbsolutePath) : address;
        return Path.GetFileNameWithoutExtension(path.TrimEnd('/').Split('/')[^1]);
    }

    public static bool IsCached(string name, Hash128 version) => File.Exists(FileOf(name, version));

    public static Hash128[] Versions(string name)
    {
        string[] files = [];
        Work(() =>
        {
            if (Directory.Exists(FolderOf(name))) files = Directory.GetFiles(FolderOf(name), "*.zip");
        });
        return [.. files.Order().Select(file => Hash128.Parse(Path.GetFileNameWithoutExtension(file)))];
    }

    /// <summary>Returns null when this version is not cached, or when its file is damaged. A damaged file is removed.</summary>
    public static Bundle? Load(string name, Hash128 version, uint crc = 0)
    {
        Bundle? bundle = null;
        Work(() =>
        {
            var file = FileOf(name, version);
            if (!File.Exists(file)) return;
            bundle = Bundle.FromBytes(File.ReadAllBytes(file), name, crc, file);
            if (bundle == null) File.Delete(file);
            else NoteUse(file);
        });
        return bundle;
    }

    /// <summary>
    /// Stores a downloaded bundle and returns it. If the disk is full, the bundle is returned all the same. If the bytes are no bundle, the
    /// result is null.
    /// </summary>
    public static Bundle? Store(string name, Hash128 version, byte[] zip, uint crc = 0, string? from = null)
    {
        if (Bundle.FromBytes(zip, name, crc, from) is not { } bundle) return null;
        Work(() =>
        {
            var file = FileOf(name, version);
            Folders.Replace(file, zip);
            NoteUse(file);
        });
        RemoveExpired();
        return bundle;
    }

    /// <summary>
    /// Marks a cached bundle as refused until <see cref="Accept"/> removes the mark or the mark expires. Call Refuse before anything is
    /// built from untrusted files, and Accept afterwards. If the game crashes in between, the mark stays, and <see cref="IsRefused"/> tells
    /// the next start not to load the bundle.
    /// </summary>
    public static void Refuse(string name, Hash128 version) => Work(() =>
    {
        if (!IsCached(name, version)) return;
        var mark = FileOf(name, version) + RefusedMark;
        File.WriteAllBytes(mark, []);
        NoteUse(mark);
    });

    public static void Accept(string name, Hash128 version) => Work(() =>
    {
        if (IsRefused(name, version)) File.Delete(FileOf(name, version) + RefusedMark);
    });

    /// <summary>A mark that has expired counts no more. The time of a missing file lies centuries ago.</summary>
    public static bool IsRefused(string name, Hash128 version) =>
        Time.UtcNow - File.GetLastWriteTimeUtc(FileOf(name, version) + RefusedMark) <= Expiry;

    /// <summary>Removes all versions of a name.</summary>
    public static void Clear(string name) => Work(() =>
    {
        if (Directory.Exists(FolderOf(name))) Directory.Delete(FolderOf(name), recursive: true);
    });

    /// <summary>Removes one version. If it was refused, it stays refused, also after another download.</summary>
    public static void Clear(string name, Hash128 version) => Work(() =>
    {
        if (IsCached(name, version)) File.Delete(FileOf(name, version));
    });

    public static void ClearAll() => Work(() =>
    {
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
    });

    public static void RemoveExpired() => Work(() =>
    {
        if (!Directory.Exists(Folder)) return;
        // The second * also finds the marks of refused bundles, whose names end with ".zip.refused".
        foreach (var file in Folders.FilesBelow(Folder, "*.zip*"))
            if (Time.UtcNow - File.GetLastWriteTimeUtc(file) > Expiry) File.Delete(file);
    });

    /// <summary>Only one thread at a time works on the files. The game can do without the cache, so a failure is only logged.</summary>
    private static void Work(Action action)
    {
        try
        {
            lock (Gate) action();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warning($"The cache of bundles: {e.Message}");
        }
    }

    /// <summary>Files expire by the clock of the game, which can differ from the clock of the file system.</summary>
    private static void NoteUse(string file) => File.SetLastWriteTimeUtc(file, Time.UtcNow);

    private static string FileOf(string name, Hash128 version) => Path.Combine(FolderOf(name), version + ".zip");

    /// <summary>Turns any name into a safe folder name. Without the prefix, the names "." and ".." would lead to other folders.</summary>
    private static string FolderOf(string name) => Path.Combine(Folder, "_" + Uri.EscapeDataString(name.ToLowerInvariant()));
}
