using System.Globalization;
using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>
/// Moving pictures: an animated WebP or GIF, or a file <c>NAME.video.yaml</c> with <c>pictures</c>, a folder of pictures in name order,
/// and <c>seconds</c>, how long each is shown. The sound of the same path belongs to it.
/// </summary>
public sealed class VideoClip : EngineObject
{
    private readonly double[] ends;
    private readonly Action<int, Color32[]> read;

    internal VideoClip(int width, int height, IEnumerable<double> seconds, AudioClip? sound, Action<int, Color32[]> read)
    {
        Width = width;
        Height = height;
        Sound = sound;
        this.read = read;
        ends = [.. seconds];
        // A frame ends its own time after the one before it.
        for (var i = 1; i < ends.Length; i++) ends[i] += ends[i - 1];
    }

    public int Width { get; }
    public int Height { get; }
    public int FrameCount => ends.Length;
    public AudioClip? Sound { get; }

    /// <summary>The length of the pictures in seconds; a longer sound is cut off.</summary>
    public double Length => ends[^1];

    internal int FrameAt(double time)
    {
        var index = Array.BinarySearch(ends, time);
        // A frame ends where the next one begins, and at that very moment the next one shows.
        return Math.Min(index >= 0 ? index + 1 : ~index, ends.Length - 1);
    }

    /// <summary>
    /// Any thread may call it, one at a time; row 0 is at the bottom. It takes the memory of an earlier frame if there is one.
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

    private static AudioClip? SoundOf(AssetFile file) => file.Load(file.Path, typeof(AudioClip)) as AudioClip;

    private static VideoClip FromPictures(AssetFile file)
    {
        var yaml = file.Yaml();
        var folder = yaml["pictures"]?.Text ?? throw yaml.Error("a video names its folder of pictures");
        var pictures = Assets.LoadAll<Texture>(folder);
        if (pictures.Length == 0) throw yaml.Error($"there are no pictures in {folder}");
        if (!double.TryParse(yaml["seconds"]?.Text, CultureInfo.InvariantCulture, out var seconds) || seconds <= 0)
            throw yaml.Error("a video tells how many seconds each picture is shown");
        var width = pictures[0].Width;
        var height = pictures[0].Height;
        if (Array.Find(pictures, p => (p.Width, p.Height) != (width, height)) is { } odd)
            throw yaml.Error($"{odd.Name} has another size than the first picture");
        return new(width, height, pictures.Select(_ => seconds), SoundOf(file), (frame, into) => pictures[frame].Pixels.CopyTo(into, 0));
    }
}
