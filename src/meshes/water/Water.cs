using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// Water at a fixed place, built of narrow segments. Bodies that fall into the water make a splash. The water's own object has to stand at
/// the origin.
/// </summary>
public sealed class Water : Script
{
    private const float SpringConstant = 0.02f, Damping = 0.04f, Spread = 0.05f, Z = -1;
    private const int SegmentWidth = 40, SpreadPasses = 8;

    /// <summary>A template with particles.</summary>
    public SceneObject? splash;

    /// <summary>The material of the surface line.</summary>
    public Material? mat;

    /// <summary>A template with a mesh filter and a renderer, copied for each segment.</summary>
    public SceneObject? watermesh;

    /// <summary>The clip of a splash. It does not begin while any clip called "Splash" plays.</summary>
    public EngineObject? SoundObject;

    private LineRenderer? line;
    private Vector3[] nodes = [];
    private float[] velocities = [], flows = [];
    private Mesh[] meshes = [];
    private float restLevel, bottom;

    internal ReadOnlySpan<Vector3> Nodes => nodes;

    public void SpawnWater(float Left, float Width, float Top, float Bottom)
    {
        // With this trigger, other scripts on this object can notice bodies anywhere in the water. The splashes do not need it, because
        // each segment has a trigger of its own.
        var box = SceneObject.AddComponent<BoxCollider2D>();
        box.Offset = new(Left + Width / 2, (Top + Bottom) / 2);
        box.Size = new(Width, Top - Bottom);
        box.IsTrigger = true;
        var count = Math.Max(Mathf.RoundToInt(Width) / SegmentWidth, 1);
        restLevel = Top;
        bottom = Bottom;
        velocities = new float[count + 1];
        flows = new float[count];
        nodes = [.. Enumerable.Range(0, count + 1).Select(i => new Vector3(Left + Width * i / count, Top, Z))];

        line = SceneObject.GetOrAddComponent<LineRenderer>();
        line.StartWidth = 0.1f;
        line.EndWidth = 0.1f;
        // The line lies behind everything else, for old scenes.
        if (mat) line.Material = OwnedAssets.Keep(SceneObject, "surface line", new Material(mat) { Queue = 1000 });
        meshes = [.. Enumerable.Range(0, count).Select(AddSegment)];
        UpdateMeshes();
    }

    /// <summary>Pushes the surface at a world x. Does nothing beside the water.</summary>
    public void Splash(float xpos, float velocity, bool playSound)
    {
        if (nodes.Length == 0 || xpos < nodes[0].x || xpos > nodes[^1].x) return;
        if (playSound && SoundObject is AudioClip clip && !AudioController.Plays("Splash")) Audio.PlaySound(clip);
        var nearest = Mathf.RoundToInt(Mathf.InverseLerp(nodes[0].x, nodes[^1].x, xpos) * (nodes.Length - 1));
        velocities[nearest] += velocity;
        if (splash) Spray(splash, nodes[nearest], MathF.Abs(velocity));
    }

    protected override void OnStart() => SpawnWater(Left: -1850, Width: 3110, Top: -526, Bottom: -1000);

    protected override void OnFixedUpdate()
    {
        for (var i = 0; i < nodes.Length; i++)
        {
            var acceleration = -SpringConstant * (nodes[i].y - restLevel) - Damping * velocities[i];
            nodes[i].y += velocities[i];
            velocities[i] += acceleration;
        }
        for (var pass = 0; pass < SpreadPasses; pass++) SpreadToNeighbours();
        UpdateMeshes();
    }

    private void SpreadToNeighbours()
    {
        for (var i = 0; i < flows.Length; i++) flows[i] = Spread * (nodes[i + 1].y - nodes[i].y);
        for (var i = 0; i < flows.Length; i++)
        {
            velocities[i] += flows[i];
            velocities[i + 1] -= flows[i];
            nodes[i].y += flows[i];
            nodes[i + 1].y -= flows[i];
        }
    }

    private void UpdateMeshes()
    {
        line?.SetPoints(nodes);
        for (var i = 0; i < meshes.Length; i++) ShapeSegment(meshes[i], i);
    }

    private void ShapeSegment(Mesh mesh, int i) =>
        mesh.SetVertices((ReadOnlySpan<Vector3>)[nodes[i], nodes[i + 1], nodes[i] with { y = bottom }, nodes[i + 1] with { y = bottom }]);

    private Mesh AddSegment(int i)
    {
        var mesh = OwnedAssets.Keep(SceneObject, $"segment {i}", new Mesh("Water segment"));
        ShapeSegment(mesh, i);
        mesh.Uv = [new(0, 1), new(1, 1), new(0, 0), new(1, 0)];
        mesh.Triangles = [0, 1, 3, 3, 2, 0];
        if (watermesh)
        {
            var body = Clone(watermesh, new(0, 0, Transform.Position.z), Quaternion.Identity);
            body.GetOrAddComponent<MeshFilter>().SharedMesh = mesh;
            body.Transform.SetParent(Transform);
        }

        var trigger = new SceneObject("Trigger");
        trigger.Transform.SetParent(Transform);

        // The trigger is 1 high, and its top lies at the rest level.
        trigger.Transform.Position = new((nodes[i].x + nodes[i + 1].x) / 2, restLevel - 0.5f);
        trigger.Transform.LocalScale = new(nodes[i + 1].x - nodes[i].x, 1, 1);
        trigger.AddComponent<BoxCollider2D>().IsTrigger = true;
        trigger.AddComponent<WaterDetector>();
        return mesh;
    }

    private void Spray(SceneObject template, Vector3 node, float strength)
    {
        // The drops of a stronger splash are faster and live longer.
        var lifetime = 0.93f + 0.07f * strength;

        // The copy below takes these values over from the template.
        if (template.GetComponent<Particles>() is { } drops)
        {
            drops.StartSpeed = 9 + 2 * MathF.Sqrt(strength);
            drops.Lifetime = lifetime;
        }
        // The drops fly towards the viewer, to a place above the middle of the water.
        var at = new Vector3(node.x, node.y - 0.35f, 1050);
        var aim = new Vector3(nodes[nodes.Length / 2].x, restLevel + 8, 5);
        // The object of the splash stays a little longer than its drops.
        Destroy(Clone(template, at, Quaternion.LookRotation(aim - at)), lifetime + 0.3f);
    }
}
