namespace Kelvo.Engine;

/// <summary>
/// Worker threads draw the pictures. This class sends a few finished ones to the GPU each frame, so that no frame is slow.
/// </summary>
public static class PictureUploads
{
    private const int PixelsPerFrame = 200_000, MostPerFrame = 8;

    private static readonly List<VectorTexture> Waiting = [];

    static PictureUploads()
    {
        DrawingStep.Layout += SendSome;
        Statics.OnReset(Waiting.Clear);
    }

    /// <summary>
    /// Sends all waiting pictures at once, also those for which it must first wait until they are drawn. This can take long, so call it
    /// only while a fader hides the game.
    /// </summary>
    public static void Finish()
    {
        ForgetDone();
        foreach (var texture in Waiting) Send(texture);
    }

    internal static void Add(VectorTexture texture)
    {
        if (!Waiting.Contains(texture)) Waiting.Add(texture);
    }

    private static void SendSome()
    {
        ForgetDone();
        var pixels = 0;
        var count = 0;
        foreach (var texture in Waiting)
        {
            if (texture.Drawn is not { } drawn) continue;
            pixels += drawn.Width * drawn.Height;
            // ForgetDone removes the texture from the list in the next frame.
            Send(texture);
            count++;
            if (pixels >= PixelsPerFrame || count == MostPerFrame) return;
        }
    }

    private static void ForgetDone() => Waiting.RemoveAll(static t => !t.Alive || !t.AwaitsUpload);

    private static void Send(VectorTexture texture)
    {
        texture.ShowDrawing();
        texture.Upload();
    }
}
