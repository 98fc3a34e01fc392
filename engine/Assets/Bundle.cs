using System.IO.Compression;

namespace Kelvo.Engine;

/// <summary>
/// A folder or zip with the same kinds of files as in <c>resources</c>. Assets that these files name are looked up in the bundle first, and
/// then in <c>resources</c>. Faults are reported as errors in the console.
/// </summary>
public sealed class Bundle : EngineObject
{
    /// <summary>Games ask for assets with the file extensions of older builds.</summary>
    private static readonly Dictionary<string, string> ListedAs = new()
    {
        [".ogg"] = ".wav",
        [".svg"] = ".png",
        [".yaml"] = ".prefab",
        [".data.yaml"] = ".asset",
        [".material.yaml"] = ".mat",
        [".clip.yaml"] = ".anim",
    };

    private static readonly Lock Gate = new();

    /// <summary>
    /// Other threads may load bundles while code goes through this array. So the array never changes, and each load makes a new one.
    /// </summary>
    private static Bundle[] all = [];

    private readonly AssetSource source;
    private readonly Dictionary<string, AssetFile> files = [];
    private readonly IDisposable? archive;

    static Bundle() => Statics.OnReset(() =>
    {
        foreach (var bundle in all) bundle.Unload(false);
    });

    private Bundle(string name, Func<AssetSource, IEnumerable<AssetFile>> list, IDisposable? archive = null)
    {
        Name = name;
        this.archive = archive;
        source = new(list, Assets.Resources);
        // Two files can get the same name, such as a.svg and a.png. The order decides which of them the name means.
        foreach (var file in source.Files.OrderBy(f => f.FullPath, StringComparer.Ordinal)) files.TryAdd(NameOf(file), file);
    }

    /// <summary>The bundles in the order in which they were loaded.</summary>
    public static IReadOnlyList<Bundle> Loaded => all;

    /// <summary>
    /// The names of all files in lower case, as in "assets/sounds/en/r_011.wav". Each name begins with "assets/" and ends with the
    /// extension of older builds.
    /// </summary>
    public string[] AssetNames => [.. files.Keys];

    /// <summary>Lists the files without reading them, so that a download can be checked before anything is built from it.</summary>
    public IEnumerable<AssetFile> Files => source.Files;

    /// <summary>
    /// Loads a folder or a zip file. When the path is missing or cannot be read, the console gets an error and the result is null.
    /// </summary>
    public static Bundle? Load(string path, uint crc = 0)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        try
        {
            if (Directory.Exists(path)) return Add(new(name, s => AssetSource.FilesIn(s, path)));
            var file = File.Exists(path) ? path : path + ".zip";
            return FromBytes(File.ReadAllBytes(file), name, crc, path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Error($"{Assets.Shorten(path)}: {e.Message}");
            return null;
        }
    }

    public static Task<Bundle?> LoadInBackground(string path, uint crc = 0) => Task.Run(() => Load(path, crc));

    /// <summary>
    /// Loads a zip from memory. A <paramref name="crc"/> other than 0 must match the bytes. Messages name <paramref name="from"/> as the
    /// origin of the bytes.
    /// </summary>
    public static Bundle? FromBytes(byte[] zip, string name, uint crc = 0, string? from = null)
    {
        from = Assets.Shorten(from ?? name);
        try
        {
            if (crc != 0 && Crc32.Of(zip) != crc) throw new InvalidDataException("the bytes do not match their check sum");
            var packed = new PackedFiles(zip);
            return Add(new(name, s => packed.Files(s, from), packed));
        }
        catch (Exception e)
        {
            EngineConsole.Error($"{from}: this is no bundle: {e.Message}");
            return null;
        }
    }

    public bool Contains(string name) => Find(name).Any();

    /// <summary>
    /// The name is one of <see cref="AssetNames"/>, or only the name of the file, without folder and extension. Case does not matter.
    /// </summary>
    public T? Load<T>(string name) where T : class
    {
        if (!Alive) return null;
        return Find(name).Select(f => source.Load(f.Path, typeof(T))).OfType<T>().FirstOrDefault();
    }

    public Task<T?> LoadInBackground<T>(string name) where T : class => Task.Run(() => Load<T>(name));

    /// <summary>Files that differ only in their extensions can give the same asset, which is returned once.</summary>
    public T[] LoadAll<T>() where T : class => [.. files.Keys.Select(Load<T>).OfType<T>().Distinct()];

    /// <summary>Assets that were loaded from the bundle stay usable, unless <paramref name="withAssets"/> destroys them too.</summary>
    public void Unload(bool withAssets)
    {
        lock (Gate) all = Array.FindAll(all, bundle => bundle != this);
        if (withAssets)
            foreach (var slot in source.Slots) DestroyNow(slot.Value);
        DestroySelf();
    }

    protected override void Release() => archive?.Dispose();

    private static Bundle Add(Bundle bundle)
    {
        lock (Gate) all = [.. all, bundle];
        return bundle;
    }

    private IEnumerable<AssetFile> Find(string name)
    {
        var key = name.Replace('\\', '/').ToLowerInvariant();
        return files.TryGetValue(key, out var file)
            ? [file]
            : files.Values.Where(f => f.Name.Equals(key, StringComparison.OrdinalIgnoreCase));
    }

    private static string NameOf(AssetFile file)
    {
        var name = (file.Path + ListedAs.GetValueOrDefault(file.Extension, file.Extension)).ToLowerInvariant();
        return name.StartsWith("assets/", StringComparison.Ordinal) ? name : "assets/" + name;
    }

    /// <summary>The files of a zip archive. Unpacking locks the archive, because only one thread at a time may read it.</summary>
    private sealed class PackedFiles(byte[] zip) : IDisposable
    {
        private const int LargestFile = 64 << 20, MostFiles = 20_000;
        private readonly ZipArchive archive = new(new MemoryStream(zip));

        public IEnumerable<AssetFile> Files(AssetSource source, string from)
        {
            if (archive.Entries.Count > MostFiles) throw new InvalidDataException("it has too many files");
            foreach (var entry in archive.Entries)
            {
                var isFolder = entry.Name == "";
                if (isFolder) continue;
                if (SafePath.Below("", entry.FullName) is not { } path)
                {
                    EngineConsole.Error($"{from}: the name \"{entry.FullName}\" leads out of the bundle");
                    continue;
                }
                yield return new(source, path, $"{from}/{path}", () => Unpack(entry), () => entry.Length);
            }
        }

        public void Dispose()
        {
            lock (archive) archive.Dispose();
        }

        /// <summary>Unpacks only as many bytes as the entry announces, since a harmful entry may contain far more.</summary>
        private byte[] Unpack(ZipArchiveEntry entry)
        {
            if (entry.Length > LargestFile) throw new InvalidDataException("the file is too large");
            var content = new byte[entry.Length];
            lock (archive)
            {
                using var packed = entry.Open();
                packed.ReadExactly(content);
            }
            return content;
        }
    }
}

/// <summary>The check sum that zip files use too.</summary>
internal static class Crc32
{
    private const uint Polynomial = 0xedb88320;

    private static readonly uint[] Table = [.. Enumerable.Range(0, 256).Select(i =>
    {
        var c = (uint)i;
        for (var bit = 0; bit < 8; bit++) c = (c & 1) != 0 ? (c >> 1) ^ Polynomial : c >> 1;
        return c;
    })];

    public static uint Of(ReadOnlySpan<byte> bytes)
    {
        var c = ~0u;
        foreach (var b in bytes) c = Table[(byte)(c ^ b)] ^ (c >> 8);
        return ~c;
    }
}
