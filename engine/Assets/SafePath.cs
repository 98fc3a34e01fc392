namespace Kelvo.Engine;

/// <summary>Joins a folder and a name that comes from a file or a download. The result never leads out of the folder.</summary>
public static class SafePath
{
    /// <summary>Returns null when the name begins at the root or at a drive, or contains "..".</summary>
    public static string? Below(string folder, string name)
    {
        var path = name.Replace('\\', '/');
        if (path.Length == 0 || path.StartsWith('/') || path.Contains(':') || path.Contains('\0')) return null;
        return path.Split('/').Contains("..") ? null : Path.Combine(folder, path);
    }
}
