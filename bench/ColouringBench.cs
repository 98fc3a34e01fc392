using Kelvo.ToolKit.Games;

namespace Kelvo.Bench;

/// <summary>
/// The colouring game at 1920 × 1080 under a scribble that crosses the page in four frames, with its saves: at most 4 ms a frame.
/// </summary>
[MemoryDiagnoser]
public class ColouringBench
{
    private HeadlessHost host = null!;
    private int frame;

    [GlobalSetup]
    public void Prepare()
    {
        host = new(1920, 1080);
        TypeRegistry.Register(typeof(ColouringPage).Assembly);
        Kelvo.ToolKit.Shell.ProjectContext.Prepare();
        Launch.Begin("COLOURING");
        host.StepSeconds(2);
        host.Tap("PUMPKIN");
        var sheet = host.Find("PUMPKIN").GetComponent<ColouringPage>()!.sheet;
        host.StepUntil(() => sheet.FadeAlpha == 1);
        host.Pointer.Press(ColouringFrames.Scribble(0));
        for (var i = 0; i < 200; i++) Frame();
        if (sheet.painter!.Tiles.Count < 12) throw new InvalidOperationException("The scribble misses the page");
    }

    [Benchmark]
    public void Frame()
    {
        frame++;
        host.Pointer.Move(ColouringFrames.Scribble(frame));
        host.Step();
    }

    [GlobalCleanup]
    public void Clean() => host.Dispose();
}
