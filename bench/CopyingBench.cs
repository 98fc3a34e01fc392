namespace Kelvo.Bench;

/// <summary>A character of 20 objects with 50 components: well below 0.1 ms.</summary>
[MemoryDiagnoser, ShortRunJob]
public class CopyingBench
{
    public sealed class Joint : Script
    {
        public float Stiffness = 1, Weight = 2;
        public Vector3 Limit;
        public string Word = "carrot";
        public Transform? Next, Outside;
        public List<string> Words = ["a", "b"];
        public Color Tint { get; set; }
        public bool Loose;
    }

    private SceneObject source = null!;
    private int clones;

    [GlobalSetup]
    public void Setup()
    {
        FrameLoop.Run(draw: false);
        source = SceneObject.Dormant("Carrot");
        var mesh = Mesh.Quad(10, 10);
        var material = new Material("SVG/Color");
        // Parts 1 to 7 hang on the character itself, the other twelve on these.
        for (var i = 0; i < 20; i++)
        {
            var o = i == 0 ? source : SceneObject.Dormant("Part" + i);
            if (i > 0) o.Transform.SetParent(i < 8 ? source.Transform : source.Transform.GetChild(i % 7), keepWorld: false);
            if (i < 15)
            {
                o.AddComponent<MeshFilter>().SharedMesh = mesh;
                o.AddComponent<MeshRenderer>().SharedMaterial = material;
            }
            o.AddComponent<Joint>().Next = source.Transform;
        }
    }

    /// <summary>The way templates are put into scene files: no component wakes.</summary>
    [Benchmark]
    public SceneObject Tree() => new Copier().Tree(source);

    [Benchmark]
    public void CloneAndDestroy()
    {
        EngineObject.DestroyNow(EngineObject.Clone(source));
        clones++;
        // Otherwise the list of components waiting for their start would grow without end.
        if (clones % 100 == 0) FrameLoop.Run(draw: false);
    }
}
