namespace Kelvo.Engine;

/// <summary>Lets one game at a time use the player's folder, since two would overwrite each other's progress.</summary>
internal sealed class FolderLock : IDisposable
{
    private readonly FileStream? held;

    /// <summary>The system gives the lock back when the process ends, however it ends.</summary>
    public FolderLock(string folder)
    {
        var file = Path.Combine(folder, "running.lock");
        try { held = new(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // If the file exists, another game holds it. If not, the folder takes no files: there is no progress to lose, and the game
            // runs.
            IsRefused = e is IOException && File.Exists(file);
        }
    }

    /// <summary>Another game holds it.</summary>
    public bool IsRefused { get; }

    public void Dispose() => held?.Dispose();
}
