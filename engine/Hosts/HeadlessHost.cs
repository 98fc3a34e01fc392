using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>
/// Runs the real frame loop without a window, for tests and tools, which call <see cref="Step"/> for each frame. A new host has no scene,
/// no settings and no network. It has a clock and a folder of its own. With <c>draw</c> it draws its frames into memory.
/// </summary>
public sealed class HeadlessHost : IDisposable
{
    private static readonly Lazy<bool> canDraw = new(TryDrawing);

    private readonly string folder = Directory.CreateTempSubdirectory("game-").FullName;
    private readonly List<ConsoleLine> lines = [];
    private readonly GlWindow? offscreenWindow;

    /// <summary>
    /// With <paramref name="draw"/> it throws <see cref="PlatformNotSupportedException"/> if <see cref="CanDraw"/> is false.
    /// </summary>
    public HeadlessHost(int width = 1024, int height = 768, bool draw = false)
    {
        Begin(width, height, Reach.None);
        if (draw) offscreenWindow = GlWindow.OpenOffscreen(width, height);
    }

    /// <summary>Whether this machine has OpenGL 3.3, even if only in software. Without it, tests that draw are skipped.</summary>
    public static bool CanDraw => canDraw.Value;

    /// <summary>Set it to false to run frames without drawing them, which is much faster.</summary>
    public bool Draws { get; set; } = true;

    /// <summary>Every step advances this clock by the length of one frame.</summary>
    public ManualClock Clock { get; } = new();

    /// <summary>
    /// The mouse, for tests that need more than <see cref="Tap(Vector2)"/> and <see cref="Drag(Vector2, Vector2, int)"/>.
    /// </summary>
    public Pointer Pointer { get; } = new();

    /// <summary>The lines that the game has written to its console so far.</summary>
    public ConsoleLine[] Console
    {
        get { lock (lines) return [.. lines]; }
    }

    /// <summary>The errors, exceptions and failed assertions in the console so far.</summary>
    public string[] Errors => Texts(LineKind.Error, LineKind.Exception, LineKind.Assert);
    public string[] Warnings => Texts(LineKind.Warning);

    /// <summary>Links that the game has opened.</summary>
    public IReadOnlyList<string> OpenedLinks => Desktop.Current.OpenedLinks;

    /// <summary>The language that the player's computer speaks, as a tag: "en-US".</summary>
    public string Language { set => Desktop.Current.Languages = [value]; }

    /// <summary>Whether a clip of that name plays at this moment.</summary>
    public bool Hears(string clip) => SoundMix.Plays(clip);

    /// <summary>
    /// Does what happens when the player closes the game and opens it again: the files stay, and everything in memory is gone.
    /// </summary>
    public void Restart() => Begin(Screen.Width, Screen.Height, Network.Setting);

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            Clock.Advance(1.0 / Time.FramesPerSecond);
            FrameLoop.Run(offscreenWindow != null && Draws);
        }
    }

    public void StepSeconds(float seconds) => Step(Time.FramesIn(seconds));

    /// <summary>
    /// Steps until the test is true and returns the number of frames. Throws when that takes more than <paramref name="limit"/> frames.
    /// </summary>
    public int StepUntil(Func<bool> test, int limit = 600, [CallerArgumentExpression(nameof(test))] string what = "")
    {
        for (var frames = 0; frames < limit; frames++)
        {
            if (test()) return frames;
            Step();
        }
        if (test()) return limit;
        var errors = Errors is { Length: > 0 } e ? $"; errors meanwhile: {string.Join("; ", e)}" : "";
        throw new TimeoutException($"Not within {limit} frames: {what}{errors}");
    }

    /// <summary>Opens a scene as the game would and steps until it has started.</summary>
    public Scene Load(string scene, LoadMode mode = LoadMode.Single)
    {
        var load = Scenes.Load(scene, mode) ?? throw new ArgumentException($"There is no scene {scene}");
        StepUntil(() => load.Done);
        Step();
        return load.Scene ?? throw new InvalidOperationException($"The scene {scene} did not load: {string.Join("; ", Errors)}");
    }

    /// <summary>Presses and releases the mouse. The game has handled both when the method returns.</summary>
    // Because of this attribute, Tap(new(x, y)) means a point and not a new object.
    [OverloadResolutionPriority(1)]
    public void Tap(Vector2 at)
    {
        Pointer.Press(at);
        Step();
        Pointer.Release();
        Step();
    }

    public void Tap(float x, float y) => Tap(new Vector2(x, y));
    public void Tap(SceneObject o) => Tap(PixelOf(o));

    /// <summary>Taps the active object with this name or path.</summary>
    public void Tap(string name) => Tap(Find(name));

    /// <summary>Presses the mouse, moves it by an equal step in each frame, and releases it.</summary>
    // Because of this attribute, Drag(new(x, y), …) means points and not new objects.
    [OverloadResolutionPriority(1)]
    public void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        Pointer.Press(from);
        Step();
        for (var i = 1; i <= frames; i++)
        {
            Pointer.Move(Vector2.Lerp(from, to, (float)i / frames));
            Step();
        }
        Pointer.Release();
        Step();
    }

    public void Drag(SceneObject from, SceneObject to, int frames = 10) => Drag(PixelOf(from), PixelOf(to), frames);
    public void Drag(string from, string to, int frames = 10) => Drag(Find(from), Find(to), frames);

    /// <summary>Presses and releases a key.</summary>
    public void Tap(Keys key)
    {
        Hold(key);
        Step();
        Release(key);
        Step();
    }

    public void Hold(Keys key) => InputState.Add(new(InputKind.KeyDown, (long)key));
    public void Release(Keys key) => InputState.Add(new(InputKind.KeyUp, (long)key));
    public void Type(string text) => InputState.Add(new(InputKind.Text) { Text = text });

    public void TouchDown(int finger, Vector2 at) => InputState.Add(new(InputKind.TouchDown, finger, at));
    public void TouchMove(int finger, Vector2 at) => InputState.Add(new(InputKind.TouchMove, finger, at));
    public void TouchUp(int finger, Vector2 at) => InputState.Add(new(InputKind.TouchUp, finger, at));

    /// <summary>Puts an upright pen on the screen. The pressure goes from 0 to 1.</summary>
    public void PenDown(Vector2 at, float pressure) =>
        InputState.Add(new(InputKind.TouchDown, At: at) { TouchKind = TouchKind.Pen, Pen = new() { Pressure = pressure, Altitude = 90 } });

    /// <summary>Does what happens when the player switches to another window, or back to the game.</summary>
    public void Focus(bool focused)
    {
        Desktop.Current.HasFocus = focused;
        if (!focused) InputState.Add(new(InputKind.FocusLost));
        Game.SetFocus(focused);
    }

    public void Resize(int width, int height) => Screen.Changed(width, height, fullScreen: false);

    /// <summary>Writes the last frame as a PNG file, <paramref name="times"/> as large as the screen.</summary>
    public void Shot(string file, int times = 1) => Folders.Replace(file, Graphics.Capture(times).EncodePng());

    /// <summary>Returns the pixel on the screen at the middle of the object.</summary>
    public Vector2 PixelOf(SceneObject o) => Pixels.Of(o);

    public SceneObject Find(string name) =>
        Search.Find(name) ?? throw new ArgumentException($"There is no active object {name} in {string.Join(", ", Scenes.All)}");

    public void Dispose()
    {
        Statics.ResetAll();
        offscreenWindow?.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static bool TryDrawing()
    {
        try
        {
            // A new HeadlessHost would reset the game that is running, so only its window is tried.
            using var window = GlWindow.OpenOffscreen(16, 16);
            return true;
        }
        catch (PlatformNotSupportedException) { return false; }
    }

    private string[] Texts(params LineKind[] kinds) => [.. Console.Where(l => kinds.Contains(l.Kind)).Select(l => l.Text)];

    private void Begin(int width, int height, Reach? network)
    {
        Statics.ResetAll();
        MainThread.Adopt();
        Desktop.Current = new();
        Time.Clock = Clock;
        Network.Setting = network;
        Folders.Persistent = folder;
        Screen.Changed(width, height, fullScreen: false);
        EngineConsole.WrittenAnyThread += line => { lock (lines) lines.Add(line); };
    }
}
