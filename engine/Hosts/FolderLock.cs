namespace Kelvo.Engine;

/// <summary>Lets only one game at a time use the player's folder, because two games would overwrite each other's progress.</summary>
internal sealed class FolderLock : IDisposable
{
    private readonly FileStream? held;

    /// <summary>Takes the lock. The operating system frees it when the process ends, even after a crash.</summary>
    public FolderLock(string folder)
    {
        var file = Path.Combine(folder, "running.lock");
        try { held = new(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // An IOException for an existing file means that another game holds the lock. After any other failure the game may run.
            // The game itself never makes a link of the file, and such a link may lead nowhere.
            IsRefused = e is IOException && File.Exists(file) && new FileInfo(file).LinkTarget == null;
        }
    }

    /// <summary>True when another game holds the lock.</summary>
    public bool IsRefused { get; }

    public void Dispose() => held?.Dispose();
}
