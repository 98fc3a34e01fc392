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
    }

    private static void Run(Action work) => Task.Run(() =>
    {
        // What fails here fails again, and is reported, where it is needed.
        try { work(); }
        catch (Exception) { }
    });
}
