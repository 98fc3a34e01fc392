using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>The folders of paintings. A file is whole or absent at every moment, and a failing disk never stops the game.</summary>
internal static class PaintingFiles
{
    private const string Extension = ".painting", SetAside = ".damaged";

    // One buffer serves all saves, as only one runs at a time.
    private static readonly MemoryStream buffer = new();
    private static Task writing = Task.CompletedTask;

    static PaintingFiles() => Statics.OnReset(Wait);

    public static bool IsBusy => !writing.IsCompleted;

    /// <summary>"/" makes folders; nothing in the stem leads out of the folder.</summary>
    public static string PathOf(string folder, string stem)
    {
        var names = stem.Split('/', StringSplitOptions.RemoveEmptyEntries)
            .Select(name => name is "." or ".." ? "_" : string.Concat(name.Select(c => c < ' ' || "\\:*?\"<>|".Contains(c) ? '_' : c)));
        return $"{Folders.Persistent}/{folder}/{string.Join('/', names)}{Extension}";
    }

    public static void Wait() => writing.Wait();

    public static bool Write(string path, Action<BinaryWriter> write)
    {
        Wait();
        return WriteNow(path, write);
    }

    /// <summary>On another thread, after the save before it.</summary>
    public static void WriteLater(string path, Action<BinaryWriter> write) => Later(() => WriteNow(path, write));

    /// <summary>Null for a missing file, and for a damaged one, which is set aside.</summary>
    public static T? Read<T>(string path, Func<BinaryReader, T> read) where T : class
    {
        Wait();
        byte[] bytes = [];
        if (!File.Exists(path) || !Try(path, () => bytes = File.ReadAllBytes(path))) return null;
        try { return read(new(new MemoryStream(bytes))); }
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
    });

    public static void MoveAll(string from, string to) => InTurn(() =>
    {
        foreach (var file in FilesIn(from, "*" + Extension))
        {
            var target = Path.Combine(Folders.Persistent, to, Path.GetRelativePath(Path.Combine(Folders.Persistent, from), file));
            Try(file, () =>
            {
                Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                File.Move(file, target, overwrite: true);
            });
        }
    });

    private static void Later(Action work) => writing = writing.ContinueWith(_ => work(), TaskScheduler.Default);

    /// <summary>At once, unless that would mean waiting for a save.</summary>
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

    private static bool WriteNow(string path, Action<BinaryWriter> write) => Try(path, () =>
    {
        buffer.SetLength(0);
        write(new(buffer));
        Folders.Replace(path, buffer.GetBuffer().AsSpan(0, (int)buffer.Length));
    });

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
