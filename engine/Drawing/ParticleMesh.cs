namespace Kelvo.Engine;

/// <summary>Holds a quad for each particle of an effect. The quads are rebuilt whenever a camera sees the effect.</summary>
internal sealed class ParticleMesh
{
    private Vector3[] places = [];
    private Color[] colors = [];
    private Vector2 shape;
    private int quads;

    public Mesh Mesh { get; } = new("particles");

    public void Build(Particles effect, ReadOnlySpan<Particle> items, in Matrix4 toWorld, float scale)
    {
        // The longer side of the picture has the particle's size.
        var picture = effect.Picture is { Alive: true } p ? p.ShownSize : Vector2.One;
        shape = picture / MathF.Max(picture.x, picture.y);
        // Unused quads are sent to the GPU too, so the mesh is also rebuilt when it has far too many.
        var mostQuads = items.Length * 4 + 64;
        if (quads < items.Length || quads > mostQuads) Resize(items.Length);
        for (var i = 0; i < items.Length; i++) Put(i, effect, items[i], toWorld, scale);
        // All corners of an unused quad lie at 0, so that nothing of the quad is visible.
        places.AsSpan(items.Length * 4).Clear();
        Mesh.SetVertices(places);
        Mesh.SetColors(colors);
    }

    private void Put(int quad, Particles effect, in Particle p, in Matrix4 toWorld, float scale)
    {
        var age = p.age / p.lifetime;
        var growth = effect.SizeOverLife is { Count: > 0 } curve ? curve.Evaluate(age) : 1;
        var halfSize = p.startSize * scale * 0.5f * growth;
        var (sin, cos) = MathF.SinCos(p.rotation * Mathf.Deg2Rad);
        var center = toWorld.MultiplyPoint3x4(p.position);
        var x = new Vector3(cos, sin) * (halfSize * shape.x);
        var y = new Vector3(-sin, cos) * (halfSize * shape.y);
        var color = (Color)p.startColor * ColorAt(effect.ColorsOverLife, age);
        var to = quad * 4;
        places[to] = center - x - y;
        places[to + 1] = center - x + y;
        places[to + 2] = center + x + y;
        places[to + 3] = center + x - y;
        colors[to] = color;
        colors[to + 1] = color;
        colors[to + 2] = color;
        colors[to + 3] = color;
    }

    private static Color ColorAt(List<Color> colors, float age)
    {
        if (colors.Count == 0) return Color.White;
        var last = colors.Count - 1;
        var place = Mathf.Clamp01(age) * last;
        var before = (int)place;
        return before >= last ? colors[last] : Color.Lerp(colors[before], colors[before + 1], place - before);
    }

    /// <summary>Makes more quads than are needed now, so that a growing effect does not need new arrays in every frame.</summary>
    private void Resize(int needed)
    {
        quads = needed + needed / 2 + 8;
        places = new Vector3[quads * 4];
        colors = new Color[quads * 4];
        var uvs = new Vector2[quads * 4];
        var indices = new int[quads * 6];
        for (var i = 0; i < quads; i++)
        {
            uvs[i * 4 + 1] = new(0, 1);
            uvs[i * 4 + 2] = new(1, 1);
            uvs[i * 4 + 3] = new(1, 0);
            for (var c = 0; c < 6; c++) indices[i * 6 + c] = i * 4 + Mesh.QuadTriangles[c];
        }
        Mesh.Clear();
        Mesh.SetVertices(places);
        Mesh.SetUv(0, (ReadOnlySpan<Vector2>)uvs);
        Mesh.SetTriangles((ReadOnlySpan<int>)indices);
    }
}
