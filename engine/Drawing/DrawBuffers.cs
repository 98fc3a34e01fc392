using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>Holds what the <see cref="DrawQueue"/> sends to the GPU: the values of all objects, and the corners of small meshes.</summary>
internal static unsafe class DrawBuffers
{
    private static int generation = -1;
    private static uint values, corners, indices;

    /// <summary>The vertex array for the corners of small meshes.</summary>
    public static uint StreamArray { get; private set; }

    /// <summary>
    /// The greatest number of vectors that the buffer of values can hold. Every GPU can hold 65536 of them, and most can hold more.
    /// </summary>
    public static int MostValues { get; private set; } = 65536;

    public static void Fill(ReadOnlySpan<Vector4> newValues, ReadOnlySpan<StreamCorner> newCorners, ReadOnlySpan<int> newIndices)
    {
        var gl = GraphicsDevice.Gl;
        if (generation != GraphicsDevice.Generation) Make(gl);
        gl.BindBuffer(BufferTargetARB.TextureBuffer, values);
        gl.BufferData(BufferTargetARB.TextureBuffer, newValues, BufferUsageARB.StreamDraw);
        if (newIndices.Length == 0) return;
        GpuState.BindVertexArray(StreamArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.BufferData(BufferTargetARB.ArrayBuffer, newCorners, BufferUsageARB.StreamDraw);
        // The buffer of the indices belongs to the vertex array and was bound together with it.
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, newIndices, BufferUsageARB.StreamDraw);
    }

    private static void Make(GL gl)
    {
        generation = GraphicsDevice.Generation;
        values = gl.GenBuffer();
        corners = gl.GenBuffer();
        indices = gl.GenBuffer();
        StreamArray = gl.GenVertexArray();
        // A GPU may take far more values, but the DrawQueue needs room in memory for all of them.
        const int mostInQueue = 1 << 20;
        MostValues = Math.Min(gl.GetInteger(GLEnum.MaxTextureBufferSize), mostInQueue);
        gl.BindBuffer(BufferTargetARB.TextureBuffer, values);
        // The texture stays bound to this unit, so its id is not needed again.
        gl.ActiveTexture(TextureUnit.Texture0 + GpuState.ValuesUnit);
        gl.BindTexture(TextureTarget.TextureBuffer, gl.GenTexture());
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, values);

        GpuState.BindVertexArray(StreamArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        // The last argument of each pointer call is the offset of the field in a StreamCorner.
        var size = (uint)sizeof(StreamCorner);
        gl.EnableVertexAttribArray(VertexSlot.Position);
        gl.VertexAttribPointer(VertexSlot.Position, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.EnableVertexAttribArray(VertexSlot.Uv);
        gl.VertexAttribPointer(VertexSlot.Uv, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.EnableVertexAttribArray(VertexSlot.Color);
        gl.VertexAttribPointer(VertexSlot.Color, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)20);
        gl.EnableVertexAttribArray(VertexSlot.Values);
        gl.VertexAttribIPointer(VertexSlot.Values, 1, VertexAttribIType.Int, size, (void*)24);
        // This value belongs to no vertex array. It is the colour of every mesh that has its own vertex array, but no colours in it.
        gl.VertexAttrib4(VertexSlot.Color, 1f, 1, 1, 1);
    }
}
