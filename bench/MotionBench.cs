/*
 * Measures frames in which 500 objects move, either by tweens or by clips as What says, after one
 * frame run in Prepare.
 */
namespace Kelvo.Bench;

/// <summary>A steady frame of moving things. It may make no garbage.</summary>
[MemoryDiagnoser]
public class MotionBench
{
    private const int Count = 500;

    [Params("tweens", "clips")]
    public string What = "";

    [GlobalSetup]
    public void Prepare()
    {
        Statics.ResetAll();
        var wave = Curve.Linear(0, 0, 1, 100);
        // One looping clip serves all objects, as each Animation keeps its own state, and it never
        // runs out during the measurement.
        var clip = new Clip { Name = "GO", Wrap = WrapMode.Loop }.Track("", "turn.z", wave).Track("", "at.y", wave)
            .Track("", "Camera.Size", wave);
        for (var i = 0; i < Count; i++)
        {
            var food = new SceneObject($"Food {i}");
            // No call of Play is needed, because PlayOnEnable is true by default.
            if (What == "clips") food.AddComponent<Animation>(a => a.Clip = clip);
            else food.Transform.MoveTo(new(100, 100), 1).BackAndForth();
        }
        FrameLoop.Run(draw: false);
    }

    [Benchmark(Description = "A frame of 500 of them")]
    public void Frame() => FrameLoop.Run(draw: false);
}
