using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Makes PNG files. The first row of the given pixels is the lowest one of the picture.</summary>
public static class Png
{
    public static byte[] Encode(ReadOnlySpan<Color32> pixels, int width, int height)
    {
        var rows = new Color32[pixels.Length];
        Texture.FlipRows(pixels, rows, width);
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var data = SKData.CreateCopy(MemoryMarshal.AsBytes<Color32>(rows));
        using var picture = SKImage.FromPixels(info, data, info.RowBytes);
        using var file = picture.Encode(SKEncodedImageFormat.Png, quality: 100);
        return file.ToArray();
    }
}
