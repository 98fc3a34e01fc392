using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Reads the frames of animated picture files.</summary>
internal static class AnimatedPicture
{
    private const double ShortestFrame = 0.01;

    /// <summary>Several frames are in memory at a time.</summary>
    private const int MostPixels = 1 << 22;

    /// <param name="from">Where the bytes come from, for messages.</param>
    public static VideoClip Read(byte[] file, string from, AudioClip? sound = null)
    {
        var codec = SKCodec.Create(SKData.CreateCopy(file)) ?? throw new InvalidDataException("These are no moving pictures");
        if ((long)codec.Info.Width * codec.Info.Height > MostPixels)
            throw new InvalidDataException("These pictures are too large");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var frames = codec.FrameInfo;
        var picture = new Color32[info.Width * info.Height];
        var last = -1;
        return new(info.Width, info.Height, frames.Length == 0 ? [1] : frames.Select(f => Math.Max(ShortestFrame, f.Duration / 1000.0)),
            sound, Read);

        unsafe void Read(int frame, Color32[] into)
        {
            // Most frames only change the one before, which the buffer still holds when they come in order.
            var builds = frames.Length > 0 && BuildsOn(frame) ? last : -1;
            fixed (Color32* p = picture)
                if (codec.GetPixels(info, (nint)p, info.RowBytes,
                    new SKCodecOptions(frame, builds)) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                    throw new InvalidDataException($"{from}: frame {frame} is damaged");
            last = frame;
            for (var y = 0; y < info.Height; y++)
                Array.Copy(picture, y * info.Width, into, (info.Height - 1 - y) * info.Width, info.Width);
        }

        // Decoding can continue from any frame since the required one; otherwise the codec restarts far back, which shows as a stall.
        bool BuildsOn(int frame)
        {
            var required = frames[frame].RequiredFrame;
            if (required < 0 || last < required || last >= frame) return false;
            return frames[last].DisposalMethod != SKCodecAnimationDisposalMethod.RestorePrevious;
        }
    }
}
