using System.Runtime.InteropServices;
using Kelvo.Legacy.ToolKit;
using SkiaSharp;

namespace Kelvo.Bench;

/// <summary>A picture of 1024 x 1024 colours; each of our ways should take at most twice as long as the library's.</summary>
public class RasterScalingBench : RasterPicture
{
    [Params(300, 512, 2048)]
    public int Side;

    [Benchmark(Baseline = true)]
    public void Library()
    {
        using var resized = Bitmap.Resize(Bitmap.Info.WithSize(Side, Side), new SKSamplingOptions(SKCubicResampler.Mitchell));
    }

    [Benchmark]
    public Pixmap<Color32> Resampled() => Map.Resampled(Side, Side, keep_aspect: false);
}

public class RasterBlurBench : RasterPicture
{
    private SKSurface surface = null!;
    private SKImage image = null!;
    private int round;

    [Params(2, 20)]
    public float Sigma;

    [GlobalSetup]
    public void Prepare()
    {
        surface = SKSurface.Create(Bitmap.Info);
        image = SKImage.FromBitmap(Bitmap);
    }

    [Benchmark(Baseline = true)]
    public void Library()
    {
        // A new filter each time: the library keeps the result of the last one.
        var sigma = Sigma + round++ % 1000 * 1e-4f;
        using var blur = SKImageFilter.CreateBlur(sigma, sigma);
        using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Src };
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
        surface.Flush();
    }

    [Benchmark]
    public void Blur() => Map.Blur(Sigma);
}

public abstract class RasterPicture
{
    protected readonly Pixmap<Color32> Map = new(1024, 1024);
    protected readonly SKBitmap Bitmap = new(new SKImageInfo(1024, 1024, SKColorType.Rgba8888, SKAlphaType.Premul));

    protected RasterPicture()
    {
        var random = new Random(1);
        Map.Fill(_ => new((byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256)));
        MemoryMarshal.AsBytes(Map.pixels.AsSpan()).CopyTo(Bitmap.GetPixelSpan());
    }
}

/// <summary>What a stroke of the brush and a touch with the bucket cost.</summary>
public class RasterPaintingBench
{
    private readonly Pixmap<Color32> canvas = new(1000, 1000), brush = new(64, 64);
    private readonly SkipmapCache skipmaps;
    private byte shade;

    public RasterPaintingBench()
    {
        brush.ApplyCircle(31.5f, 31.5f, 31, 2, (_, _, _, weight) => new(200, 100, 50, (byte)(weight * 255)));
        skipmaps = new(brush, 1, 1);
    }

    /// <summary>Less than 100 ms, whether the brush has moved by a pixel since its last stamp or not at all.</summary>
    [Benchmark]
    [Arguments(1)]
    [Arguments(0)]
    public void Stamp10000Times(int movement)
    {
        var from = brush.pixels;
        var to = canvas.pixels;
        var skipmap = skipmaps[movement, 0];
        for (var i = 0; i < 10_000; i++) brush.Paint(canvas, i % 900, i / 900 * 64, (p, q) => to[q] = from[p], skipmap);
    }

    /// <summary>Less than 15 ms.</summary>
    [Benchmark]
    public void FillAMillionPixels() => canvas.FloodFill(500, 500, new(++shade, 0, 0));
}
