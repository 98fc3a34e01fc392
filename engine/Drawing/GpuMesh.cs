using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>
/// A corner of a small mesh, ready for the buffer that all small meshes share. Values tells where the matrix and the
/// material values of the object begin in the buffer of the <see cref="DrawQueue"/>.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct StreamCorner
{
    public Vector3 Position;
    public Vector2 Uv;
    public Color32 Color;
    public int Values;
}

/// <summary>
/// Prepares a mesh for drawing. The corners of a small mesh are copied into a buffer that all small meshes share, and a large mesh has
/// GPU buffers of its own.
/// </summary>
internal sealed class GpuMesh
{
    /// <summary>Up to this many vertices, copying the corners takes less time than a GPU call for the mesh alone.</summary>
    public const int StreamLimit = 256;

    private readonly int generation = GraphicsDevice.Generation;
    private StreamCorner[] corners = [];
    private int cornersVersion = -1, buffersVersion = -1;
    private uint vertexArray, vertices, indices;

    ~GpuMesh() => Release();

    public static GpuMesh Of(Mesh mesh)
    {
        if (mesh.Gpu is { } gpu && gpu.generation == GraphicsDevice.Generation) return gpu;
        mesh.Gpu = new();
        return mesh.Gpu;
    }

    public uint VertexArray => vertexArray;

    /// <summary>Frees the buffers. Nobody may use this object afterwards.</summary>
    public void Release()
    {
        GraphicsDevice.Discard(GraphicsDevice.Trash.VertexArray, vertexArray, generation);
        GraphicsDevice.Discard(GraphicsDevice.Trash.Buffer, vertices, generation);
        GraphicsDevice.Discard(GraphicsDevice.Trash.Buffer, indices, generation);
        GC.SuppressFinalize(this);
    }

    public ReadOnlySpan<StreamCorner> Corners(Mesh mesh)
    {
        var count = mesh.DrawnCount;
        if (cornersVersion == mesh.Version) return corners.AsSpan(0, count);
        cornersVersion = mesh.Version;
        if (corners.Length < count) corners = new StreamCorner[count];
        var positions = mesh.VertexSpan;
        var uvs = mesh.UvSpan(0);
        var colors = mesh.ColorSpan;
        // A mesh without colours is white. If it has fewer colours than corners, the remaining corners are transparent.
        var missing = colors.Length == 0 ? new Color32(255, 255, 255) : default;
        for (var i = 0; i < count; i++)
            // The DrawQueue sets Values in its own copy of the corner.
            corners[i] = new()
            {
                Position = i < positions.Length ? positions[i] : default,
                Uv = i < uvs.Length ? new(uvs[i].x, uvs[i].y) : default,
                Color = i < colors.Length ? (Color32)colors[i] : missing,
            };
        return corners.AsSpan(0, count);
    }

    public void Upload(Mesh mesh)
    {
        if (buffersVersion == mesh.Version) return;
        buffersVersion = mesh.Version;
        var gl = GraphicsDevice.Gl;
        if (vertexArray == 0)
        {
            vertexArray = gl.GenVertexArray();
            vertices = gl.GenBuffer();
            indices = gl.GenBuffer();
        }
        GpuState.BindVertexArray(vertexArray);
        UploadVertices(gl, mesh);
        UploadIndices(gl, mesh);
    }

    /// <summary>The buffer holds every channel that the mesh has, one after the other.</summary>
    private unsafe void UploadVertices(GL gl, Mesh mesh)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        var count = mesh.DrawnCount;
        var floatsPerVertex = Floats(mesh.VertexSpan, 3) + Floats(mesh.ColorSpan, 4);
        floatsPerVertex += Floats(mesh.NormalSpan, 3) + Floats(mesh.TangentSpan, 4);
        for (var i = 0; i < 4; i++) floatsPerVertex += Floats(mesh.UvSpan(i), 4);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * floatsPerVertex * sizeof(float)), null, BufferUsageARB.DynamicDraw);
        nint offset = 0;
        Put(VertexSlot.Position, mesh.VertexSpan, 3);
        Put(VertexSlot.Color, mesh.ColorSpan, 4);
        Put(VertexSlot.Normal, mesh.NormalSpan, 3);
        Put(VertexSlot.Tangent, mesh.TangentSpan, 4);
        Put(VertexSlot.Uv, mesh.UvSpan(0), 4);
        Put(VertexSlot.Uv2, mesh.UvSpan(1), 4);
        Put(VertexSlot.Uv3, mesh.UvSpan(2), 4);
        Put(VertexSlot.Uv4, mesh.UvSpan(3), 4);

        static int Floats<T>(ReadOnlySpan<T> values, int parts) => values.Length == 0 ? 0 : parts;

        void Put<T>(uint attribute, ReadOnlySpan<T> values, int parts) where T : unmanaged
        {
            if (values.Length == 0)
            {
                // Every vertex then gets the same constant value. For colours, DrawBuffers has set it to white.
                gl.DisableVertexAttribArray(attribute);
                return;
            }
            if (values.Length < count)
            {
                // The missing values at the end are zero.
                var padded = new T[count];
                values.CopyTo(padded);
                values = padded;
            }
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, offset, values[..count]);
            gl.EnableVertexAttribArray(attribute);
            gl.VertexAttribPointer(attribute, parts, VertexAttribPointerType.Float, false, (uint)(parts * sizeof(float)), (void*)offset);
            offset += count * parts * sizeof(float);
        }
    }

    private unsafe void UploadIndices(GL gl, Mesh mesh)
    {
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        var total = 0;
        for (var i = 0; i < mesh.SubMeshCount; i++) total += mesh.IndexSpan(i).Length;
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(total * sizeof(int)), null, BufferUsageARB.DynamicDraw);
        nint at = 0;
        for (var i = 0; i < mesh.SubMeshCount; i++)
        {
            var part = mesh.IndexSpan(i);
            gl.BufferSubData(BufferTargetARB.ElementArrayBuffer, at, part);
            at += part.Length * sizeof(int);
        }
    }
}

/// <summary>Places of the vertex attributes in every shader.</summary>
internal static class VertexSlot
{
    public const uint Position = 0, Uv = 1, Color = 2, Values = 3, Uv2 = 4, Uv3 = 5, Uv4 = 6, Normal = 7, Tangent = 8;
}
