using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// The folders of paintings. A file is whole or absent at every moment. A painting that cannot be written is kept in memory and read from
/// there. Writing is tried again every second, and once more when the game ends.
/// </summary>
internal static class PaintingFiles
{
    private const string Extension = ".painting", HalfWritten = ".part";

    /// <summary>A larger file counts as damaged, because no screen is large enough for such a painting.</summary>
    private const int LargestFile = 48 << 20;
    private const int MostTries = 10, MillisecondsBetweenTries = 50;

    // Only one save runs at a time, so all saves can share one buffer.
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

    /// <summary>A "/" in the stem begins a subfolder. No stem leads out of the folder.</summary>
    public static string PathOf(string folder, string stem)
    {
        var names = stem.Split('/', StringSplitOptions.RemoveEmptyEntries).Select(SafeName);
        return PrefixOf(folder) + string.Join('/', names) + Extension;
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

    /// <summary>Writes on another thread, as soon as all earlier saves are done.</summary>
    public static void WriteLater(string path, Action<BinaryWriter> write) => Later(() => WriteNow(path, write));

    /// <summary>Returns null when the file is missing or damaged. A damaged file gets another name, so that it is not read again.</summary>
    public static T? Read<T>(string path, Func<BinaryReader, T> read) where T : class
    {
        Wait();
        try { return ReadBytes(path) is { } bytes ? read(new(new MemoryStream(bytes))) : null; }
        catch (Exception e) when (e is EndOfStreamException or InvalidDataException)
        {
            EngineConsole.Warning($"The painting {path} is damaged and was set aside: {e.Message}");
            Folders.SetAside(path);
            return null;
        }
    }

    public static void DeleteAll(string folder) => InTurn(() =>
    {
        // If the files were deleted first, WriteKept could write another one afterwards.
        lock (unwritten)
            foreach (var path in UnwrittenIn(folder)) unwritten.Remove(path);
        var whole = PrefixOf(folder);
        // This also deletes links, but not what they lead to.
        if (Directory.Exists(whole)) Try(whole, () => Directory.Delete(whole.TrimEnd('/'), recursive: true));
    });

    public static void MoveAll(string from, string to) => InTurn(() =>
    {
        // Meanwhile, WriteKept must not write to the old folder.
        lock (unwritten)
        {
            MoveFiles(from, to);
            foreach (var path in UnwrittenIn(from))
            {
                unwritten[PrefixOf(to) + path[PrefixOf(from).Length..]] = unwritten[path];
                unwritten.Remove(path);
            }
        }
    });

    private static void MoveFiles(string from, string to)
    {
        foreach (var file in FilesIn(from, "*"))
        {
            if (file.EndsWith(HalfWritten, StringComparison.Ordinal)) continue;
            var target = PrefixOf(to) + Path.GetRelativePath(PrefixOf(from), file).Replace('\\', '/');
            var moved = Try(file, () => Move(file, target));
            // An older painting may have been kept in memory for the same place. It must not replace the moved file later.
            if (moved) unwritten.Remove(target);
            // The content of a file that cannot be moved is kept in memory and written to the new place later.
            else Try(file, () => Keep(target, Folders.ReadBytes(file)));
        }
    }

    private static void Move(string file, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Move(file, target, overwrite: true);
    }

    /// <summary>The beginning of the paths of all files in the folder.</summary>
    private static string PrefixOf(string folder) => $"{Folders.Persistent}/{folder}/";

    private static string[] UnwrittenIn(string folder) =>
        [.. unwritten.Keys.Where(path => path.StartsWith(PrefixOf(folder), StringComparison.Ordinal))];

    private static void Later(Action work) => writing = writing.ContinueWith(_ => work(), TaskScheduler.Default);

    /// <summary>Does the work at once or, while a save is running, leaves it to the other thread to do after the save.</summary>
    private static void InTurn(Action work)
    {
        if (IsBusy) Later(work);
        else work();
    }

    private static string[] FilesIn(string folder, string pattern)
    {
        string[] files = [];
        var path = Path.Combine(Folders.Persistent, folder);
        if (Directory.Exists(path)) Try(path, () => files = Folders.FilesBelow(path, pattern));
        return files;
    }

    private static byte[]? ReadBytes(string path)
    {
        lock (unwritten)
            if (unwritten.TryGetValue(path, out var kept)) return kept;
        if (!File.Exists(path)) return null;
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
        if (Folders.LengthOf(path) > LargestFile) throw new InvalidDataException("it is too large");
        for (var tries = 1; ; tries++)
        {
            try { return Folders.ReadBytes(path); }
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
        retry ??= new(WriteKept);
        retry.Changed();
    }

    /// <summary>
    /// Writes the kept paintings. Throws if some of them still cannot be written. <see cref="AutoSave"/> then calls WriteKept again a
    /// second later.
    /// </summary>
    private static void WriteKept()
    {
        List<Exception> failures = [];
        lock (unwritten)
            foreach (var (path, content) in unwritten)
            {
                try
                {
                    Folders.Replace(path, content);
                    // Removing an entry does not disturb the loop over the dictionary.
                    unwritten.Remove(path);
                }
                catch (Exception e) when (e is IOException or UnauthorizedAccessException) { failures.Add(e); }
            }
        if (failures.Count > 0) throw new AggregateException(failures);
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
