using System.Diagnostics;
using System.Runtime.InteropServices;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Shell;

namespace Kelvo.Bench;

/// <summary>
/// The slowest single frames of the colouring game at 1920 × 1080, without the GPU: three pages are opened, scribbled over and closed,
/// and then the same again over their saved paintings. Frames come at their real pace, so that the other threads have their time.
/// </summary>
public sealed class ColouringFrames(HeadlessHost host)
{
    private const double LongestFrame = 16, LongestScribble = 4;
    private const int ThreadTime = 3;

    private (double work, double clock) slowest;
    private int faults;

    /// <summary>Processor time of this thread where the system tells it, which a busy machine does not lengthen.</summary>
    private static double WorkMilliseconds => OperatingSystem.IsLinux() && clock_gettime(ThreadTime, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    /// <summary>The exit code: 1 when a limit is passed.</summary>
    public static int Run()
    {
        using var host = new HeadlessHost(1920, 1080);
        ProjectContext.Prepare();
        Launch.Begin("COLOURING");
        return new ColouringFrames(host).Twice();
    }

    /// <summary>Crosses the page in four frames.</summary>
    public static Vector2 Scribble(int frame) => new(840 + 330 * MathF.Sin(frame * MathF.PI / 4), 500 + 400 * MathF.Sin(frame * 0.13f));

    [DllImport("libc")]
    private static extern int clock_gettime(int clock, out Timespec time);

    private int Twice()
    {
        for (var visit = 0; visit < 2; visit++)
        {
            host.StepSeconds(2);
            foreach (var name in (string[])["PUMPKIN", "APPLE", "MUSHROOM_BROWN"]) Paint(host.Find(name));
            Console.WriteLine($"Managed memory {GC.GetTotalMemory(forceFullCollection: true) / 1e6:F0} MB");
            Scenes.Load("COLOURING");
        }
        return Math.Sign(faults);
    }

    private void Paint(SceneObject page)
    {
        var sheet = page.GetComponent<ColouringPage>()!.sheet;
        host.Tap(page.Name);
        while (sheet.FadeAlpha < 1) Step();
        Report($"{page.Name} opens", LongestFrame);

        host.Pointer.Press(Scribble(0));
        for (var frame = 1; frame <= 200; frame++)
        {
            host.Pointer.Move(Scribble(frame));
            Step();
        }
        host.Pointer.Release();
        Report("  scribble", LongestScribble);

        for (var i = 0; i < 30; i++) Step();
        host.Tap("Done");
        for (var i = 0; i < 330; i++) Step();
        Report("  closes", LongestFrame);
    }

    private void Step()
    {
        var work = WorkMilliseconds;
        var begun = Stopwatch.GetTimestamp();
        host.Step();
        slowest = (Math.Max(slowest.work, WorkMilliseconds - work),
            Math.Max(slowest.clock, Stopwatch.GetElapsedTime(begun).TotalMilliseconds));
        Thread.Sleep(15);
    }

    private void Report(string what, double limit)
    {
        if (slowest.work > limit) faults++;
        Console.WriteLine($"{what,-22} {slowest.work,6:F1} ms{(slowest.work > limit ? "!" : " ")} {slowest.clock,6:F1} by the clock");
        slowest = default;
    }

    private readonly record struct Timespec(long Seconds, long Nanoseconds);
}
