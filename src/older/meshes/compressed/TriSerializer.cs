using Kelvo.Engine;

namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>
/// Writes and reads the triangles of one shape. <see cref="TriSpanner"/> turns the triangles into a list of vertex references, and the
/// vertices are numbered in the order in which this list first names them. For example, the list can be 0, 1, 2, 3, 1, 4. Its first part,
/// which counts up from 0 to 3, is not stored.
/// </summary>
public static class TriSerializer
{
    private const int WidthMask = 0x1F, Sequential = 0x20;

    public static void TrisToBytes(Vector3[] oldVert, int[] oldTriangle, out Vector3[] newVert, out byte[] newTrianglesBytes) =>
        TrisToBytes(oldVert, oldTriangle, new BoneWeight[oldVert.Length], out newVert, out newTrianglesBytes, out _);

    public static void TrisToBytes(Vector3[] oldVert, int[] oldTriangle, BoneWeight[] bw, out Vector3[] newVert,
        out byte[] newTrianglesBytes, out BoneWeight[] newBW)
    {
        using var stream = new MemoryStream();
        var numbers = new int[oldVert.Length];
        var count = Write(stream, oldTriangle, numbers);
        newVert = Remap(oldVert, numbers, count);
        newBW = Remap(bw, numbers, count);
        newTrianglesBytes = stream.ToArray();
    }

    /// <summary>
    /// Writes the triangles. Fills <paramref name="id_remap"/> with the new number of each vertex, or −1 for an unused vertex, and returns
    /// how many vertices are used.
    /// </summary>
    public static int Write(Stream stream, int[] triangles, int[] id_remap)
    {
        Array.Fill(id_remap, -1);
        List<int> references = [], codes = [];
        var used = 0;
        TriSpanner.Deconstruct(triangles, (stripVertices, stripCodes) =>
        {
            codes.AddRange(stripCodes);
            foreach (var vertex in stripVertices)
            {
                if (id_remap[vertex] < 0)
                {
                    id_remap[vertex] = used;
                    used++;
                }
                references.Add(id_remap[vertex]);
            }
        });
        // The first three references are always 0, 1 and 2, so they are not stored.
        if (references is not ([] or [0, 1, 2, ..])) throw new ArgumentException("The first triangle names a vertex twice");
        var steps = references.Skip(3).Zip(references.Skip(2), (number, previous) => number - previous).ToArray();
        WriteBlock(new(stream), codes, steps);
        return used;
    }

    /// <summary>Returns three vertex indices for each triangle. The first vertex of the shape has the index 0.</summary>
    public static int[] Read(byte[] bytes, ref int bIndex)
    {
        var reader = new PackedReader(bytes, bIndex);
        var indices = Read(reader);
        bIndex = reader.Position;
        return indices;
    }

    public static T[] Remap<T>(T[] src, int[]? id_remap, int vr_count)
    {
        if (id_remap == null) return src;
        var result = new T[vr_count];
        for (var i = 0; i < src.Length; i++)
            if (id_remap[i] >= 0) result[id_remap[i]] = src[i];
        return result;
    }

    /// <summary>Returns how many bits are needed to store <paramref name="count"/> different values. The result is at least 1.</summary>
    public static int RangeBits(int count) => count <= 2 ? 1 : int.Log2(count - 1) + 1;

    public static IEnumerable<int[]> GetSubmeshes(Mesh mesh) => Enumerable.Range(0, mesh.SubMeshCount).Select(mesh.GetTriangles);

    public static void SetSubmeshes(Mesh mesh, IReadOnlyList<int[]> submeshes)
    {
        mesh.SubMeshCount = submeshes.Count;
        for (var i = 0; i < submeshes.Count; i++) mesh.SetTriangles(submeshes[i], i);
    }

    internal static int[] Read(PackedReader reader)
    {
        var triCount = reader.Count();
        var refCount = reader.Count();
        var format = reader.Byte();
        var width = format & WidthMask;
        var sequential = (format & Sequential) != 0;
        var bias = width > 8 ? reader.Int16() : reader.Byte();
        // The smallest step from one reference to the next. It is at most 1, and the bias tells how far below 1 it lies.
        var id_min = 1 - bias;
        // The first three references are always 0, 1 and 2, and refCount leaves them out. The run counts the references after them that go
        // on with 3, 4 and so on.
        var run = sequential ? refCount : reader.Count();
        if (width == 0 || run > refCount || refCount > 3 * triCount) throw reader.Fault("a triangle block contradicts itself");

        var codes = reader.UnpackBits(triCount, 2);
        var steps = reader.UnpackBits(refCount - run, width);
        var references = new int[3 + refCount];
        var firstStored = 3 + run;
        for (var i = 0; i < firstStored; i++) references[i] = i;
        // After the run, each reference is stored as its difference to the previous reference. In a damaged file, the sum can leave the 16
        // bits of a reference.
        for (var i = firstStored; i < references.Length; i++)
            references[i] = (ushort)(references[i - 1] + id_min + steps[i - firstStored]);
        return TriSpanner.Reconstruct(references, codes, triCount);
    }

    private static void WriteBlock(BitWriter writer, List<int> codes, int[] steps)
    {
        if (Math.Max(codes.Count, steps.Length) > short.MaxValue)
            throw new ArgumentException($"A shape holds at most {short.MaxValue} triangles and vertex references");
        // A block without steps needs no bias, but files give it the bias 2. So its smallest step is set to −1.
        var id_min = steps.Length > 0 ? steps.Min() : -1;
        var id_max = steps.Length > 0 ? steps.Max() : 0;
        // The format has no place for a negative bias.
        if (id_min > 1) throw new NotSupportedException("id_min <= 1 assumption failed!");
        var bias = 1 - id_min;
        var width = RangeBits(id_max - id_min + 1);
        // The first part of the references counts up, and is not stored.
        var unstored = steps.TakeWhile(step => step == 1).Count();

        writer.WriteRun([codes.Count, steps.Length], 16);
        var format = unstored == steps.Length ? width | Sequential : width;
        writer.Write(format, 8);
        var biasWidth = width > 8 ? 16 : 8;
        writer.Write(bias, biasWidth);
        if (unstored < steps.Length) writer.Write(unstored, 16);
        writer.WriteRun(codes, 2);
        writer.WriteRun(steps.Skip(unstored).Select(step => step - id_min), width);
    }
}
