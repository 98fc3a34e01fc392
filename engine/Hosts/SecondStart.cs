using System.Diagnostics;

namespace Kelvo.Engine;

/// <summary>
/// A player who starts the game a second time wants to see it, so the running one shows its window. The second start asks by a file in the
/// player's folder, and the running game takes it away.
/// </summary>
internal sealed class SecondStart : IDisposable
{
    private const string Question = "show.window";

    private readonly FileSystemWatcher? watcher;

    /// <param name="show">Is called on another thread.</param>
    public SecondStart(string folder, Action show)
    {
        try
        {
            watcher = new(folder, Question);
            watcher.Created += (_, question) =>
            {
                File.Delete(question.FullPath);
                show();
            };
            watcher.EnableRaisingEvents = true;
        }
        // Some systems have few watchers to give, and the game can do without.
        catch (Exception e) when (e is IOException or ArgumentException) { watcher = null; }
    }

    /// <summary>Returns false when no running game has answered in time. One that is just loading a scene may need some seconds.</summary>
    public static bool ShowRunningGame(string folder, float seconds = 10)
    {
        var question = Path.Combine(folder, Question);
        try
        {
            File.Delete(question);
            File.WriteAllBytes(question, []);
            var begun = Stopwatch.GetTimestamp();
            while (File.Exists(question) && Stopwatch.GetElapsedTime(begun).TotalSeconds < seconds) Thread.Sleep(20);
            if (!File.Exists(question)) return true;
            File.Delete(question);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Console.Error.WriteLine(e.Message); }
        return false;
    }

    public void Dispose() => watcher?.Dispose();
}
