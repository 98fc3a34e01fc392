namespace Kelvo.Engine;

/// <summary>Names from files, code and downloads never lead out of their folder.</summary>
public static class SafePath
{
    /// <summary>Returns null for absolute and drive paths and for any "..".</summary>
    public static string? Below(string folder, string name)
    {
        var path = name.Replace('\\', '/');
        if (path.Length == 0 || path.StartsWith('/') || path.Contains(':') || path.Contains('\0')) return null;
        return path.Split('/').Contains("..") ? null : Path.Combine(folder, path);
    }
}
