/*
 * Keeps the geometry of a mesh in main memory: one channel of values per vertex attribute, and one
 * list of indices with a topology per sub-mesh. Setters copy their input into these channels and
 * raise a version number, by which a reader can tell that its own copy is out of date. Vertices
 * must be set before indices, because indices are checked against the current vertex count.
 * Setting indices also recalculates the bounds, while setting vertices alone leaves them as they
 * were. Vertices may later be replaced by fewer ones without touching the indices, so code that
 * follows indices must expect some that point past the end.
 */
using System.Runtime.InteropServices;

namespace Kelvo.Engine;

public enum MeshTopology { Triangles, Lines, Points }

/// <summary>
/// Holds vertices and the triangles between them. Code sets one array after the other, and each is copied. While an array is shorter
/// than the vertices, its missing entries count as zero.
/// </summary>
public sealed class Mesh : EngineObject
{
    /// <summary>
    /// Two triangles that share the diagonal from corner 0 to corner 2. They fit the corner order
    /// in SetQuad. All quads read this one array, so it must not be changed.
    /// </summary>
    internal static readonly int[] QuadTriangles = [0, 1, 2, 0, 2, 3];

    private readonly Channel<Vector3> vertices = new(), normals = new();
    private readonly Channel<Vector4> tangents = new();
    private readonly Channel<Vector4>[] uvs = [new(), new(), new(), new()];
    private readonly Channel<Color> colors = new();
    private readonly Channel<BoneWeight> weights = new();
    /// <summary>
    /// Holds at least one part at all times, so parts[0] can be used without a check.
    /// </summary>
    private readonly List<Part> parts = [new()];
    private Matrix4[] bindPoses = [];
    private Bounds bounds;

    public Mesh(string name = "") => Name = name;

    public Mesh(Mesh source)
    {
        Name = source.Name;
        CopyFrom(source);
    }

    /// <summary>Creates a rectangle around the origin, which shows a whole texture.</summary>
    public static Mesh Quad(float width, float height, string name = "Quad") =>
        Quad(new Rect(-width / 2, -height / 2, width, height), name);

    public static Mesh Quad(Rect r, string name = "Quad")
    {
        var mesh = new Mesh(name);
        mesh.SetQuad(r, new Rect(0, 0, 1, 1));
        return mesh;
    }

    /// <summary>
    /// Grows with each call that replaces vertex data, indices, sub-meshes or bind poses, even when
    /// the new values equal the old ones. Assigning Bounds raises only BoundsVersion.
    /// </summary>
    internal int Version { get; private set; }
    internal int BoundsVersion { get; private set; }
    internal GpuMesh? Gpu;

    public int VertexCount => vertices.Count;
    /// <summary>
    /// Each read returns a new array. Changing an element of it does not change the mesh: the array
    /// must be assigned back. In a loop, read it once before the loop.
    /// </summary>
    public Vector3[] Vertices { get => vertices.ToArray(); set => SetVertices(value); }
    public Vector3[] Normals { get => normals.ToArray(); set => SetNormals(value); }
    public Vector4[] Tangents { get => tangents.ToArray(); set => SetTangents(value); }
    public Vector2[] Uv { get => GetUv(0); set => SetUv(0, value); }
    public Vector2[] Uv2 { get => GetUv(1); set => SetUv(1, value); }
    public Vector2[] Uv3 { get => GetUv(2); set => SetUv(2, value); }
    public Vector2[] Uv4 { get => GetUv(3); set => SetUv(3, value); }
    public Color[] Colors { get => colors.ToArray(); set => SetColors(value); }
    public BoneWeight[] BoneWeights { get => weights.ToArray(); set { weights.Set(value); Version++; } }
    public Matrix4[] BindPoses { get => [.. bindPoses]; set { bindPoses = [.. value]; Version++; } }

    /// <summary>The vertices without a copy. The span must not be used after the vertices are set again.</summary>
    public ReadOnlySpan<Vector3> VertexSpan => vertices.Span;

    /// <summary>Returns the triangles of all sub-meshes. Setting triangles leaves a single sub-mesh.</summary>
    public int[] Triangles
    {
        get => parts.Count == 1 ? parts[0].Indices.ToArray() : [.. parts.SelectMany(p => p.Indices.ToArray())];
        set
        {
            // Drops the other sub-meshes first, so that the new indices in sub-mesh 0 are the only
            // ones left.
            SubMeshCount = 1;
            SetTriangles(value);
        }
    }

    /// <summary>The box around the mesh, in the mesh's own coordinates.</summary>
    public Bounds Bounds
    {
        get => bounds;
        set
        {
            bounds = value;
            BoundsVersion++;
        }
    }

    /// <summary>
    /// Shrinking removes sub-meshes from the end, and growing adds empty ones. A value of 0 or less
    /// leaves one sub-mesh.
    /// </summary>
    public int SubMeshCount
    {
        get => parts.Count;
        set
        {
            while (parts.Count > Math.Max(1, value)) parts.RemoveAt(parts.Count - 1);
            while (parts.Count < value) parts.Add(new());
            Version++;
        }
    }

    /// <summary>
    /// Indices and bounds stay as they are. When vertices move but the indices are not set again,
    /// RecalculateBounds must be called to make the box fit.
    /// </summary>
    public void SetVertices(ReadOnlySpan<Vector3> values) { vertices.Set(values); Version++; }
    public void SetVertices(List<Vector3> values) => SetVertices(CollectionsMarshal.AsSpan(values));
    public void SetNormals(ReadOnlySpan<Vector3> values) { normals.Set(values); Version++; }
    public void SetTangents(ReadOnlySpan<Vector4> values) { tangents.Set(values); Version++; }
    public void SetColors(ReadOnlySpan<Color> values) { colors.Set(values); Version++; }
    public void SetColors(List<Color> values) => SetColors(CollectionsMarshal.AsSpan(values));

    public void SetColors(List<Color32> values) => SetColors(CollectionsMarshal.AsSpan(values));

    public void SetColors(ReadOnlySpan<Color32> values)
    {
        // Resize may hand back old values, so the loop has to write every element. Each colour is
        // converted directly into the channel, without an array in between.
        var to = colors.Resize(values.Length);
        for (var i = 0; i < to.Length; i++) to[i] = values[i];
        Version++;
    }

    /// <summary>
    /// Channels store four components for each vertex. Only x and y are returned here, so z and w
    /// of wider coordinates are left out.
    /// </summary>
    public Vector2[] GetUv(int channel) => Array.ConvertAll(uvs[channel].ToArray(), v => new Vector2(v.x, v.y));

    public void SetUv(int channel, ReadOnlySpan<Vector2> values)
    {
        var to = uvs[channel].Resize(values.Length);
        for (var i = 0; i < to.Length; i++) to[i] = values[i];
        Version++;
    }

    public void SetUv(int channel, List<Vector2> values) => SetUv(channel, CollectionsMarshal.AsSpan(values));

    public void SetUv(int channel, ReadOnlySpan<Vector3> values)
    {
        var to = uvs[channel].Resize(values.Length);
        for (var i = 0; i < to.Length; i++) to[i] = values[i];
        Version++;
    }

    public void SetUv(int channel, ReadOnlySpan<Vector4> values) { uvs[channel].Set(values); Version++; }

    public int[] GetTriangles(int subMesh = 0) => parts[subMesh].Indices.ToArray();
    public MeshTopology GetTopology(int subMesh = 0) => parts[subMesh].Topology;

    public void SetTriangles(ReadOnlySpan<int> indices, int subMesh = 0) => SetIndices(indices, MeshTopology.Triangles, subMesh);
    public void SetTriangles(List<int> indices, int subMesh = 0) => SetTriangles(CollectionsMarshal.AsSpan(indices), subMesh);

    /// <summary>Replaces the indices of a sub-mesh, and recalculates the bounds.</summary>
    public void SetIndices(ReadOnlySpan<int> indices, MeshTopology topology, int subMesh = 0)
    {
        if (topology == MeshTopology.Triangles && indices.Length % 3 != 0)
            throw new ArgumentException($"Mesh \"{Name}\": the number of triangle indices must be a multiple of 3, not {indices.Length}");
        // Stays −1 for an empty index list, which makes DrawnCount add nothing for this sub-mesh.
        var highest = -1;
        foreach (var index in indices)
        {
            // The cast lets one comparison reject negative indices too: −1 becomes 4294967295,
            // which is above any vertex count. All indices are checked before the sub-mesh is
            // changed, so a rejected list leaves the old one in place.
            if ((uint)index >= (uint)vertices.Count)
                throw new ArgumentOutOfRangeException(nameof(indices),
                    $"Mesh \"{Name}\" has {vertices.Count} vertices, none with index {index}");
            highest = Math.Max(highest, index);
        }
        parts[subMesh].Indices.Set(indices);
        parts[subMesh].Highest = highest;
        parts[subMesh].Topology = topology;
        Version++;
        // This replaces bounds that were assigned earlier. Bounds of one's own must therefore be
        // set after the indices of all sub-meshes.
        RecalculateBounds();
    }

    /// <summary>Replaces the vertices, the triangles and the first texture coordinates by those of one rectangle.</summary>
    public void SetQuad(Rect r, Rect uv)
    {
        // The corners run from (XMin, YMin) over (XMin, YMax) and (XMax, YMax) to (XMax, YMin).
        // The texture corners below must keep the same order, or the picture would appear turned
        // or mirrored.
        ReadOnlySpan<Vector3> corners = [new(r.XMin, r.YMin), new(r.XMin, r.YMax), new(r.XMax, r.YMax), new(r.XMax, r.YMin)];
        ReadOnlySpan<Vector2> cornerUvs = [new(uv.XMin, uv.YMin), new(uv.XMin, uv.YMax), new(uv.XMax, uv.YMax), new(uv.XMax, uv.YMin)];
        // The vertices come first: in a new mesh without vertices, SetTriangles would reject index
        // 0. Normals, tangents, colours and bone weights are not touched.
        SetVertices(corners);
        SetUv(0, cornerUvs);
        SubMeshCount = 1;
        SetTriangles(QuadTriangles);
    }

    /// <summary>Sets the bounds to the box around all vertices, even those that no triangle uses.</summary>
    public void RecalculateBounds()
    {
        var all = vertices.Span;
        if (all.Length == 0)
        {
            Bounds = default;
            return;
        }
        // Starts from a real vertex and not from zero, because otherwise the box would always
        // include the origin.
        Vector3 min = all[0], max = all[0];
        foreach (ref readonly var v in all)
        {
            min = Vector3.Min(min, v);
            max = Vector3.Max(max, v);
        }
        Bounds = Bounds.MinMax(min, max);
    }

    /// <summary>
    /// Gives each vertex the normalized sum of the normals of its triangles. Triangles that share a
    /// vertex are shaded smoothly across it, so a hard edge needs separate vertices on each side.
    /// Sub-meshes of lines and points add nothing.
    /// </summary>
    public void RecalculateNormals()
    {
        var all = vertices.Span;
        var sums = new Vector3[all.Length];
        foreach (var part in parts)
        {
            if (part.Topology != MeshTopology.Triangles) continue;
            var index = part.Indices.Span;
            for (var i = 0; i < index.Length; i += 3)
            {
                int a = index[i], b = index[i + 1], c = index[i + 2];
                // A triangle can lose a vertex when the vertices are replaced by fewer ones.
                if (Math.Max(a, Math.Max(b, c)) >= all.Length) continue;
                // The cross product is not normalized here. Its length is twice the area of the
                // triangle, so larger triangles count more: right triangles with legs of 1 and of
                // 2 weigh 1 and 4.
                var normal = Vector3.Cross(all[b] - all[a], all[c] - all[a]);
                sums[a] += normal;
                sums[b] += normal;
                sums[c] += normal;
            }
        }
        for (var i = 0; i < sums.Length; i++) sums[i] = sums[i].Normalized;
        SetNormals(sums);
    }

    /// <summary>Removes all vertices and triangles. The bind poses stay, because they belong to the bones.</summary>
    public void Clear()
    {
        // An empty set only puts the count to 0 and keeps the array, so a mesh that is cleared and
        // filled again, as LineRenderer does, can reuse its memory.
        vertices.Set([]);
        normals.Set([]);
        tangents.Set([]);
        colors.Set([]);
        weights.Set([]);
        foreach (var uv in uvs) uv.Set([]);
        SubMeshCount = 1;
        parts[0].Indices.Set([]);
        // Must be reset by hand, since SetIndices is not called here. A leftover 7 would make
        // DrawnCount return 8 for an empty mesh.
        parts[0].Highest = -1;
        Bounds = default;
        Version++;
    }

    /// <summary>
    /// Replaces everything but the name and the GPU object. Indices are copied directly, because
    /// SetIndices would reject those that point beyond the source's vertices and would overwrite
    /// bounds that were set by hand.
    /// </summary>
    public void CopyFrom(Mesh source)
    {
        vertices.Set(source.vertices.Span);
        normals.Set(source.normals.Span);
        tangents.Set(source.tangents.Span);
        colors.Set(source.colors.Span);
        weights.Set(source.weights.Span);
        for (var i = 0; i < uvs.Length; i++) uvs[i].Set(source.uvs[i].Span);
        // Makes the number of parts equal before the loop below pairs them by index.
        SubMeshCount = source.SubMeshCount;
        for (var i = 0; i < parts.Count; i++)
        {
            parts[i].Indices.Set(source.parts[i].Indices.Span);
            parts[i].Topology = source.parts[i].Topology;
            parts[i].Highest = source.parts[i].Highest;
        }
        bindPoses = [.. source.bindPoses];
        Bounds = source.Bounds;
        Version++;
    }

    /// <summary>
    /// The number of vertices that the GPU needs. It is greater than <see cref="VertexCount"/> when the vertices were replaced by fewer
    /// ones, but indices still point beyond them.
    /// </summary>
    internal int DrawnCount
    {
        get
        {
            var count = vertices.Count;
            // With 8 vertices and a highest index of 7, replacing the vertices by 4 gives a
            // VertexCount of 4, but still 8 here. The stored Highest saves a walk through all
            // indices.
            for (var i = 0; i < parts.Count; i++) count = Math.Max(count, parts[i].Highest + 1);
            return count;
        }
    }

    internal ReadOnlySpan<Vector3> NormalSpan => normals.Span;
    internal ReadOnlySpan<Vector4> TangentSpan => tangents.Span;
    internal ReadOnlySpan<Color> ColorSpan => colors.Span;
    internal ReadOnlySpan<BoneWeight> WeightSpan => weights.Span;
    internal ReadOnlySpan<Matrix4> BindPoseSpan => bindPoses;
    internal ReadOnlySpan<Vector4> UvSpan(int channel) => uvs[channel].Span;
    internal ReadOnlySpan<int> IndexSpan(int subMesh) => parts[subMesh].Indices.Span;

    protected override void Release()
    {
        // Clearing the reference afterwards keeps a second call from releasing the same GPU object
        // again.
        Gpu?.Release();
        Gpu = null;
    }

    /// <summary>
    /// Highest must be updated wherever Indices is replaced, because DrawnCount relies on it.
    /// </summary>
    private sealed class Part
    {
        public readonly Channel<int> Indices = new();
        public MeshTopology Topology;

        /// <summary>The highest index, or −1 when there are none.</summary>
        public int Highest = -1;
    }

    /// <summary>A list whose memory is reused when its values are replaced.</summary>
    private sealed class Channel<T>
    {
        private T[] items = [];
        public int Count { get; private set; }
        public ReadOnlySpan<T> Span => items.AsSpan(0, Count);
        public T[] ToArray() => Span.ToArray();
        public void Set(ReadOnlySpan<T> values) => values.CopyTo(Resize(values.Length));

        /// <summary>
        /// Returns the space for exactly count values, which the caller must fill completely. Old
        /// values are not carried over when the array grows, and are still there when it does not.
        /// Growing at least doubles the array: from 4 items, a count of 5 makes 8. Spans taken
        /// earlier may then show the old array.
        /// </summary>
        public Span<T> Resize(int count)
        {
            if (items.Length < count) items = new T[Math.Max(count, items.Length * 2)];
            Count = count;
            return items.AsSpan(0, count);
        }
    }
}
