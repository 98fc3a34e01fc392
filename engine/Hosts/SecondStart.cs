using System.Diagnostics;

namespace Kelvo.Engine;

/// <summary>
/// When a player starts the game while it is already running, the running game brings its window to the front. The second start asks for
/// this by creating a file in the player's folder. The running game answers by deleting the file.
/// </summary>
internal sealed class SecondStart : IDisposable
{
    private const string FileName = "show.window";
    private const int IntervalMilliseconds = 250;

    private readonly string requestFile;
    private readonly Action show;

    // Some systems do not report new files, so this timer looks for the file again and again.
    private readonly Timer timer;

    /// <param name="folder">The player's folder.</param>
    /// <param name="show">Brings the window to the front. It is called on another thread.</param>
    public SecondStart(string folder, Action show)
    {
        requestFile = Path.Combine(folder, FileName);
        this.show = show;
        timer = new(_ => Look(), null, IntervalMilliseconds, IntervalMilliseconds);
    }

    /// <summary>
    /// Returns false when the running game does not answer in time. A game that is loading a scene may need some seconds for the answer.
    /// </summary>
    public static bool ShowRunningGame(string folder, float seconds = 10)
    {
        var requestFile = Path.Combine(folder, FileName);
        try
        {
            File.WriteAllBytes(requestFile, []);
            var begun = Stopwatch.GetTimestamp();
            while (File.Exists(requestFile) && Stopwatch.GetElapsedTime(begun).TotalSeconds < seconds) Thread.Sleep(20);
            if (!File.Exists(requestFile)) return true;
            File.Delete(requestFile);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Console.Error.WriteLine(e.Message); }
        return false;
    }

    public void Dispose() => timer.Dispose();

    private void Look()
    {
        if (!File.Exists(requestFile)) return;
        try { File.Delete(requestFile); }
        // If the file cannot be deleted, the window is not shown. Otherwise it would come to the front again at every look.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return; }
        show();
    }
}
