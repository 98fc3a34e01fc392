using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Reads the frames of animated picture files.</summary>
internal static class AnimatedPicture
{
    /// <summary>
    /// The shortest time in seconds for a frame. A file may give the duration 0 to all its frames, and a clip without length cannot be
    /// played.
    /// </summary>
    private const double ShortestFrame = 0.01;

    /// <summary>The largest frame that is accepted. Several frames are in memory at the same time.</summary>
    private const int MostPixels = 1 << 22;

    /// <param name="from">The file or address that the bytes come from, for error messages.</param>
    public static VideoClip Read(byte[] file, string from, AudioClip? sound = null)
    {
        var codec = SKCodec.Create(SKData.CreateCopy(file)) ?? throw new InvalidDataException("These are no moving pictures");
        if ((long)codec.Info.Width * codec.Info.Height > MostPixels)
            throw new InvalidDataException("These pictures are too large");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var frames = codec.FrameInfo;
        var buffer = new Color32[info.Width * info.Height];
        var buffered = -1;
        // The codec lists no frames for a still picture. Such a picture becomes a clip with one frame that lasts a second.
        var seconds = frames.Length == 0 ? [1] : frames.Select(f => Math.Max(ShortestFrame, f.Duration / 1000.0));
        return new(info.Width, info.Height, seconds, sound, ReadFrame);

        unsafe void ReadFrame(int frame, Color32[] into)
        {
            // Most frames of a file only store what differs from earlier frames. The buffer still holds the frame that was read before.
            var buildsOnBuffer = frames.Length > 0 && BuildsOnBuffer(frame);
            var options = new SKCodecOptions(frame, buildsOnBuffer ? buffered : -1);
            SKCodecResult result;
            fixed (Color32* p = buffer) result = codec.GetPixels(info, (nint)p, info.RowBytes, options);
            // When a file ends too early, the part of the frame that the file has is shown.
            var isUsable = result is SKCodecResult.Success or SKCodecResult.IncompleteInput;
            buffered = isUsable ? frame : -1;
            if (!isUsable) throw new InvalidDataException($"{from}: frame {frame} is damaged");
            // The codec begins with the top row, but row 0 of a clip is at the bottom.
            for (var y = 0; y < info.Height; y++)
                Array.Copy(buffer, y * info.Width, into, (info.Height - 1 - y) * info.Width, info.Width);
        }

        // Tells whether the codec can build the frame on the frame in the buffer. If not, the codec first reads all earlier frames that
        // this frame needs, and the video may stop for a moment.
        bool BuildsOnBuffer(int frame)
        {
            var required = frames[frame].RequiredFrame;
            var needsNoOther = required < 0;
            if (needsNoOther || buffered < required || buffered >= frame) return false;
            // The next frame cannot build on a frame that is removed again.
            var isRemovedAgain = frames[buffered].DisposalMethod == SKCodecAnimationDisposalMethod.RestorePrevious;
            return !isRemovedAgain;
        }
    }
}
