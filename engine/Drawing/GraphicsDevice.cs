using System.Collections.Concurrent;
using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>The OpenGL context, when there is one. Without it the whole frame still runs; only pixels are missing.</summary>
public static class GraphicsDevice
{
    private static readonly ConcurrentQueue<(Trash kind, uint id, int generation)> Discarded = new();
    private static readonly string[] SoftwareNames = ["llvmpipe", "softpipe", "swiftshader", "software", "basic render", "gdi generic"];
    private static readonly TimeSpan TrashTime = TimeSpan.FromMilliseconds(1);
    private static RenderTexture? frame;

    internal enum Trash { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer }

    /// <summary>Size of the picture in the window, in pixels.</summary>
    public static int Width { get; private set; } = 1024;
    public static int Height { get; private set; } = 768;

    public static bool Attached { get; private set; }

    /// <summary>The name of what draws, for the system information page.</summary>
    public static string Description { get; private set; } = "none";
    public static string DriverVersion { get; private set; } = "none";

    /// <summary>The place of the picture in the window; without a window it has no bars.</summary>
    internal static Letterbox Box { get; set; }

    internal static GL Gl { get; private set; } = null!;

    /// <summary>Counts the contexts; GPU objects of an earlier context are invalid.</summary>
    internal static int Generation { get; private set; }
    public static int MaxTextureSize { get; private set; } = 4096;

    /// <summary>The samples per pixel for antialiasing. Software rendering has 0, since each one costs time there.</summary>
    internal static int Samples { get; set; }

    /// <summary>Everything for the window is drawn here first.</summary>
    internal static RenderTexture Frame
    {
        get
        {
            if (frame == null || frame.Samples != Samples) frame = new RenderTexture(Width, Height, 24, "frame") { Samples = Samples };
            frame.Resize(Width, Height);
            return frame;
        }
    }

    /// <summary>Takes the OpenGL 3.3 core context that is current on this thread.</summary>
    public static void Attach(Func<string, nint> getProcAddress)
    {
        NativeHeap.GiveBackLargeBlocks();
        Gl = GL.GetApi(getProcAddress);
        Generation++;
        Discarded.Clear();
        MaxTextureSize = Gl.GetInteger(GLEnum.MaxTextureSize);
        Description = Gl.GetStringS(StringName.Renderer) ?? "unknown";
        DriverVersion = Gl.GetStringS(StringName.Version) ?? "unknown";
        var bySoftware = SoftwareNames.Any(name => Description.Contains(name, StringComparison.OrdinalIgnoreCase));
        Samples = bySoftware ? 0 : Math.Min(4, Gl.GetInteger(GLEnum.MaxSamples));
        GpuState.Begin(Gl);
        Targets.Forget();
        Attached = true;
    }

    /// <summary>Call it before the context goes.</summary>
    public static void Detach()
    {
        Attached = false;
        Description = "none";
        DriverVersion = "none";
        Box = default;
        Generation++;
    }

    /// <summary>The next camera already draws at the new size.</summary>
    public static void Resize(int width, int height)
    {
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);
    }

    /// <summary>Queues a GPU object for deletion at the end of one of the next frames. Any thread may call it.</summary>
    internal static void Discard(Trash kind, uint id, int generation)
    {
        if (id != 0) Discarded.Enqueue((kind, id, generation));
    }

    internal static void EmptyTrash()
    {
        // A collection finds a whole scene's textures at once, and freeing them all would make the frame late.
        var begun = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(begun) < TrashTime && Discarded.TryDequeue(out var item))
        {
            if (item.generation != Generation) continue;
            switch (item.kind)
            {
                case Trash.Texture:
                    GpuState.Forget(item.id);
                    Gl.DeleteTexture(item.id);
                    break;
                case Trash.Buffer: Gl.DeleteBuffer(item.id); break;
                case Trash.VertexArray:
                    GpuState.BindVertexArray(0);
                    Gl.DeleteVertexArray(item.id);
                    break;
                case Trash.Framebuffer:
                    Targets.Forget();
                    Gl.DeleteFramebuffer(item.id);
                    break;
                case Trash.Renderbuffer: Gl.DeleteRenderbuffer(item.id); break;
            }
        }
    }
}
