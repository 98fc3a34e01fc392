/*
 * Builds an animated WebP file from frames rendered at twice its size. `Add` shrinks a frame,
 * finds the rectangle that differs from the previous one and stores just that part, encoded;
 * `Save` wraps the stored parts in the container format. Frames must be added in playing order,
 * since each is compared with the one before.
 */
using System.Buffers.Binary;
using System.Text;
using Kelvo.Engine;
using SkiaSharp;

namespace Kelvo.Film;

/// <summary>Moving pictures without transparency. Each picture after the first only holds the part that has changed.</summary>
internal sealed class AnimatedWebp(int width, int height)
{
    private const int Quality = 78;
    private const byte Animated = 0x02, DoNotBlend = 0x02;

    private readonly List<(SKRectI Place, int Milliseconds, byte[] Picture)> frames = [];
    /// <summary>
    /// The whole previous picture before encoding, so that losses from compression don't count as
    /// changes.
    /// </summary>
    private SKColor[]? last;

    /// <summary>Pixels twice as wide and high, row 0 at the bottom.</summary>
    public void Add(ReadOnlySpan<Color32> pixels, int milliseconds)
    {
        var picture = Halve(pixels);
        var place = Changed(picture);
        // The first picture always yields the full area, so a frame to lengthen exists here.
        // `last` can stay, as both pictures are equal.
        if (place.IsEmpty)
        {
            var shown = frames[^1];
            frames[^1] = shown with { Milliseconds = shown.Milliseconds + milliseconds };
            return;
        }
        frames.Add((place, milliseconds, Encode(picture, place)));
        last = picture;
    }

    public void Save(string file)
    {
        // A loop count of zero means that the animation repeats without end.
        byte[] white = [255, 255, 255, 255], endless = [0, 0];
        var chunks = new List<byte[]>
        {
            Chunk("VP8X", [Animated, 0, 0, 0, .. Number(width - 1), .. Number(height - 1)]),
            Chunk("ANIM", [.. white, .. endless]),
        };
        // Offsets are stored halved, which is why `Changed` keeps them even, and sizes are stored
        // less one.
        foreach (var (place, milliseconds, picture) in frames)
            chunks.Add(Chunk("ANMF",
                [.. Number(place.Left / 2), .. Number(place.Top / 2), .. Number(place.Width - 1), .. Number(place.Height - 1),
                    .. Number(milliseconds), DoNotBlend, .. picture]));
        File.WriteAllBytes(file, Chunk("RIFF", [.. Encoding.ASCII.GetBytes("WEBP"), .. chunks.SelectMany(c => c)]));
    }

    private SKColor[] Halve(ReadOnlySpan<Color32> pixels)
    {
        var picture = new SKColor[width * height];
        var row = width * 2;
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                // Turns the picture over, as row 0 is at the bottom in the source and at the top
                // in the result. For a 2 × 2 result, x = 1 and y = 0 give (2 - 1 - 0) * 2 * 4 + 2
                // = 10: row 2, column 2 of the source.
                var at = (height - 1 - y) * 2 * row + x * 2;
                var a = pixels[at];
                var b = pixels[at + 1];
                var c = pixels[at + row];
                var d = pixels[at + row + 1];
                picture[y * width + x] = new(Mean(a.r, b.r, c.r, d.r), Mean(a.g, b.g, c.g, d.g), Mean(a.b, b.b, c.b, d.b));
            }
        return picture;

        // Adding 2 rounds to the nearest: 0, 0, 1, 1 give 1.
        static byte Mean(int a, int b, int c, int d) => (byte)((a + b + c + d + 2) / 4);
    }

    /// <summary>Its left and top are even, as the format wants them.</summary>
    private SKRectI Changed(SKColor[] picture)
    {
        if (last == null) return new(0, 0, width, height);
        var left = width;
        var top = height;
        var right = 0;
        var bottom = 0;
        for (var i = 0; i < picture.Length; i++)
        {
            if (picture[i] == last[i]) continue;
            var x = i % width;
            var y = i / width;
            left = Math.Min(left, x);
            top = Math.Min(top, y);
            right = Math.Max(right, x + 1);
            bottom = Math.Max(bottom, y + 1);
        }
        // Right and bottom are exclusive, so any change makes `right` at least 1. A change in
        // column 5 alone gives left 4 and right 6.
        return right == 0 ? SKRectI.Empty : new(left & ~1, top & ~1, right, bottom);
    }

    /// <summary>The picture's own chunk, without the file around it.</summary>
    private byte[] Encode(SKColor[] picture, SKRectI place)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(place.Width, place.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        bitmap.Pixels =
            [.. Enumerable.Range(place.Top, place.Height).SelectMany(y => picture.AsSpan(y * width + place.Left, place.Width).ToArray())];
        using var data = bitmap.Encode(SKEncodedImageFormat.Webp, Quality);
        // Skips "RIFF", the size and "WEBP", four bytes each.
        const int header = 12;
        return data.ToArray()[header..];
    }

    private static byte[] Chunk(string name, byte[] content)
    {
        var size = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(size, content.Length);
        // Odd content gets a padding byte that the size leaves out: 5 bytes are written as 6 with
        // size 5.
        return [.. Encoding.ASCII.GetBytes(name), .. size, .. content, .. new byte[content.Length % 2]];
    }

    /// <summary>The format writes its numbers in three bytes.</summary>
    private static byte[] Number(int value) => [(byte)value, (byte)(value >> 8), (byte)(value >> 16)];
}
