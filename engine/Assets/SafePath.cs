namespace Kelvo.Engine;

/// <summary>Joins a folder and a name that comes from a file or a download. The result never leads out of the folder.</summary>
public static class SafePath
{
    /// <summary>
    /// Returns null when the name is empty, begins at the root, or contains "..", a colon or a null character. Names with a colon, such as
    /// "C:name", could lead to another drive.
    /// </summary>
    public static string? Below(string folder, string name)
    {
        var path = name.Replace('\\', '/');
        if (path.Length == 0 || path.StartsWith('/') || path.Contains(':') || path.Contains('\0')) return null;
        return path.Split('/').Contains("..") ? null : Path.Combine(folder, path);
    }
}
