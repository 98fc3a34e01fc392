using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Takes path texts apart, and copies and empties folders.</summary>
public static class FileUtils
{
    // The characters that separate folders on this system. On some systems, a backslash may be part of a folder's name instead.
    private static readonly char[] dirSeparators = [Path.DirectorySeparatorChar, Path.AltDirectorySeparatorChar];

    // At the end of a path, both characters count on every system.
    private static readonly char[] slashes = ['/', '\\'];

    /// <summary>The folder of the path, with a slash at its end.</summary>
    public static string? StripFilename(string? path, bool normalize_separator = false)
    {
        var dir = Path.GetDirectoryName(path);
        if (normalize_separator) dir = dir?.Replace('\\', '/');
        if (string.IsNullOrEmpty(dir)) return dir;
        return slashes.Contains(dir[^1]) ? dir : dir + "/";
    }

    public static string StripExtension(string path)
    {
        SplitPath(path, out var dir, out var file);
        return dir + file;
    }

    /// <summary>Splits "/a/b/c.txt" into "/a/b/", "c" and ".txt".</summary>
    public static void SplitPath(string? path, out string dir, out string file, out string ext)
    {
        dir = "";
        file = "";
        ext = "";
        if (path.IsNullOrEmpty()) return;
        dir = StripFilename(path, normalize_separator: true) ?? throw new ArgumentException($"{path} is a root folder", nameof(path));
        file = Path.GetFileNameWithoutExtension(path);
        ext = Path.GetExtension(path);
    }

    public static void SplitPath(string? path, out string dir, out string file, bool keep_extension = false)
    {
        SplitPath(path, out dir, out file, out var ext);
        if (keep_extension) file += ext;
    }

    /// <summary>
    /// The way from the folder <paramref name="absPath"/> to <paramref name="relTo"/>. When the paths do not begin with the same folder,
    /// <paramref name="relTo"/> is returned as it is.
    /// </summary>
    public static string RelativePath(string absPath, string relTo)
    {
        string[] from = absPath.Split(dirSeparators), to = relTo.Split(dirSeparators);
        var equal = from.Zip(to).TakeWhile(pair => pair.First == pair.Second).Count();
        if (equal == 0) return relTo;
        var up = from.Skip(equal).Where(segment => segment != "").Select(_ => "../");
        return string.Concat(up) + string.Join('/', to.Skip(equal));
    }

    /// <summary>
    /// Makes the folder that the path names. With <paramref name="ignore_after_slash"/>, what follows the last slash counts as the name of
    /// a file. Throws when no folder is left then, as with the path "a.txt".
    /// </summary>
    public static void EnsureDir(string path, bool ignore_after_slash = true)
    {
        var folder = path.TrimEnd(slashes);
        var endsWithSlash = folder != path;
        if (ignore_after_slash && !endsWithSlash) folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
    }

    /// <summary>
    /// Copies everything in the folder except links. Throws when the target already contains one of the files. The target must exist,
    /// unless the source contains folders.
    /// </summary>
    public static void CopyDirectory(string source, string target)
    {
        if (Directory.Exists(source)) CopyDirectory(new DirectoryInfo(source), new DirectoryInfo(target));
    }

    public static void CopyDirectory(DirectoryInfo source, DirectoryInfo target)
    {
        foreach (var folder in source.GetDirectories())
            if (!IsLink(folder)) CopyDirectory(folder, target.CreateSubdirectory(folder.Name));
        foreach (var file in source.GetFiles())
            if (!IsLink(file)) file.CopyTo(Path.Combine(target.FullName, file.Name));
    }

    /// <summary>
    /// Deletes everything in the folder, but keeps the folder. Links are deleted, but not the files and folders they lead to.
    /// </summary>
    public static void ClearDirectory(string path)
    {
        if (Directory.Exists(path)) ClearDirectory(new DirectoryInfo(path));
    }

    public static void ClearDirectory(DirectoryInfo path)
    {
        if (path.Parent == null) throw new ArgumentException($"{path} is a whole disk", nameof(path));
        foreach (var file in path.GetFiles()) file.Delete();
        foreach (var folder in path.GetDirectories()) folder.Delete(recursive: !IsLink(folder));
    }

    public static T? LoadResource<T>(string resources_path) where T : EngineObject => Assets.Load<T>(resources_path);

    public static List<T> LoadResources<T>(string resources_path) where T : EngineObject => [.. Assets.LoadAll<T>(resources_path)];

    private static bool IsLink(FileSystemInfo entry) => entry.LinkTarget != null;
}
