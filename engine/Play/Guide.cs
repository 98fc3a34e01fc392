namespace Kelvo.Engine;

/// <summary>Leads a run that ends by itself: plays the script, takes the picture, and tells what went wrong.</summary>
internal sealed class Guide : IDisposable
{
    /// <summary>
    /// A camera may show what another one drew into a texture a frame earlier, so the frame before the picture is drawn too.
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

    /// <summary>This is false when a person plays.</summary>
    public bool Leads => script != null || options.Shot != null;

    /// <summary>The folder for what the game stores in this run; empty when a person plays.</summary>
    public string Folder { get; } = "";

    /// <summary>The coming frame has to be drawn.</summary>
    public bool WantsPicture
    {
        get
        {
            if (script != null) return script.WantsPicture;
            return options.Shot != null && Time.FrameCount >= options.After * 60 - FramesForPicture;
        }
    }

    /// <summary>Call it before every frame.</summary>
    public void NextFrame()
    {
        if (script != null)
        {
            script.NextFrame();
            if (script.Done) Game.Quit();
        }
        else if (options.Shot is { } file && Time.FrameCount >= options.After * 60)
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
