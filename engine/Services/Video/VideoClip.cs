using System.Globalization;
using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>
/// Moving pictures from an animated WebP or GIF, or from a file <c>NAME.video.yaml</c>. In this file, <c>pictures</c> names a folder, whose
/// pictures are shown in the order of their names, and <c>seconds</c> tells how long each picture is shown. A sound file with the same path
/// and name is the sound of the clip.
/// </summary>
public sealed class VideoClip : EngineObject
{
    /// <summary>The time in seconds at which each frame ends.</summary>
    private readonly double[] ends;

    private readonly Action<int, Color32[]> read;

    internal VideoClip(int width, int height, IEnumerable<double> seconds, AudioClip? sound, Action<int, Color32[]> read)
    {
        Width = width;
        Height = height;
        Sound = sound;
        this.read = read;
        ends = [.. seconds];
        for (var i = 1; i < ends.Length; i++) ends[i] += ends[i - 1];
    }

    public int Width { get; }
    public int Height { get; }
    public int FrameCount => ends.Length;
    public AudioClip? Sound { get; }

    /// <summary>The length of the pictures in seconds. A longer sound is cut off.</summary>
    public double Length => ends[^1];

    internal int FrameAt(double time)
    {
        var index = Array.BinarySearch(ends, time);
        // At the exact end of a frame, the next frame is shown. At any other time, BinarySearch returns the complement of the frame to
        // show.
        var frame = index >= 0 ? index + 1 : ~index;
        return Math.Min(frame, ends.Length - 1);
    }

    /// <summary>
    /// Reads the pixels of a frame, beginning with the bottom row, and returns them in the array <paramref name="into"/> or in a new one.
    /// Any thread may call this method.
    /// </summary>
    internal Color32[] Read(int frame, Color32[]? into)
    {
        into ??= new Color32[Width * Height];
        lock (read) read(frame, into);
        return into;
    }

    [ModuleInitializer]
    internal static void Register()
    {
        foreach (var extension in (ReadOnlySpan<string>)[".webp", ".gif"])
            AssetKinds.Register(extension, f => AnimatedPicture.Read(f.Bytes(), f.ToString(), SoundOf(f)));
        AssetKinds.Register(".video.yaml", FromPictures);
    }

    /// <summary>Returns the sound file beside the video. Paths have no extension, so both files have the same path.</summary>
    private static AudioClip? SoundOf(AssetFile file) => file.Load(file.Path, typeof(AudioClip)) as AudioClip;

    private static VideoClip FromPictures(AssetFile file)
    {
        var yaml = file.Yaml();
        var folder = yaml["pictures"]?.Text ?? throw yaml.Error("a video names its folder of pictures");
        var pictures = Assets.LoadAll<Texture>(folder);
        if (pictures.Length == 0) throw yaml.Error($"there are no pictures in {folder}");
        if (!double.TryParse(yaml["seconds"]?.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) || seconds <= 0)
            throw yaml.Error("a video tells how many seconds each picture is shown");
        var width = pictures[0].Width;
        var height = pictures[0].Height;
        if (Array.Find(pictures, p => (p.Width, p.Height) != (width, height)) is { } odd)
            throw yaml.Error($"{odd.Name} has another size than the first picture");
        return new(width, height, pictures.Select(_ => seconds), SoundOf(file), (frame, into) => pictures[frame].Pixels.CopyTo(into, 0));
    }
}
