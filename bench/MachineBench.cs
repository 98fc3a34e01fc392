/*
 * Measures state machines in steady frames, under events that change their state, and under events
 * without a taker. Prepare and DrawingBench both get their machines from AddMachines. Events and
 * Ignored each deliver 100,000 events to the 500 machines.
 */
namespace Kelvo.Bench;

/// <summary>A steady frame with many machines, and events between them. Neither may make garbage.</summary>
[MemoryDiagnoser]
public class MachineBench
{
    private const int Count = 500;
    private StateMachine[] machines = [];

    private sealed class Work : MachineAction
    {
        public Var<float> speed = 1f, sum = new(0);
        public override void Update() => sum.Value += speed.Value * Time.Delta;
    }

    [GlobalSetup]
    public void Prepare()
    {
        Statics.ResetAll();
        machines = AddMachines();
        FrameLoop.Run(draw: false);
    }

    public static StateMachine[] AddMachines()
    {
        // All machines share this graph, but the lambdas make new actions at each call. The
        // endless Delay keeps "Run" from finishing, and GO leads back and forth, so each GO
        // changes the state.
        var graph = new Graph()
            .State("Run", _ => new Work(), _ => new Work(), _ => new Delay { seconds = float.MaxValue }).On("GO", "Rest")
            .State("Rest", _ => new Work()).On("GO", "Run");
        return [.. Enumerable.Range(0, Count).Select(i => new SceneObject($"Food {i}").AddComponent<StateMachine>(m => m.Graph = graph))];
    }

    [Benchmark(Description = "A frame of 500 running machines")]
    public void Frame() => FrameLoop.Run(draw: false);

    [Benchmark(Description = "100,000 events that change the state")]
    public void Events()
    {
        // Each machine gets 200 events, 20 of them between two frames, far below the allowance.
        for (var i = 0; i < 100_000; i++)
        {
            machines[i % Count].RaiseEvent("GO");
            // A frame allows a machine 1,000 changes.
            if (i % 10_000 == 0) FrameLoop.Run(draw: false);
        }
    }

    [Benchmark(Description = "100,000 events that nobody takes")]
    public void Ignored()
    {
        // 200 broadcasts to 500 machines make the 100,000.
        for (var i = 0; i < 200; i++) StateMachine.Broadcast("NOBODY");
    }
}
