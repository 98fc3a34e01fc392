using System.Buffers;
using SkiaSharp;

namespace Kelvo.Engine;

public enum TextureFilter { Point, Bilinear }
public enum TextureWrap { Clamp, Repeat }

/// <summary>Thrown when code reads the pixels of a texture that are only on the GPU.</summary>
public sealed class TextureNotReadableException(string name) : InvalidOperationException($"The pixels of \"{name}\" are not in memory");

/// <summary>Holds the pixels of a picture, with row 0 at the bottom. They go to the GPU when the texture is first drawn.</summary>
public class Texture : EngineObject
{
    /// <summary>A small file may unpack into any number of pixels, so no more than this are allowed.</summary>
    private const int MostPixelsInFile = 1 << 24;

    private static readonly Vector2[] Edge = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];

    private Color32[]? pixels;
    private TextureFilter filter = TextureFilter.Bilinear;
    private TextureWrap wrap;
    private bool mipMaps, gaveUpMemoryCopy;
    private (int version, Vector2[]? points) outline;

    public Texture(int width, int height, string name = "")
    {
        SetSize(width, height);
        Name = name;
    }

    public static Texture White { get; } = Plain("white", Color.White);
    public static Texture Clear { get; } = Plain("clear", Color.Clear);

    public int Width { get; private set; }
    public int Height { get; private set; }
    public Vector2 Size => new(Width, Height);

    public TextureFilter Filter { get => filter; set { if (filter != value) SettingsVersion++; filter = value; } }
    public TextureWrap Wrap { get => wrap; set { if (wrap != value) SettingsVersion++; wrap = value; } }
    public bool MipMaps { get => mipMaps; set { if (mipMaps != value) SettingsVersion++; mipMaps = value; } }

    /// <summary>False for render textures, and from a call of <see cref="GiveUpMemoryCopy"/> until a <see cref="Resize"/>.</summary>
    public virtual bool Readable => !gaveUpMemoryCopy;

    /// <summary>The size in the vector file from which the texture was drawn. For other textures the value is null.</summary>
    public Vector2? UnitSize { get; set; }

    /// <summary>The size in world units at which the texture is shown, unless something stretches it.</summary>
    public Vector2 ShownSize => UnitSize ?? Size;

    /// <summary>
    /// This is true when the pixels are colours and not other data. The GPU then gets them multiplied by their alpha, which avoids dark
    /// lines at transparent edges.
    /// </summary>
    public bool IsPicture { get; init; }

    internal int PixelVersion { get; private set; }
    internal int SettingsVersion { get; private set; }
    internal GpuTexture? Gpu;

    /// <summary>The pixels in memory, not a copy. Code that writes to them must call <see cref="Changed"/> afterwards.</summary>
    public Color32[] Pixels
    {
        get
        {
            if (!Readable) throw new TextureNotReadableException(Name);
            return pixels ??= FirstPixels();
        }
    }

    /// <summary>Makes the GPU take the pixels again when the texture is next drawn.</summary>
    public virtual void Changed() => PixelVersion++;

    public Color32[] GetPixels32() => (Color32[])Pixels.Clone();
    public Color[] GetPixels() => Array.ConvertAll(Pixels, p => (Color)p);

    public void SetPixels(ReadOnlySpan<Color32> colors)
    {
        CheckLength(colors.Length);
        colors.CopyTo(Pixels);
        Changed();
    }

    public void SetPixels(ReadOnlySpan<Color> colors)
    {
        CheckLength(colors.Length);
        var own = Pixels;
        for (var i = 0; i < own.Length; i++) own[i] = colors[i];
        Changed();
    }

    /// <summary>Outside the texture, this gives the pixel that <see cref="Wrap"/> shows there.</summary>
    public Color GetPixel(int x, int y) => Pixels[Wrapped(y, Height) * Width + Wrapped(x, Width)];

    /// <summary>Does nothing outside the texture.</summary>
    public void SetPixel(int x, int y, Color color)
    {
        if ((uint)x >= Width || (uint)y >= Height) return;
        Pixels[y * Width + x] = color;
        Changed();
    }

    /// <summary>
    /// Mixes the four nearest pixels. Outside 0 to 1 the texture repeats or continues its edge, as <see cref="Wrap"/> says.
    /// </summary>
    public Color GetPixelBilinear(float u, float v)
    {
        // The colour of a pixel belongs to its centre, which lies half a pixel from its edges.
        float x = u * Width - 0.5f, y = v * Height - 0.5f;
        int left = Mathf.FloorToInt(x), bottom = Mathf.FloorToInt(y);
        var below = Color.Lerp(GetPixel(left, bottom), GetPixel(left + 1, bottom), x - left);
        var above = Color.Lerp(GetPixel(left, bottom + 1), GetPixel(left + 1, bottom + 1), x - left);
        return Color.Lerp(below, above, y - bottom);
    }

    /// <summary>
    /// The outline of the opaque pixels as a few dozen points, counter-clockwise. The coordinates run from 0 to 1 across the texture.
    /// Without opaque pixels the array is empty. When the pixels are not in memory, the outline is the edge of the texture.
    /// </summary>
    public Vector2[] Outline
    {
        get
        {
            if (outline.version != PixelVersion || outline.points == null)
                outline = (PixelVersion, Readable ? PictureOutline.Trace(Pixels, Width, Height) : Edge);
            return outline.points!;
        }
    }

    /// <summary>Sends the pixels to the GPU now, so that the first frame that draws the texture takes no longer than others.</summary>
    public void Upload()
    {
        if (GraphicsDevice.Attached) GpuTexture.Of(this);
    }

    /// <summary>
    /// Saves memory by keeping the pixels only on the GPU. Later reads throw a <see cref="TextureNotReadableException"/>. Without a
    /// graphics device nobody can see the texture, and its pixels are lost.
    /// </summary>
    public void GiveUpMemoryCopy()
    {
        Upload();
        gaveUpMemoryCopy = true;
        pixels = null;
    }

    /// <summary>Sets another size. The old pixels are lost, and the new ones are in memory again.</summary>
    public virtual void Resize(int width, int height)
    {
        SetSize(width, height);
        pixels = null;
        gaveUpMemoryCopy = false;
        Changed();
    }

    /// <summary>
    /// Reads a picture file. The result is null when the picture library does not know the format, or when the picture has more than
    /// 16 million pixels.
    /// </summary>
    public static Texture? Decode(ReadOnlySpan<byte> file, string name = "")
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null || (long)codec.Info.Width * codec.Info.Height > MostPixelsInFile) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var texture = new Texture(info.Width, info.Height, name) { IsPicture = true };
        unsafe
        {
            // When a file ends too early, the part of the picture that the file has is used.
            fixed (Color32* p = texture.Pixels)
                if (codec.GetPixels(info, (nint)p) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return null;
        }
        FlipRows(texture.Pixels, info.Width);
        return texture;
    }

    public byte[] EncodePng() => Png.Encode(Pixels, Width, Height);

    internal static void FlipRows(ReadOnlySpan<Color32> from, Span<Color32> to, int width)
    {
        var height = from.Length / width;
        for (var y = 0; y < height; y++)
            from.Slice(y * width, width).CopyTo(to.Slice((height - 1 - y) * width, width));
    }

    private static void FlipRows(Span<Color32> pixels, int width)
    {
        Span<Color32> kept = new Color32[width];
        var height = pixels.Length / width;
        for (var y = 0; y < height / 2; y++)
        {
            var upper = pixels.Slice(y * width, width);
            var lower = pixels.Slice((height - 1 - y) * width, width);
            upper.CopyTo(kept);
            lower.CopyTo(upper);
            kept.CopyTo(lower);
        }
    }

    /// <summary>The pixels that are in memory before anybody writes to them.</summary>
    protected virtual Color32[] FirstPixels() => new Color32[Width * Height];

    /// <summary>Sends the pixels to the GPU.</summary>
    internal virtual void SendTo(GpuTexture gpu)
    {
        if (!IsPicture)
        {
            gpu.Take(Pixels, Width, Height, premultiplied: false);
            return;
        }
        var sent = ArrayPool<Color32>.Shared.Rent(Pixels.Length);
        Premultiply(Pixels, sent);
        gpu.Take(sent, Width, Height, premultiplied: true);
        ArrayPool<Color32>.Shared.Return(sent);
    }

    protected void SetSize(int width, int height)
    {
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);
    }

    protected override void Release()
    {
        Gpu?.Release();
        Gpu = null;
        pixels = null;
    }

    private int Wrapped(int at, int size) => wrap == TextureWrap.Repeat ? (at % size + size) % size : Math.Clamp(at, 0, size - 1);

    private void CheckLength(int length)
    {
        if (length != Width * Height)
            throw new ArgumentException($"\"{Name}\" has {Width} × {Height} pixels, not {length}");
    }

    private static void Premultiply(Color32[] from, Color32[] to)
    {
        for (var i = 0; i < from.Length; i++)
        {
            var c = from[i];
            to[i] = c.a == 255 ? c : new(Share(c.r, c.a), Share(c.g, c.a), Share(c.b, c.a), c.a);
        }

        // Half of 255 is added, so that the division rounds to the nearest number.
        static byte Share(int part, int alpha) => (byte)((part * alpha + 127) / 255);
    }

    private static Texture Plain(string name, Color color)
    {
        var texture = new Texture(1, 1, name);
        texture.SetPixel(0, 0, color);
        return texture;
    }
}
