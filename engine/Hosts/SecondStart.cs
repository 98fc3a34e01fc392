using System.Diagnostics;

namespace Kelvo.Engine;

/// <summary>
/// A player who starts the game a second time wants to see it, so the running one shows its window. The second start asks by a file in the
/// player's folder, and the running game takes it away.
/// </summary>
internal sealed class SecondStart : IDisposable
{
    private const string FileName = "show.window";
    private const int IntervalMilliseconds = 250;

    private readonly string question;
    private readonly Action show;

    // Looking for the file again and again costs next to nothing, and works where the system does not report new files.
    private readonly Timer timer;

    /// <param name="folder">The player's folder.</param>
    /// <param name="show">Is called on another thread.</param>
    public SecondStart(string folder, Action show)
    {
        question = Path.Combine(folder, FileName);
        this.show = show;
        timer = new(_ => Look(), null, IntervalMilliseconds, IntervalMilliseconds);
    }

    /// <summary>Returns false when no running game has answered in time. One that is just loading a scene may need some seconds.</summary>
    public static bool ShowRunningGame(string folder, float seconds = 10)
    {
        var question = Path.Combine(folder, FileName);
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

    public void Dispose() => timer.Dispose();

    private void Look()
    {
        if (!File.Exists(question)) return;
        try { File.Delete(question); }
        // A question that cannot be taken away stays unanswered, since it would be answered again and again.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return; }
        show();
    }
}
