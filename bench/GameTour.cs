/*
 * Plays each game to its end by script and checks load time, frame times and memory against
 * limits. Run prepares the host and the map, Twice plays two rounds and compares their memory, and
 * Visit opens a game, plays it and returns to the map. Every broken limit or failure adds to
 * faults, which decides the exit code.
 */
using System.Diagnostics;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Shell;

namespace Kelvo.Bench;

/// <summary>Wins every game from its script, twice in one process, and prints a row a game.</summary>
public sealed class GameTour(HeadlessHost host)
{
    private const double LongestLoad = 500, LongestAverage = 2, LongestFrame = 16, MostMegabytes = 600, MostGrowth = 0.05;
    private const int CelebrationFrames = 180;

    /// <summary>
    /// Main-thread milliseconds of each frame of the present game; Visit empties it after loading,
    /// so loading does not count.
    /// </summary>
    private readonly List<double> frames = [];
    private readonly PacedFrames pace = new(host);
    private int faults;

    /// <summary>The exit code: 1 when a limit is passed, a game is lost or the console speaks.</summary>
    public static int Run(string[] names)
    {
        using var host = new HeadlessHost(1280, 800, draw: HeadlessHost.CanDraw);
        if (HeadlessHost.CanDraw) PixelWork.Intercept();
        ProjectContext.Prepare();
        WarmUp.Begin();
        Launch.Begin("DefaultMap");
        host.StepSeconds(3);
        return new GameTour(host).Twice(names.Length > 0 ? names : [.. GamesOrder.Instance.vs]);
    }

    private int Twice(string[] games)
    {
        var first = Round(games);
        var second = Round(games);
        var peak = Process.GetCurrentProcess().PeakWorkingSet64 / 1e6;
        // What the first round loads and keeps is in both figures, so only further growth shows:
        // 400 MB and then 430 MB give 7.5 %, above the limit of 5 %.
        var growth = second / first - 1;
        Console.WriteLine($"Peak {peak:F0} MB{Mark(peak, MostMegabytes)}; the second round adds {growth:P1}{Mark(growth, MostGrowth)}");
        foreach (var line in host.Errors.Concat(host.Warnings)) Fault(line);
        return Math.Sign(faults);
    }

    /// <summary>Gives the megabytes in use afterwards.</summary>
    private double Round(string[] games)
    {
        Console.WriteLine($"{"game",-20} {"load ms",9} {"frame ms",9} {"slowest",9} {"seconds",8} {"MB",6}");
        foreach (var game in games) Visit(game);
        // Garbage must be gone before the memory is read, or the growth between rounds would
        // depend on when the collector last ran.
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        host.Step();
        return Megabytes;
    }

    private static double Megabytes => Environment.WorkingSet / 1e6;

    private void Visit(string game)
    {
        var load = Open(game);
        frames.Clear();
        var file = Path.Combine(Assets.Folder, "../tests/play/win", $"{game}.play");
        using var script = new PlayScript(File.ReadAllText(file), file);
        // Listens only during play, since shaders may compile while a scene opens. The event is
        // static, so the handler must be taken off again before the next game.
        ShaderProgram.Compiling += CompiledInPlay;
        while (!script.Done)
        {
            script.NextFrame();
            Step();
        }
        if (script.Failure != null) Fault(script.Failure);
        // These frames count in the average too, and they keep the list from being empty, on which
        // Average and Max would throw.
        for (var i = 0; i < CelebrationFrames; i++) Step();
        ShaderProgram.Compiling -= CompiledInPlay;
        var average = frames.Average();
        var slowest = frames.Max();
        Console.WriteLine($"{game,-20} {load,8:F0}{Mark(load, LongestLoad)} {average,8:F2}{Mark(average, LongestAverage)} "
            + $"{slowest,8:F1}{Mark(slowest, LongestFrame)} {frames.Count / 60,8} {Megabytes,6:F0}");
        Open("DefaultMap");
    }

    /// <summary>Gives the milliseconds that it took; the fades take none here.</summary>
    private double Open(string scene)
    {
        var watch = Stopwatch.StartNew();
        SceneManager.Instance!.LoadScene(scene, 0);
        host.StepUntil(() => !GameFlow.IsCovered, limit: 100_000);
        // The cover may also lift over another scene, so the name is checked as well.
        if (Scenes.Active?.Name != scene) Fault($"{scene} did not open");
        return watch.Elapsed.TotalMilliseconds;
    }

    private void Step() => frames.Add(pace.Step());

    /// <summary>The driver's cache hides what that costs the first time, so it is a fault however long it took.</summary>
    private void CompiledInPlay(Shader shader, string keywords, int unset)
    {
        // Bit i of unset stands for texture i: 5, binary 101, names textures 0 and 2.
        var without = shader.TextureIds.Where((_, i) => (unset >> i & 1) != 0).Select(Shader.NameOf);
        Fault($"Compiled in play: {shader.Name}, keywords [{keywords}], without [{string.Join(' ', without)}]");
    }

    /// <summary>
    /// Also counts the fault, so call it just once for each value.
    /// </summary>
    private string Mark(double value, double limit)
    {
        if (value > limit) faults++;
        return value > limit ? "!" : " ";
    }

    private void Fault(string text)
    {
        faults++;
        Console.WriteLine(text);
    }
}
