using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// The folders of paintings. A file is whole or absent at every moment. What a full disk refuses stays in memory and is read from there;
/// writing it is tried again every second and at the end.
/// </summary>
internal static class PaintingFiles
{
    private const string Extension = ".painting", SetAside = ".damaged";
    private const int LargestFile = 48 << 20, MostTries = 10, MillisecondsBetweenTries = 50;

    // One buffer serves all saves, as only one runs at a time.
    private static readonly MemoryStream buffer = new();
    private static readonly Dictionary<string, byte[]> unwritten = [];
    private static Task writing = Task.CompletedTask;
    private static AutoSave? retry;

    static PaintingFiles() => Statics.OnReset(() =>
    {
        Wait();
        unwritten.Clear();
        retry = null;
    });

    public static bool IsBusy => !writing.IsCompleted;

    /// <summary>"/" makes folders; nothing in the stem leads out of the folder.</summary>
    public static string PathOf(string folder, string stem)
    {
        var names = stem.Split('/', StringSplitOptions.RemoveEmptyEntries).Select(SafeName);
        return Start(folder) + string.Join('/', names) + Extension;
    }

    private static string SafeName(string name)
    {
        if (name is "." or "..") return "_";
        return string.Concat(name.Select(c => c < ' ' || "\\:*?\"<>|".Contains(c) ? '_' : c));
    }

    public static void Wait() => writing.Wait();

    /// <summary>Returns whether the painting is on the disk now.</summary>
    public static bool Write(string path, Action<BinaryWriter> write)
    {
        Wait();
        return WriteNow(path, write);
    }

    /// <summary>Writes on another thread, after the save before it.</summary>
    public static void WriteLater(string path, Action<BinaryWriter> write) => Later(() => WriteNow(path, write));

    /// <summary>Returns null for a missing file, and for a damaged one, which is set aside.</summary>
    public static T? Read<T>(string path, Func<BinaryReader, T> read) where T : class
    {
        Wait();
        try { return ReadBytes(path) is { } bytes ? read(new(new MemoryStream(bytes))) : null; }
        catch (Exception e) when (e is EndOfStreamException or InvalidDataException)
        {
            EngineConsole.Warning($"The painting {path} is damaged and was set aside: {e.Message}");
            Try(path, () => File.Move(path, path + SetAside, overwrite: true));
            return null;
        }
    }

    public static void DeleteAll(string folder) => InTurn(() =>
    {
        foreach (var file in FilesIn(folder, "*")) Try(file, () => File.Delete(file));
        lock (unwritten)
            foreach (var path in UnwrittenIn(folder)) unwritten.Remove(path);
    });

    public static void MoveAll(string from, string to) => InTurn(() =>
    {
        foreach (var file in FilesIn(from, "*" + Extension))
        {
            var target = Start(to) + Path.GetRelativePath(Start(from), file).Replace('\\', '/');
            var moved = Try(file, () => Move(file, target));
            // What cannot be moved now is kept in memory, to be written to the new place later.
            if (!moved) Try(file, () => Keep(target, File.ReadAllBytes(file)));
        }
        lock (unwritten)
            foreach (var path in UnwrittenIn(from))
            {
                unwritten[Start(to) + path[Start(from).Length..]] = unwritten[path];
                unwritten.Remove(path);
            }
    });

    private static void Move(string file, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Move(file, target, overwrite: true);
    }

    private static string Start(string folder) => $"{Folders.Persistent}/{folder}/";

    private static string[] UnwrittenIn(string folder) =>
        [.. unwritten.Keys.Where(path => path.StartsWith(Start(folder), StringComparison.Ordinal))];

    private static void Later(Action work) => writing = writing.ContinueWith(_ => work(), TaskScheduler.Default);

    /// <summary>Works at once, or after the save that is running, without waiting for it.</summary>
    private static void InTurn(Action work)
    {
        if (IsBusy) Later(work);
        else work();
    }

    private static string[] FilesIn(string folder, string pattern)
    {
        string[] files = [];
        var path = Path.Combine(Folders.Persistent, folder);
        if (Directory.Exists(path)) Try(path, () => files = Directory.GetFiles(path, pattern, SearchOption.AllDirectories));
        return files;
    }

    private static byte[]? ReadBytes(string path)
    {
        lock (unwritten)
            if (unwritten.TryGetValue(path, out var kept)) return kept;
        if (!File.Exists(path)) return null;
        if (new FileInfo(path).Length > LargestFile) throw new InvalidDataException("it is too large");
        byte[]? bytes = null;
        Try(path, () => bytes = ReadPatiently(path));
        return bytes;
    }

    /// <summary>
    /// Another program, such as a virus scanner, may hold the file for a moment. If we gave up at once, the page would open without its
    /// paint, and the next stroke would replace the file.
    /// </summary>
    private static byte[] ReadPatiently(string path)
    {
        for (var tries = 1; ; tries++)
        {
            try { return File.ReadAllBytes(path); }
            catch (IOException) when (tries < MostTries) { Thread.Sleep(MillisecondsBetweenTries); }
        }
    }

    private static bool WriteNow(string path, Action<BinaryWriter> write)
    {
        buffer.SetLength(0);
        write(new(buffer));
        lock (unwritten)
        {
            unwritten.Remove(path);
            var written = Try(path, () => Folders.Replace(path, buffer.GetBuffer().AsSpan(0, (int)buffer.Length)));
            if (written) return true;
            Keep(path, buffer.ToArray());
        }
        return false;
    }

    private static void Keep(string path, byte[] content)
    {
        lock (unwritten) unwritten[path] = content;
        MainThread.Run(TryAgainSoon);
    }

    private static void TryAgainSoon()
    {
        retry ??= new(snapshot: () => WriteKept);
        retry.Changed();
    }

    /// <summary>Throws when there is still no room; <see cref="AutoSave"/> then calls it again a second later.</summary>
    private static void WriteKept()
    {
        lock (unwritten)
            foreach (var (path, content) in unwritten)
            {
                Folders.Replace(path, content);
                // A dictionary may lose entries while it is walked.
                unwritten.Remove(path);
            }
    }

    private static bool Try(string path, Action work)
    {
        try { work(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warning($"The paintings at {path} cannot be reached: {e.Message}");
            return false;
        }
        return true;
    }
}
