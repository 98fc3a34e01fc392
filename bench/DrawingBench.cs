/*
 * Measures a frame in which each picture moves and changes its colour while state machines run.
 * Prepare builds the pictures, adds the machines of MachineBench and runs one frame ahead of the
 * measurement. Frame then alters the transforms and materials kept in the list and runs the
 * engine.
 */
namespace Kelvo.Bench;

/// <summary>
/// 3,000 moving pictures with materials of their own and 500 running machines: a whole frame except the GPU's work. Less than 4 ms, and no
/// garbage.
/// </summary>
[MemoryDiagnoser]
public class DrawingBench
{
    private readonly List<(Transform place, Material material)> pictures = [];
    private int frame;

    [GlobalSetup]
    public void Prepare()
    {
        Statics.ResetAll();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.Position = new(0, 0, -1000);
        var mesh = Mesh.Quad(50, 50);
        for (var i = 0; i < 3000; i++)
        {
            var o = new SceneObject($"Picture {i}", typeof(MeshFilter), typeof(MeshRenderer));
            o.Transform.Position = new(i % 60 * 20 - 600, i / 60 * 20 - 500, i % 7);
            o.GetComponent<MeshFilter>()!.SharedMesh = mesh;
            var material = o.GetComponent<MeshRenderer>()!.SharedMaterial = new("KelvoUber/RGBA/TC/Blend: Alpha");
            pictures.Add((o.Transform, material));
        }
        MachineBench.AddMachines();
        FrameLoop.Run(draw: false);
    }

    [Benchmark(Description = "A frame of 3,000 pictures and 500 machines")]
    public void Frame()
    {
        frame++;
        foreach (var (place, material) in pictures)
        {
            // Odd frames add 1 and even frames take it away, so the pictures never drift from
            // their grid.
            place.LocalPosition += new Vector3(frame % 2 * 2 - 1, 0, 0);
            // Alpha climbs from 0 to 0.99 and starts over: frame 137 gives 0.37.
            material.Color = new(1, 1, 1, frame % 100 / 100f);
        }
        FrameLoop.Run(draw: false);
    }
}
