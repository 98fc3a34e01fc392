using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Reads the frames of animated picture files.</summary>
internal static class AnimatedPicture
{
    private const double ShortestFrame = 0.01;

    /// <summary>A frame may not be larger, since several are in memory at a time.</summary>
    private const int MostPixels = 1 << 22;

    /// <param name="from">Tells in messages where the bytes come from.</param>
    public static VideoClip Read(byte[] file, string from, AudioClip? sound = null)
    {
        var codec = SKCodec.Create(SKData.CreateCopy(file)) ?? throw new InvalidDataException("These are no moving pictures");
        if ((long)codec.Info.Width * codec.Info.Height > MostPixels)
            throw new InvalidDataException("These pictures are too large");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var frames = codec.FrameInfo;
        var picture = new Color32[info.Width * info.Height];
        var last = -1;
        // A picture that does not move tells of no frames, so it is shown as one frame of a second.
        var seconds = frames.Length == 0 ? [1] : frames.Select(f => Math.Max(ShortestFrame, f.Duration / 1000.0));
        return new(info.Width, info.Height, seconds, sound, ReadFrame);

        unsafe void ReadFrame(int frame, Color32[] into)
        {
            // Most frames only change the one before, which the buffer still holds when they come in order.
            var changesLast = frames.Length > 0 && BuildsOnLast(frame);
            var options = new SKCodecOptions(frame, changesLast ? last : -1);
            SKCodecResult result;
            fixed (Color32* p = picture) result = codec.GetPixels(info, (nint)p, info.RowBytes, options);
            if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                throw new InvalidDataException($"{from}: frame {frame} is damaged");
            last = frame;
            // The rows are turned round, since a clip has row 0 at the bottom.
            for (var y = 0; y < info.Height; y++)
                Array.Copy(picture, y * info.Width, into, (info.Height - 1 - y) * info.Width, info.Width);
        }

        // Decoding can continue from any frame since the required one; otherwise the codec restarts far back, which shows as a stall.
        bool BuildsOnLast(int frame)
        {
            var required = frames[frame].RequiredFrame;
            if (required < 0 || last < required || last >= frame) return false;
            var isTakenBack = frames[last].DisposalMethod == SKCodecAnimationDisposalMethod.RestorePrevious;
            return !isTakenBack;
        }
    }
}
