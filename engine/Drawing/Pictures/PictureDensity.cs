namespace Kelvo.Engine;

/// <summary>Knows how many pixels the window has for one world unit, and which pictures must be redrawn when that changes.</summary>
internal static class PictureDensity
{
    private const float UsualViewHeight = 1536, ClosestZoom = 4;
    private const int FramesToSettle = 10, FewTextures = 1000, LeastWindowHeight = 200;

    private static readonly List<WeakReference<VectorTexture>> Textures = [];
    private static int cleanAt = FewTextures;
    private static float wanted;
    private static int framesAtRest;
    private static Scene? closeUpScene;

    static PictureDensity() => Statics.Begin(() =>
    {
        lock (Textures) Textures.Clear();
        PixelsPerUnit = 0;
        wanted = 0;
        closeUpScene = null;
        DrawingStep.Layout += Check;
    });

    /// <summary>The density at which pictures are drawn now.</summary>
    public static float PixelsPerUnit
    {
        get
        {
            if (field <= 0) field = InWindow(1);
            return field;
        }
        private set;
    }

    public static void Watch(VectorTexture texture)
    {
        lock (Textures)
        {
            if (Textures.Count >= cleanAt) ForgetDead();
            Textures.Add(new(texture));
        }
    }

    /// <summary>
    /// Redraws all pictures when the screen shows them larger or much smaller than they were drawn. The redrawing begins when the window
    /// and the main camera have kept their size for some frames.
    /// </summary>
    private static void Check()
    {
        var zoom = Camera.Main is { Size: > 0 } camera ? UsualViewHeight / 2 / camera.Size : 1;
        var now = InWindow(Math.Clamp(zoom, 1, ClosestZoom));
        if (now != wanted)
        {
            wanted = now;
            framesAtRest = 0;
        }
        // The fine pictures of a close-up take much memory. After the scene with the close-up has ended, pictures are therefore redrawn
        // even when they are only a little too fine.
        var closeUpIsOver = closeUpScene != null && closeUpScene != Scenes.Active;
        var leastShare = closeUpIsOver ? 0.9f : 0.5f;
        if (now <= PixelsPerUnit * 1.1f && now >= PixelsPerUnit * leastShare) return;
        framesAtRest++;
        if (framesAtRest < FramesToSettle) return;
        PixelsPerUnit = now;
        closeUpScene = now > InWindow(1) ? Scenes.Active : null;
        lock (Textures)
        {
            ForgetDead();
            foreach (var t in Textures)
                if (t.TryGetTarget(out var texture)) texture.Redraw();
        }
    }

    private static void ForgetDead()
    {
        Textures.RemoveAll(static t => !t.TryGetTarget(out var texture) || !texture.Alive);
        // The next cleaning is due when the list has doubled.
        cleanAt = Math.Max(FewTextures, 2 * Textures.Count);
    }

    private static float InWindow(float zoom) => Math.Max(GraphicsDevice.Height, LeastWindowHeight) / UsualViewHeight * zoom;
}
