namespace Kelvo.Engine;

/// <summary>Knows how many pixels the window has for one world unit, and which pictures must be redrawn when that changes.</summary>
internal static class PictureDensity
{
    /// <summary>
    /// A main camera shows this height in most scenes, in world units. In a wide window it shows this width, and less of the height.
    /// </summary>
    private const float UsualViewHeight = 1536, UsualViewWidth = 2752;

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
    private static Scene? lastScene, closeUpScene;

    static PictureDensity()
    {
        FrameLoop.BeforeGameFrame += Check;
        Statics.OnReset(() =>
        {
            lock (Textures) Textures.Clear();
            PixelsPerUnit = 0;
            lastAsked = 0;
            lastScene = null;
            closeUpScene = null;
        });
    }

    /// <summary>The density at which pictures are drawn now. At first it is the usual one.</summary>
    public static float PixelsPerUnit
    {
        get
        {
            if (field <= 0) field = Usual;
            return field;
        }
        private set;
    }

    /// <summary>The density that suits most scenes in this window.</summary>
    private static float Usual
    {
        get
        {
            var byHeight = Math.Max(GraphicsDevice.Height, LeastWindowHeight) / UsualViewHeight;
            var byWidth = GraphicsDevice.Width / UsualViewWidth;
            return MathF.Max(byHeight, byWidth);
        }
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
        var asked = Math.Clamp(GraphicsDevice.Height / shownHeight, Usual, ClosestZoom * Usual);
        if (asked != lastAsked)
        {
            lastAsked = asked;
            framesAtRest = 0;
        }
        framesAtRest++;
        // The pictures of a new scene are not drawn yet. If they waited for the camera to rest, all of them would be drawn twice.
        var isNewScene = Scenes.Active != lastScene;
        lastScene = Scenes.Active;
        if (!isNewScene && framesAtRest < FramesToSettle) return;
        // A small difference is not worth new drawings.
        var areTooCoarse = asked > PixelsPerUnit * 1.1f;
        // The fine pictures of a close-up take much memory. So after the scene with the close-up, pictures are redrawn even when they are
        // only a little too fine.
        var closeUpIsOver = closeUpScene != null && closeUpScene != Scenes.Active;
        var areTooFine = asked < PixelsPerUnit * (closeUpIsOver ? 0.9f : 0.5f);
        if (!areTooCoarse && !areTooFine) return;
        PixelsPerUnit = asked;
        closeUpScene = asked > Usual ? Scenes.Active : null;
        lock (Textures)
        {
            ForgetDead();
            foreach (var t in Textures)
                if (t.TryGetTarget(out var texture)) texture.FollowDensity();
        }
    }

    private static void ForgetDead()
    {
        Textures.RemoveAll(static t => !t.TryGetTarget(out var texture) || !texture.Alive);
        // The next cleaning is due when the list has doubled.
        cleanAt = Math.Max(FewTextures, 2 * Textures.Count);
    }
}
