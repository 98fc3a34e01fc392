using System.Text;

namespace Kelvo.Engine;

/// <summary>Knows where files lie. All paths are absolute.</summary>
public static class Folders
{
    /// <summary>The most bytes that a text file may have. Reading a text takes several times as much memory.</summary>
    internal const int LargestText = 4 << 20;

    private static string? persistent;

    static Folders() => Statics.OnReset(() => persistent = null);

    /// <summary>The folder with the player's data, such as saved progress. It is created when code first asks for it.</summary>
    public static string Persistent
    {
        get => persistent ??= Home();
        set => persistent = CreateAndClean(value);
    }

    /// <summary>The folder for files that can be downloaded again at any time. It exists only once something is stored there.</summary>
    public static string Cache => Path.Combine(Persistent, "cache");

    /// <summary>The folder of read-only files that code opens by name.</summary>
    public static string Streaming => Path.Combine(Assets.Folder, "streaming");

    public static string Pictures
    {
        get
        {
            var known = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
            return known != "" ? known : Path.Combine(Persistent, "pictures");
        }
    }

    /// <summary>
    /// Replaces the whole file, and makes its folder if necessary. If that fails, even by a crash, the old file stays as it was.
    /// </summary>
    public static void Replace(string file, ReadOnlySpan<byte> content)
    {
        Create(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var part = $"{file}.{Guid.NewGuid():N}.part";
        try
        {
            using (var stream = File.Create(part))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            if (Directory.Exists(file)) SetAside(file);
            File.Move(part, file, overwrite: true);
        }
        catch
        {
            File.Delete(part);
            throw;
        }
    }

    public static void Replace(string file, string content) => Replace(file, Encoding.UTF8.GetBytes(content));

    /// <summary>Throws for a file of more than <see cref="LargestText"/> bytes, because reading it could fill the memory.</summary>
    public static string ReadText(string file)
    {
        if (LengthOf(file) > LargestText) throw new IOException($"{file} is too large");
        using var reader = new StreamReader(new MemoryStream(ReadBytes(file)));
        return reader.ReadToEnd();
    }

    /// <summary>A pipe or a device counts as an empty file, because reading it could last for ever.</summary>
    public static byte[] ReadBytes(string file) => LengthOf(file) == 0 ? [] : File.ReadAllBytes(file);

    /// <summary>The number of bytes in the file. For a link, those of the file to which it leads.</summary>
    public static long LengthOf(string file)
    {
        var target = (FileInfo?)File.ResolveLinkTarget(file, returnFinalTarget: true);
        return (target ?? new FileInfo(file)).Length;
    }

    /// <summary>
    /// Finds the files in a folder and in all folders below it. Links are left out, because what they lead to may belong to somebody else.
    /// </summary>
    public static string[] FilesBelow(string folder, string pattern)
    {
        EnumerationOptions withoutLinks = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        return Directory.GetFiles(folder, pattern, withoutLinks);
    }

    /// <summary>
    /// Renames a damaged file, or a folder that stands in the place of a file, so that someone may still rescue what is in it. It is moved
    /// and not copied, because a copy might not fit on a full disk. Returns true when the place is free.
    /// </summary>
    public static bool SetAside(string path)
    {
        var aside = $"{path}.damaged-{Time.UtcNow:yyyyMMddHHmmssfff}";
        try
        {
            if (Directory.Exists(path)) Directory.Move(path, aside);
            else if (File.Exists(path)) File.Move(path, aside);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Exception(e);
            return false;
        }
    }

    private static string Home()
    {
        var folder = Path.Combine(UserData(), Device.App.Name);
        try { return CreateAndClean(folder); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The game can run without the folder. Each save tries again to create it.
            return folder;
        }
    }

    private static string CreateAndClean(string folder)
    {
        folder = Create(folder);
        // A game that crashed in the middle of a save has left a .part file. A .part file from the last hour may belong to a save that is
        // still under way, so only older ones are deleted.
        foreach (var part in FilesBelow(folder, "*.part"))
            if (File.GetLastWriteTimeUtc(part) < DateTime.UtcNow.AddHours(-1)) File.Delete(part);
        return folder;
    }

    private static string UserData()
    {
        // Without the option, the result would be empty while the folder does not exist. Create makes the folder later.
        var known = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return known != "" ? known : Path.GetTempPath();
    }

    private static string Create(string folder) => Directory.CreateDirectory(folder).FullName;
}
