/*
 * Ends a run by script or by picture, and reports console errors through the exit code. The host
 * calls NextFrame before each frame; it advances the script or waits for the picture's time, then
 * quits the game. Console lines arrive by event, from the constructor until Dispose. When a person
 * plays, only this reporting remains.
 */
namespace Kelvo.Engine;

/// <summary>Leads a run that ends by itself: plays the script, takes the picture, and tells what went wrong.</summary>
internal sealed class Guide : IDisposable
{
    private readonly PlayOptions options;
    private readonly PlayScript? script;
    private int errors;

    public Guide(PlayOptions options)
    {
        this.options = options;
        // A missing script throws here, before the folder exists and the event is subscribed, so
        // nothing is left behind.
        if (options.Script is { } file) script = new(File.ReadAllText(file), file);
        if (Leads) Folder = Directory.CreateTempSubdirectory("play-").FullName;
        EngineConsole.WrittenAnyThread += Tell;
    }

    /// <summary>False when a person plays.</summary>
    public bool Leads => script != null || options.Shot != null;

    /// <summary>The player's folder for this run.</summary>
    public string Folder { get; } = "";
    public int ExitCode => Leads && (errors > 0 || script?.Failure != null) ? 1 : 0;

    /// <summary>Before every frame.</summary>
    public void NextFrame()
    {
        // Without a script, the picture is due from frame After × 60, so 2 seconds means frame
        // 120.
        if (script != null) FollowScript(script);
        else if (options.Shot is { } file && Time.FrameCount >= options.After * 60)
        {
            Folders.Replace(file, Graphics.Capture().EncodePng());
            Game.Quit();
        }
    }

    public void Dispose()
    {
        EngineConsole.WrittenAnyThread -= Tell;
        if (Leads) Directory.Delete(Folder, recursive: true);
    }

    private static void FollowScript(PlayScript script)
    {
        script.NextFrame();
        if (!script.Done) return;
        if (script.Failure is { } failure) Console.Error.WriteLine(failure);
        Game.Quit();
    }

    private void Tell(ConsoleLine line)
    {
        if (line.Kind == LineKind.Log) return;
        // Lines can come from several threads at once, and a plain increment could lose a count.
        if (line.Kind != LineKind.Warning) Interlocked.Increment(ref errors);
        Console.Error.WriteLine($"{line.Kind}: {line.Text}");
        if (line.Kind == LineKind.Exception) Console.Error.WriteLine(line.Stack);
    }
}
