namespace Kelvo.Engine;

/// <summary>Hands the pictures that workers have drawn to the GPU, a few each frame, so that no frame has to take many at once.</summary>
internal static class PictureUploads
{
    private const int PixelsPerFrame = 200_000, MostPerFrame = 8;

    private static readonly List<VectorTexture> Waiting = [];

    static PictureUploads() => Statics.Begin(() =>
    {
        Waiting.Clear();
        DrawingStep.Layout += SendSome;
    });

    public static void Add(VectorTexture texture)
    {
        if (!Waiting.Contains(texture)) Waiting.Add(texture);
    }

    private static void SendSome()
    {
        Waiting.RemoveAll(static t => !t.Alive || !t.HasDrawing);
        var pixels = 0;
        var count = 0;
        foreach (var texture in Waiting)
        {
            if (texture.Drawn is not { } drawn) continue;
            pixels += drawn.Width * drawn.Height;
            texture.ShowDrawing();
            texture.Upload();
            count++;
            if (pixels >= PixelsPerFrame || count == MostPerFrame) return;
        }
    }
}
