using System.Text;

namespace Kelvo.Engine;

/// <summary>Knows where files lie. All paths are absolute.</summary>
public static class Folders
{
    /// <summary>The limit in bytes for texts from outside; reading one takes several times its size.</summary>
    internal const int LargestText = 4 << 20;

    private static string? persistent;

    static Folders() => Statics.OnReset(() => persistent = null);

    /// <summary>The folder in which the game stores things for its player; it exists, unless nothing can be written at all.</summary>
    public static string Persistent
    {
        get => persistent ??= Home();
        set => persistent = Opened(value);
    }

    /// <summary>The folder for what may be fetched again at any time; it exists.</summary>
    public static string Cache => Made(Path.Combine(Persistent, "cache"));

    /// <summary>The folder of read-only files that code opens by name.</summary>
    public static string Streaming => Path.Combine(Assets.Folder, "streaming");

    public static string Pictures
    {
        get
        {
            var known = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
            return known != "" ? known : Made(Path.Combine(Persistent, "pictures"));
        }
    }

    /// <summary>The file is replaced whole or not at all, whatever happens meanwhile.</summary>
    public static void Replace(string file, ReadOnlySpan<byte> content)
    {
        Made(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var part = $"{file}.{Guid.NewGuid():N}.part";
        try
        {
            using (var stream = File.Create(part))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            File.Move(part, file, overwrite: true);
        }
        catch
        {
            File.Delete(part);
            throw;
        }
    }

    public static void Replace(string file, string content) => Replace(file, Encoding.UTF8.GetBytes(content));

    /// <summary>Throws for a file above the limit: the game writes none so large, and reading it could fill the memory.</summary>
    public static string ReadText(string file)
    {
        if (new FileInfo(file).Length > LargestText) throw new IOException($"{file} is too large");
        return File.ReadAllText(file);
    }

    private static string Home()
    {
        var folder = Path.Combine(UserData(), Device.App.Name);
        try { return Opened(folder); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The game runs without the folder, and each save tries again to make it.
            return folder;
        }
    }

    private static string Opened(string folder)
    {
        folder = Made(folder);
        // Runs that ended in the middle of a save have left these. One from the last hour may belong to a save that is still under way.
        foreach (var part in Directory.EnumerateFiles(folder, "*.part", SearchOption.AllDirectories))
            if (File.GetLastWriteTimeUtc(part) < DateTime.UtcNow.AddHours(-1)) File.Delete(part);
        return folder;
    }

    private static string UserData()
    {
        var known = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return known != "" ? known : Path.GetTempPath();
    }

    private static string Made(string folder) => Directory.CreateDirectory(folder).FullName;
}
