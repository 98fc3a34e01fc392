using System.Collections.Concurrent;
using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>Holds the OpenGL context. Without a context frames still run, but nothing is drawn.</summary>
public static class GraphicsDevice
{
    private static readonly ConcurrentQueue<(Trash kind, uint id, int generation)> Discarded = new();
    private static readonly string[] SoftwareNames = ["llvmpipe", "softpipe", "swiftshader", "software", "basic render", "gdi generic"];
    private static readonly TimeSpan TrashTime = TimeSpan.FromMilliseconds(1);
    private static RenderTexture? frame;

    internal enum Trash { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer }

    /// <summary>The width of the picture in the window, in pixels.</summary>
    public static int Width { get; private set; } = 1024;
    public static int Height { get; private set; } = 768;

    public static bool Attached { get; private set; }

    /// <summary>The name of the graphics card or of the software that draws, for the system information page.</summary>
    public static string Description { get; private set; } = "none";
    public static string DriverVersion { get; private set; } = "none";

    /// <summary>The place of the picture in the window.</summary>
    internal static Letterbox Box { get; set; }

    internal static GL Gl { get; private set; } = null!;

    /// <summary>
    /// The number grows when a context comes and when it goes. GPU objects remember their generation, since they belong to one context.
    /// </summary>
    internal static int Generation { get; private set; }
    public static int MaxTextureSize { get; private set; } = 4096;

    /// <summary>
    /// The samples of each pixel for smooth edges. Software rendering uses 0, because it needs more time for each sample.
    /// </summary>
    internal static int Samples { get; set; }

    /// <summary>
    /// Cameras draw into this texture when they draw for the window. The finished picture is then copied into the window.
    /// </summary>
    internal static RenderTexture Frame
    {
        get
        {
            if (frame == null || frame.Samples != Samples)
                frame = new RenderTexture(Width, Height, depthBits: 24, "frame") { Samples = Samples };
            frame.Resize(Width, Height);
            return frame;
        }
    }

    /// <summary>Takes the OpenGL 3.3 core context that is current on this thread.</summary>
    public static void Attach(Func<string, nint> getProcAddress)
    {
        // Pictures are decoded into native memory on their way to the GPU. From this call on, the system gets the memory of each picture
        // back as soon as the picture is freed.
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

    /// <summary>Must be called before the context is destroyed.</summary>
    public static void Detach()
    {
        Attached = false;
        Description = "none";
        DriverVersion = "none";
        Box = default;
        Generation++;
    }

    /// <summary>Sets the size of the picture, beginning with the next camera that draws.</summary>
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
        // At the end of a scene hundreds of textures may wait here. Deleting all of them at once would make the frame late, so each frame
        // stops after the TrashTime.
        var begun = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(begun) < TrashTime && Discarded.TryDequeue(out var item))
        {
            if (item.generation != Generation) continue;
            // GpuState remembers the bound texture and vertex array, and Targets the bound framebuffer. They must forget a deleted id,
            // because OpenGL gives it to a new object.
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
