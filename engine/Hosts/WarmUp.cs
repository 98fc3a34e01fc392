using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Loads libraries and indexes on other threads while the window opens: the first frame must not wait for them.</summary>
internal static class WarmUp
{
    public static void Begin()
    {
        Run(() => Assets.Load<TextAsset>(""));
        Run(() => TypeRegistry.Component("Camera"));
        Run(() =>
        {
            using var surface = SKSurface.Create(new SKImageInfo(8, 8));
            surface.Canvas.Clear(SKColors.White);
        });
        Run(PlayUnheard);
    }

    /// <summary>The first sound must come with its tap, like all later ones.</summary>
    private static void PlayUnheard()
    {
        var file = Directory.EnumerateFiles(Assets.Folder, "*.ogg", SearchOption.AllDirectories).First();
        var clip = new AudioClip("", File.ReadAllBytes(file));
        OggSound.Decode(File.ReadAllBytes(file), new short[4096], clip.Channels, _ => { });
    }

    private static void Run(Action work) => Task.Run(() =>
    {
        // What fails here fails again, and is reported, where it is needed.
        try { work(); }
        catch (Exception) { }
    });
}
