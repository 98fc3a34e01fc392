namespace Kelvo.Engine;

/// <summary>
/// Plays a script or takes a picture when the command line asks for it, then quits the game and tells what went wrong. Otherwise a person
/// plays.
/// </summary>
internal sealed class Guide : IDisposable
{
    /// <summary>
    /// A camera may show a texture that another camera has drawn one frame earlier. So the frame before the picture must be drawn too.
    /// </summary>
    public const int FramesForPicture = 2;

    private readonly PlayOptions options;
    private readonly PlayScript? script;
    private readonly int seed;
    private int complaints;

    public Guide(PlayOptions options)
    {
        this.options = options;
        seed = options.Seed ?? Random.Shared.Next(1_000_000);
        if (options.Script is { } file) script = new(File.ReadAllText(file), file, seed);
        if (Leads) Folder = Directory.CreateTempSubdirectory("play-").FullName;
        if (Leads || options.Seed != null) Rng.Seed(seed);
        if (options.Trace) StateMachine.Changing += MachineDiary.Trace;
        EngineConsole.WrittenAnyThread += Tell;
    }

    /// <summary>False when a person plays.</summary>
    public bool Leads => script != null || options.Shot != null;

    /// <summary>The folder for what the game stores in this run; empty when a person plays.</summary>
    public string Folder { get; } = "";

    /// <summary>True when the coming frame must be drawn for a picture.</summary>
    public bool WantsPicture
    {
        get
        {
            if (script != null) return script.WantsPicture;
            // NextFrame takes the picture after FrameOfShot frames, so the last few frames before that are drawn.
            return options.Shot != null && Time.FrameCount >= FrameOfShot - FramesForPicture;
        }
    }

    private float FrameOfShot => options.After * Time.FramesPerSecond;

    /// <summary>The game calls this before every frame.</summary>
    public void NextFrame()
    {
        if (script != null)
        {
            script.NextFrame();
            if (script.Done) Game.Quit();
        }
        else if (options.Shot is { } file && Time.FrameCount >= FrameOfShot)
        {
            Folders.Replace(file, Graphics.Capture().EncodePng());
            Game.Quit();
        }
    }

    /// <summary>Tells how the run went and returns its exit code.</summary>
    public int Conclude()
    {
        if (script is { Done: false }) script.Fail("the game ended before the script");
        if (!Leads) return 0;
        if (complaints == 0 && script?.Failure == null) return 0;
        Console.Error.WriteLine(script?.Failure ?? "The console was not silent.");
        Console.Error.WriteLine($"The same again: --seed {seed}");
        return 1;
    }

    public void Dispose()
    {
        script?.Dispose();
        StateMachine.Changing -= MachineDiary.Trace;
        EngineConsole.WrittenAnyThread -= Tell;
        if (Leads) Directory.Delete(Folder, recursive: true);
    }

    private void Tell(ConsoleLine line)
    {
        if (line.Kind == LineKind.Log) return;
        Interlocked.Increment(ref complaints);
        Console.Error.WriteLine($"{line.Kind}: {line.Text}");
        if (line.Kind == LineKind.Exception) Console.Error.WriteLine(line.Stack);
    }
}
