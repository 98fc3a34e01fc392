using Kelvo.Engine;

namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>
/// Reads one compressed mesh. The data is a header, followed by shapes with their fill, vertices, bone weights and triangles.
/// </summary>
internal sealed class MeshAssetReader(byte[] bytes)
{
    private const int MeshTypeMask = 3, Skinned = 0x40, HasAccuracy = 0x80;
    private const int Solid = 0, Linear = 1, TwoAxes = 2;

    private readonly PackedReader data = new(bytes);
    private readonly List<int> triangles = [];
    private Vector3[] vertices = [];
    private Vector2[] uv = [], uv2 = [];
    private BoneWeight[] weights = [];
    private Matrix4[] bindPoses = [];

    /// <summary>0 for a mesh without gradients, 1 with linear gradients, and 2 when some gradients have two axes.</summary>
    private int meshType;

    /// <summary>How many bits of a coordinate are its fraction.</summary>
    private int accuracy;

    /// <summary>The first vertex of the shape that is being read.</summary>
    private int first;

    public Mesh Read(string name)
    {
        var flags = data.Byte();
        meshType = flags & MeshTypeMask;
        if (meshType == 3) throw data.Fault("the mesh type is unknown");
        if ((flags & HasAccuracy) != 0) accuracy = data.Byte();
        if ((flags & Skinned) != 0) ReadBindPoses();

        var vertexCount = data.Count();
        var partCount = data.Count();
        vertices = new Vector3[vertexCount];
        uv = new Vector2[meshType >= 1 ? vertexCount : 0];
        uv2 = new Vector2[meshType == 2 ? vertexCount : 0];
        weights = new BoneWeight[bindPoses.Length > 0 ? vertexCount : 0];

        // The gradType of a shape takes no bits in a mesh of type 0, one bit in type 1, and two bits in type 2.
        var gradTypeBits = meshType;
        var gradTypes = data.UnpackBits(partCount, gradTypeBits);
        var indexBits = meshType == 0 ? 0 : data.Byte();
        if (meshType != 0 && indexBits == 0) throw data.Fault("fill indices have no width");
        var gradIndices = data.UnpackBits(partCount, indexBits);
        for (var i = 0; i < partCount; i++) ReadMeshPart(gradTypes[i], gradIndices[i]);

        return new(name)
        {
            Vertices = vertices,
            Triangles = [.. triangles],
            Uv = uv,
            Uv2 = uv2,
            BoneWeights = weights,
            BindPoses = bindPoses
        };
    }

    private void ReadBindPoses()
    {
        bindPoses = new Matrix4[data.Byte()];
        if (bindPoses.Length < 2) throw data.Fault("a skinned mesh needs two bones or more");
        foreach (ref var m in bindPoses.AsSpan())
        {
            m = Matrix4.Identity;
            m.m00 = data.Float();
            m.m10 = data.Float();
            m.m01 = data.Float();
            m.m11 = data.Float();
            m.m03 = data.Float();
            m.m13 = data.Float();
        }
    }

    private void ReadMeshPart(int gradType, int gradIndex)
    {
        // The file tells in hundredths of a unit how far the shape lies in front of the object.
        var z = -data.Byte() / 100f;
        var count = data.Count();
        if (first + count > vertices.Length) throw data.Fault("the shapes have more vertices than the mesh");
        var gradient = ReadGradient(gradType);
        UnpackToVertex(count, z);
        if (bindPoses.Length > 0) ReadBoneWeights(count);
        if (meshType == 1) FillAlongOneAxis(count, gradient, gradIndex);
        // Two bits can also hold the gradType 3, which has no meaning. The uv and uv2 of such a shape stay 0.
        if (meshType == 2 && gradType <= TwoAxes) FillAlongTwoAxes(count, gradient, gradType, gradIndex);
        foreach (var index in TriSerializer.Read(data))
        {
            if (index >= count) throw data.Fault("a triangle names a vertex outside its shape");
            triangles.Add(first + index);
        }
        first += count;
    }

    private void FillAlongOneAxis(int count, GradientFrame gradient, int gradIndex)
    {
        for (var i = first; i < first + count; i++) uv[i] = new(gradient.At(vertices[i]).x, gradIndex);
    }

    private void FillAlongTwoAxes(int count, GradientFrame gradient, int gradType, int gradIndex)
    {
        for (var i = first; i < first + count; i++)
        {
            uv[i] = gradient.At(vertices[i]);
            // The first number is −1 for a solid fill, 0 for a linear gradient, and 1 for a gradient with two axes.
            uv2[i] = new(gradType - 1, gradIndex);
        }
    }

    private GradientFrame ReadGradient(int gradType)
    {
        if (gradType == Solid) return default;
        var origin = ReadPoint();
        var along = ReadPoint();
        if (gradType == Linear)
        {
            // The length of u is 1 divided by the length of along. So the gradient goes from 0 at origin to 1 at the end of along.
            var u = along.SqrMagnitude > 0 ? along / along.SqrMagnitude : default;
            return new(origin, u, default);
        }
        var across = ReadPoint();
        var determinant = along.x * across.y - along.y * across.x;
        if (determinant == 0) return default;
        // With these vectors, the point at the end of along gets the place (1, 0), and the point at the end of across gets (0, 1).
        return new(origin, new Vector2(across.y, -across.x) / determinant, new Vector2(-along.y, along.x) / determinant);
    }

    private Vector2 ReadPoint() => new(data.Int16(), data.Int16());

    private void UnpackToVertex(int count, float z)
    {
        // The file gives the origin in eighths of a unit.
        var origin = ReadPoint() / 8;
        var xBits = accuracy + data.Byte();
        var yBits = accuracy + data.Byte();
        var xs = data.UnpackBits(count, xBits);
        var ys = data.UnpackBits(count, yBits);
        var step = MathF.ScaleB(1, -accuracy);
        for (var i = 0; i < count; i++) vertices[first + i] = new(xs[i] * step + origin.x, ys[i] * step + origin.y, z);
    }

    private void ReadBoneWeights(int count)
    {
        // Each vertex has one bone, and up to three further bones.
        var further = data.UnpackBits(count, 2);
        var bones = data.UnpackBits(further.Sum() + count, TriSerializer.RangeBits(bindPoses.Length));
        if (bones.Any(bone => bone >= bindPoses.Length)) throw data.Fault("a vertex names a bone that is not there");
        Span<int> bone = stackalloc int[4];
        Span<float> share = stackalloc float[4];
        var next = 0;
        for (var i = 0; i < count; i++)
        {
            var rest = 1f;
            for (var slot = 0; slot < 4; slot++)
            {
                var isStored = slot <= further[i];
                bone[slot] = isStored ? bones[next] : 0;
                if (isStored) next++;
                // The last share is not stored, because it is the rest up to 1. After that nothing is left, so the unused slots get 0.
                share[slot] = slot < further[i] ? data.Byte() / 255f : rest;
                rest -= share[slot];
            }
            weights[first + i] = new(bone[0], share[0], bone[1], share[1], bone[2], share[2], bone[3], share[3]);
        }
    }

    /// <summary>Maps a point of the mesh to its place in the gradient.</summary>
    private readonly record struct GradientFrame(Vector2 Origin, Vector2 U, Vector2 V)
    {
        public Vector2 At(Vector2 point) => new(Vector2.Dot(point - Origin, U), Vector2.Dot(point - Origin, V));
    }
}
