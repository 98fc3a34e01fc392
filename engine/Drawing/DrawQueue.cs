using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>
/// Collects draws and sends them to the GPU together. The matrices and material values of all objects lie in one buffer, so that
/// objects with different materials can share a GPU call if they follow each other and have the same shader and textures.
/// </summary>
internal static unsafe class DrawQueue
{
    // These arrays grow when a frame needs more room.
    private static Vector4[] values = new Vector4[16384];
    private static StreamCorner[] corners = new StreamCorner[16384];
    private static int[] indices = new int[24576];
    private static Call[] calls = new Call[256];
    private static Texture[] textures = new Texture[1024];
    private static int valueCount, cornerCount, indexCount, callCount, textureCount;
    private static DrawView view;
    private static bool hasLight;

    private struct Call
    {
        public ShaderProgram Program;

        /// <summary>The mesh whose own buffers are drawn. With null the call draws from the corners that all small meshes share.</summary>
        public GpuMesh? Mesh;
        public PrimitiveType Kind;
        public int FirstIndex, IndexCount, FirstValue, FirstTexture;
        public Stencil Stencil;
        public Rect? Scissor;
    }

    /// <summary>The number of calls in the last flush that had any.</summary>
    public static int LastCalls { get; private set; }

    public static void Begin(in DrawView next)
    {
        view = next;
        hasLight = ShaderProgram.HasLight;
    }

    public static void Add(Mesh mesh, int subMesh, in Matrix4 matrix, Material material, MaterialValues? overrides = null,
        Shader? replacement = null, int pass = 0, Stencil stencil = Stencil.Off, Rect? scissor = null)
    {
        var part = mesh.IndexSpan(subMesh);
        if (part.Length == 0) return;
        var packed = PackedValues.Of(material, replacement);
        var firstValue = PutValues(matrix, packed, overrides);
        var program = ProgramFor(packed, material, pass);
        if (!program.Works) return;
        // Some shaders read the centre and size of the mesh. A material does not know them, so they are filled in here.
        var boxPlace = program.Shader.MeshBoxPlace;
        if (boxPlace >= 0)
        {
            var bounds = mesh.Bounds;
            values[firstValue + ShaderWriter.MatrixRows + boxPlace] = new(bounds.center.x, bounds.center.y, bounds.Size.x, bounds.Size.y);
        }
        var gpu = GpuMesh.Of(mesh);
        var kind = KindOf(mesh.GetTopology(subMesh));
        var needsOwnBuffers = program.ReadsAllChannels || mesh.VertexCount > GpuMesh.StreamLimit;
        if (needsOwnBuffers)
        {
            gpu.Upload(mesh);
            AddCall(new()
            {
                Program = program,
                Mesh = gpu,
                Kind = kind,
                FirstIndex = FirstIndexOf(mesh, subMesh),
                IndexCount = part.Length,
                FirstValue = firstValue,
                Stencil = stencil,
                Scissor = scissor,
            });
            return;
        }
        var from = gpu.Corners(mesh);
        CopyCorners(from, part, firstValue);
        Stream(program, kind, from.Length, part.Length, stencil, scissor);
    }

    /// <summary>Adds corners that belong to no mesh. Every four make a quad, or every two a line.</summary>
    public static void Add(ReadOnlySpan<DrawCorner> loose, bool quads, in Matrix4 matrix, Material material, int pass)
    {
        if (loose.Length == 0) return;
        var packed = PackedValues.Of(material, null);
        var firstValue = PutValues(matrix, packed, overrides: null);
        var program = ProgramFor(packed, material, pass);
        if (!program.Works) return;
        EnsureRoom(ref corners, cornerCount + loose.Length);
        for (var i = 0; i < loose.Length; i++)
            corners[cornerCount + i] =
                new() { Position = loose[i].Position, Uv = loose[i].Uv, Color = loose[i].Color, Values = firstValue };
        var kind = quads ? PrimitiveType.Triangles : PrimitiveType.Lines;
        var count = quads ? PutQuadIndices(loose.Length / 4) : PutLineIndices(loose.Length);
        Stream(program, kind, loose.Length, count, Stencil.Off, scissor: null);
    }

    /// <summary>Sends everything to the bound target.</summary>
    public static void Flush()
    {
        if (callCount > 0) SendAll();
        // Even without a call there may be values: those of draws whose shader does not work.
        Drop();
    }

    private static void SendAll()
    {
        var gl = GraphicsDevice.Gl;
        DrawBuffers.Fill(values.AsSpan(0, valueCount), corners.AsSpan(0, cornerCount), indices.AsSpan(0, indexCount));
        for (var i = 0; i < callCount; i++) Send(gl, ref calls[i]);
        GpuState.SetScissor(null);
        LastCalls = callCount;
    }

    /// <summary>Forgets what was collected.</summary>
    private static void Drop()
    {
        Array.Clear(textures, 0, textureCount);
        Array.Clear(calls, 0, callCount);
        valueCount = 0;
        cornerCount = 0;
        indexCount = 0;
        callCount = 0;
        textureCount = 0;
    }

    private static PrimitiveType KindOf(MeshTopology topology) => topology switch
    {
        MeshTopology.Lines => PrimitiveType.Lines,
        MeshTopology.Points => PrimitiveType.Points,
        _ => PrimitiveType.Triangles,
    };

    private static int FirstIndexOf(Mesh mesh, int subMesh)
    {
        var first = 0;
        for (var i = 0; i < subMesh; i++) first += mesh.IndexSpan(i).Length;
        return first;
    }

    private static void CopyCorners(ReadOnlySpan<StreamCorner> from, ReadOnlySpan<int> part, int firstValue)
    {
        EnsureRoom(ref corners, cornerCount + from.Length);
        EnsureRoom(ref indices, indexCount + part.Length);
        var to = corners.AsSpan(cornerCount, from.Length);
        from.CopyTo(to);
        for (var i = 0; i < to.Length; i++) to[i].Values = firstValue;
        var toIndex = indices.AsSpan(indexCount, part.Length);
        for (var i = 0; i < part.Length; i++) toIndex[i] = part[i] + cornerCount;
    }

    private static int PutQuadIndices(int quads)
    {
        var count = quads * 6;
        EnsureRoom(ref indices, indexCount + count);
        for (var quad = 0; quad < quads; quad++)
        {
            var to = indices.AsSpan(indexCount + quad * 6, 6);
            var first = cornerCount + quad * 4;
            to[0] = first;
            to[1] = first + 1;
            to[2] = first + 2;
            to[3] = first;
            to[4] = first + 2;
            to[5] = first + 3;
        }
        return count;
    }

    private static int PutLineIndices(int count)
    {
        EnsureRoom(ref indices, indexCount + count);
        for (var i = 0; i < count; i++) indices[indexCount + i] = cornerCount + i;
        return count;
    }

    private static void Send(GL gl, ref Call call)
    {
        // Bit i is set when texture i holds colours that are multiplied by their alpha.
        var premultipliedBits = 0;
        var count = call.Program.Shader.TextureIds.Length;
        for (var i = 0; i < count; i++)
        {
            var gpu = GpuTexture.Of(textures[call.FirstTexture + i]);
            gpu.Settle();
            GpuState.BindTexture(i, gpu.Id);
            if (gpu.Premultiplied) premultipliedBits |= 1 << i;
        }
        call.Program.Use(view, premultipliedBits);
        GpuState.SetStencil(call.Stencil);
        GpuState.SetScissor(call.Scissor);
        // A mask must draw no colours, but SetBlend would switch them on again.
        if (call.Stencil != Stencil.Write) GpuState.SetBlend(call.Program.Shader.Row.Blend);
        GpuState.SetDepth(call.Program.Shader.Row.WritesDepth);
        if (call.Mesh == null) GpuState.BindVertexArray(DrawBuffers.StreamArray);
        else
        {
            GpuState.BindVertexArray(call.Mesh.VertexArray);
            // All corners of this mesh share one FirstValue. In the shared buffer, each corner has its own copy of that number.
            gl.VertexAttribI1(VertexSlot.Values, call.FirstValue);
        }
        gl.DrawElements(call.Kind, (uint)call.IndexCount, DrawElementsType.UnsignedInt, (void*)(call.FirstIndex * sizeof(int)));
    }

    /// <summary>Keeps the corners and indices that were just written. If possible, the last call draws them too.</summary>
    private static void Stream(ShaderProgram program, PrimitiveType kind, int newCorners, int newIndices, Stencil stencil, Rect? scissor)
    {
        var firstIndex = indexCount;
        cornerCount += newCorners;
        indexCount += newIndices;
        if (callCount > 0 && CanJoinLastCall(program, kind, stencil, scissor))
        {
            calls[callCount - 1].IndexCount += newIndices;
            return;
        }
        AddCall(new()
        {
            Program = program,
            Kind = kind,
            FirstIndex = firstIndex,
            IndexCount = newIndices,
            Stencil = stencil,
            Scissor = scissor,
        });
    }

    private static bool CanJoinLastCall(ShaderProgram program, PrimitiveType kind, Stencil stencil, Rect? scissor)
    {
        ref var last = ref calls[callCount - 1];
        if (last.Mesh != null || last.Program != program) return false;
        return last.Kind == kind && last.Stencil == stencil && last.Scissor == scissor && HasSameTextures(last, program);
    }

    private static void AddCall(Call call)
    {
        // PutValues has already written the textures of this call, beginning at the index textureCount.
        call.FirstTexture = textureCount;
        textureCount += call.Program.Shader.TextureIds.Length;
        EnsureRoom(ref calls, callCount + 1);
        calls[callCount++] = call;
    }

    /// <summary>Compares the textures of a call with those of the new draw, which begin at <see cref="textureCount"/>.</summary>
    private static bool HasSameTextures(in Call call, ShaderProgram program)
    {
        for (var i = 0; i < program.Shader.TextureIds.Length; i++)
            if (!ReferenceEquals(textures[call.FirstTexture + i], textures[textureCount + i])) return false;
        return true;
    }

    /// <summary>
    /// Returns the cheapest variant of the shader for the new draw: it reads no unset textures, and no light when none falls on the object.
    /// Must be called after <see cref="PutValues"/>, which writes the textures.
    /// </summary>
    private static ShaderProgram ProgramFor(PackedValues packed, Material material, int pass)
    {
        var shader = packed.Shader;
        var isLit = hasLight && shader.Row.TakesLight;
        var missing = isLit ? 0 : ShaderProgram.MissingLight;
        for (var i = 0; i < shader.TextureIds.Length; i++)
            // For a texture that a material does not set, its packed values hold Texture.White.
            if (ReferenceEquals(textures[textureCount + i], Texture.White)) missing |= 1 << i;
        return packed.Program(material, pass, missing);
    }

    /// <summary>Writes the values and textures of a new draw, and returns the place of the first value.</summary>
    private static int PutValues(in Matrix4 m, PackedValues packed, MaterialValues? overrides)
    {
        var vectors = packed.Vectors;
        var needed = ShaderWriter.MatrixRows + vectors.Length;
        if (valueCount + needed > DrawBuffers.MostValues) Flush();
        EnsureRoom(ref values, valueCount + needed);
        var firstValue = valueCount;
        valueCount += needed;
        values[firstValue] = new(m.m00, m.m01, m.m02, m.m03);
        values[firstValue + 1] = new(m.m10, m.m11, m.m12, m.m13);
        values[firstValue + 2] = new(m.m20, m.m21, m.m22, m.m23);
        var firstVector = firstValue + ShaderWriter.MatrixRows;
        vectors.CopyTo(values, firstVector);
        // AddCall counts these textures only if the draw needs a call of its own. Otherwise the next draw overwrites them.
        EnsureRoom(ref textures, textureCount + packed.Textures.Length);
        packed.Textures.CopyTo(textures, textureCount);
        if (overrides is { IsEmpty: false }) PutOverrides(packed.Shader, overrides, firstVector);
        return firstValue;
    }

    private static void PutOverrides(Shader shader, MaterialValues overrides, int firstVector)
    {
        for (var i = 0; i < shader.VectorIds.Length; i++)
        {
            // The renderer's own values may have been set before it had this shader, so they can have either name.
            var id = shader.VectorIds[i];
            if (overrides.TryGet(id, out Vector4 v) || overrides.TryGet(shader.SecondNameOf(id), out v)) values[firstVector + i] = v;
        }
        for (var i = 0; i < shader.TextureIds.Length; i++)
        {
            if (!overrides.TryGet(shader.TextureIds[i], out Texture? t)) continue;
            textures[textureCount + i] = t!;
            var sizePlace = shader.SizePlaces[i];
            if (sizePlace >= 0) values[firstVector + sizePlace] = t!.Size;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void EnsureRoom<T>(ref T[] array, int needed)
    {
        if (needed > array.Length) Array.Resize(ref array, Math.Max(needed, array.Length * 2));
    }
}
