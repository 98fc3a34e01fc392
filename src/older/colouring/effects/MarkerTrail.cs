using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>A growing trail of square sprites in one mesh. Each sprite wobbles around its position.</summary>
public sealed class MarkerTrail : Script
{
    /// <summary>The distance between two sprites, as a share of their size.</summary>
    public float min_shift = 0.1f;
    private readonly List<Vector3> vertices = [];
    private readonly List<Vector2> uv = [];
    private readonly List<int> triangles = [];

    public List<TrailSegment> segments { get; } = [];

    public Mesh mesh
    {
        get
        {
            var filter = SceneObject.GetOrAddComponent<MeshFilter>();
            if (!filter.SharedMesh) filter.Mesh = new();
            return filter.Mesh!;
        }
    }

    /// <summary>
    /// Adds a sprite. With <paramref name="interpolate"/>, further sprites fill the gap between the trail's end and the new position, and a
    /// position too near to the trail's end adds nothing.
    /// </summary>
    public void AddSegment(Vector3 pos, float size, bool interpolate)
    {
        pos.z = 0;
        var canInterpolate = segments.Count > 0 && min_shift * size != 0;
        if (!interpolate || !canInterpolate)
        {
            segments.Add(new(pos, size));
            return;
        }
        var last = segments[^1];
        var steps = (pos - last.pos).Magnitude / (min_shift * size);
        var isTooNear = steps < 1;
        if (isTooNear) return;
        var count = (int)MathF.Round(steps);
        for (var i = 1; i <= count; i++)
        {
            var share = (float)i / count;
            segments.Add(new(Vector3.Lerp(last.pos, pos, share), Mathf.Lerp(last.size, size, share)));
        }
    }

    public void Rebuild(float phase, float amplitude)
    {
        var before = vertices.Count;
        if (segments.Count == 0 && before == 0) return;
        var shown = mesh;
        vertices.Clear();
        uv.Clear();
        triangles.Clear();
        foreach (var segment in segments) segment.AddSprite(vertices, uv, triangles, phase, amplitude);
        var hasNewCount = vertices.Count != before;
        if (hasNewCount) shown.Clear();
        shown.SetVertices(vertices);
        if (hasNewCount)
        {
            shown.SetUv(0, uv);
            shown.SetTriangles(triangles);
        }
        shown.RecalculateBounds();
    }

    // Reading the property makes the mesh, so that the object has a mesh even before the first sprite.
    protected override void OnStart() => _ = mesh;

    /// <summary>The size is half the sprite's side.</summary>
    public sealed class TrailSegment(Vector3 pos, float size)
    {
        public Vector3 pos = pos;
        public float size = size;
        public Vector2 phase = new Vector2(Rng.Value, Rng.Value) * MathF.Tau;

        public void AddSprite(List<Vector3> vertices, List<Vector2> uv, List<int> triangles, float trailPhase, float amplitude)
        {
            var middle = pos + new Vector3(MathF.Sin(phase.x + trailPhase), MathF.Sin(phase.y + trailPhase), 0) * amplitude * size;
            var k = vertices.Count;
            // A span makes no garbage.
            ReadOnlySpan<int> corners = [k + 1, k, k + 2, k + 2, k + 3, k + 1];
            triangles.AddRange(corners);
            for (var i = 0; i < 4; i++)
            {
                var corner = new Vector2(i % 2, i / 2);
                uv.Add(corner);
                var fromMiddle = corner * 2 - Vector2.One;
                vertices.Add(middle + (Vector3)fromMiddle * size);
            }
        }
    }
}
