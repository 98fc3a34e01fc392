namespace Kelvo.Engine;

/// <summary>One upright quad for each particle, rebuilt when a camera sees them.</summary>
internal sealed class ParticleMesh
{
    private Vector3[] places = [];
    private Color[] colors = [];
    private Vector2 shape;
    private int quads = -1;

    public Mesh Mesh { get; } = new("particles");

    public void Build(Particles effect, ReadOnlySpan<Particle> items, in Matrix4 toWorld, float scale)
    {
        // The longer side of the picture has the particle's size.
        var picture = effect.Picture is { Alive: true } p ? p.ShownSize : Vector2.One;
        shape = picture / MathF.Max(picture.x, picture.y);
        // Spare quads are sent to the GPU too, so there must not be too many.
        var mostQuads = items.Length * 4 + 64;
        if (quads < items.Length || quads > mostQuads) Resize(items.Length);
        for (var i = 0; i < items.Length; i++) Put(i, effect, items[i], toWorld, scale);
        // A quad without a particle shrinks to a point, which draws nothing.
        places.AsSpan(items.Length * 4).Clear();
        Mesh.SetVertices(places);
        Mesh.SetColors(colors);
    }

    private void Put(int quad, Particles effect, in Particle p, in Matrix4 toWorld, float scale)
    {
        var age = p.age / p.lifetime;
        var growth = effect.SizeOverLife is { Count: > 0 } curve ? curve.Evaluate(age) : 1;
        var size = p.startSize * scale * 0.5f * growth;
        var (sin, cos) = MathF.SinCos(p.rotation * Mathf.Deg2Rad);
        var center = toWorld.MultiplyPoint3x4(p.position);
        var x = new Vector3(cos, sin) * (size * shape.x);
        var y = new Vector3(-sin, cos) * (size * shape.y);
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

    private static Color ColorAt(List<Color> over, float age)
    {
        if (over.Count == 0) return Color.White;
        var last = over.Count - 1;
        var at = Mathf.Clamp01(age) * last;
        var before = (int)at;
        return before >= last ? over[last] : Color.Lerp(over[before], over[before + 1], at - before);
    }

    /// <summary>The size changes in steps, so that a changing number does not make new arrays every frame.</summary>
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
            ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
            for (var c = 0; c < 6; c++) indices[i * 6 + c] = i * 4 + corners[c];
        }
        Mesh.Clear();
        Mesh.SetVertices(places);
        Mesh.SetUv(0, (ReadOnlySpan<Vector2>)uvs);
        Mesh.SetTriangles((ReadOnlySpan<int>)indices);
    }
}
