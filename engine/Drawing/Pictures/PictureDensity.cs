namespace Kelvo.Engine;

/// <summary>Knows how many pixels the window has for one world unit, and which pictures must be redrawn when that changes.</summary>
internal static class PictureDensity
{
    /// <summary>The height, in world units, that a main camera shows in most scenes.</summary>
    private const float UsualViewHeight = 1536;

    /// <summary>When a camera comes closer than this, the pictures are not drawn any finer.</summary>
    private const float ClosestZoom = 4;

    /// <summary>For a window that is lower than this, pictures are drawn as if it had this height.</summary>
    private const int LeastWindowHeight = 200;
    private const int FramesToSettle = 10;

    /// <summary>While the list is shorter than this, <see cref="Watch"/> does not search it for textures that no longer exist.</summary>
    private const int FewTextures = 1000;

    private static readonly List<WeakReference<VectorTexture>> Textures = [];
    private static int cleanAt = FewTextures;

    /// <summary>The density that the window and the main camera asked for in the last frame.</summary>
    private static float lastAsked;
    private static int framesAtRest;
    private static Scene? closeUpScene;

    static PictureDensity()
    {
        DrawingStep.Layout += Check;
        Statics.OnReset(() =>
        {
            lock (Textures) Textures.Clear();
            PixelsPerUnit = 0;
            lastAsked = 0;
            closeUpScene = null;
        });
    }

    /// <summary>The density at which pictures are drawn now. At first it suits a camera that shows the usual height.</summary>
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
        // The size of a camera is half the height that it shows.
        var shownHeight = Camera.Main is { Size: > 0 } camera ? 2 * camera.Size : UsualViewHeight;
        var zoom = UsualViewHeight / shownHeight;
        var asked = InWindow(Math.Clamp(zoom, 1, ClosestZoom));
        if (asked != lastAsked)
        {
            lastAsked = asked;
            framesAtRest = 0;
        }
        framesAtRest++;
        if (framesAtRest < FramesToSettle) return;
        // A small difference is not worth new drawings.
        var areTooCoarse = asked > PixelsPerUnit * 1.1f;
        // The fine pictures of a close-up take much memory. So after the scene with the close-up, pictures are redrawn even when they are
        // only a little too fine.
        var closeUpIsOver = closeUpScene != null && closeUpScene != Scenes.Active;
        var areTooFine = asked < PixelsPerUnit * (closeUpIsOver ? 0.9f : 0.5f);
        if (!areTooCoarse && !areTooFine) return;
        PixelsPerUnit = asked;
        closeUpScene = asked > InWindow(1) ? Scenes.Active : null;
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
