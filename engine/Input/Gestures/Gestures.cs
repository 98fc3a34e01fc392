namespace Kelvo.Engine;

/// <summary>Passes the touches of each frame to all gestures, in the order in which the gestures were added.</summary>
public static class Gestures
{
    private const float CmPerInch = 2.54f;
    private static readonly List<Gesture> All = [];
    private static readonly List<Gesture> DisabledByHold = [];
    private static int holders;

    static Gestures() => Statics.OnReset(() =>
    {
        // NextFrame need not be unsubscribed here, because the reset of FrameLoop empties InputReady.
        All.Clear();
        DisabledByHold.Clear();
        holders = 0;
    });

    public static float PixelsPerCm => Screen.Dpi / CmPerInch;

    /// <summary>The world units that a pixel of the main camera covers.</summary>
    public static Vector2 UnitsPerPixel
    {
        get
        {
            if (Camera.Main is not { } camera) return Vector2.One;
            var first = camera.ScreenToWorld(default);
            var next = camera.ScreenToWorld(new(1, 1, 0));
            return next - first;
        }
    }

    public static void Add(Gesture gesture)
    {
        if (All.Contains(gesture)) return;
        if (All.Count == 0) FrameLoop.InputReady += NextFrame;
        All.Add(gesture);
    }

    public static void Remove(Gesture gesture)
    {
        if (!All.Remove(gesture)) return;
        // Release will not find this gesture any more, so it is enabled again now.
        if (DisabledByHold.Remove(gesture)) gesture.Enabled = true;
        if (All.Count == 0) FrameLoop.InputReady -= NextFrame;
    }

    /// <summary>
    /// Disables all gestures that are enabled now, until <see cref="Release"/> has been called as often as Hold. A gesture that is added or
    /// enabled in the meantime works.
    /// </summary>
    public static void Hold()
    {
        holders++;
        if (holders > 1) return;
        DisabledByHold.AddRange(All.Where(g => g.Enabled));
        foreach (var gesture in DisabledByHold) gesture.Enabled = false;
    }

    public static void Release()
    {
        if (holders == 0) return;
        holders--;
        if (holders > 0) return;
        foreach (var gesture in DisabledByHold) gesture.Enabled = true;
        DisabledByHold.Clear();
    }

    private static void NextFrame()
    {
        var touches = Input.Touches;
        // A gesture that follows a touch must also see that the touch is gone.
        if (touches.Length == 0 && !All.Exists(static g => g.Follows)) return;
        foreach (var gesture in All.ToArray())
        {
            try { gesture.See(touches); }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
    }
}
