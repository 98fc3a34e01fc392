using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// The debug overlay of a scene, which only development builds draw. Three taps open its main window: the second tap is far from the first,
/// and the third is back at the first.
/// </summary>
[SceneSingleton(OnlyActive: false, AutoCreate: true, DontDestroyOnLoad: false)]
public sealed partial class DebugGUI : SceneSingleton<DebugGUI>
{
    private const int MostLogs = 5000;
    private const float UsualFpsDelay = 0.1f;

    /// <summary>While this is off, no window of the overlay is drawn.</summary>
    public bool ShowGUI = true;

    /// <summary>While this is off, the main window is open from the start, without the three taps.</summary>
    public bool StartHidden = true;

    /// <summary>Scene files set this field, but it has no effect.</summary>
    public bool CenterOnShow = true;

    /// <summary>The longest pause between two taps, in seconds.</summary>
    public float clickTimeWindow = 1;

    /// <summary>The third tap must be nearer to the first tap than this, in pixels.</summary>
    public float thresholdNear = 20;

    /// <summary>The second tap must be farther from the first tap than this, in pixels.</summary>
    public float thresholdFar = 40;

    private readonly List<Vector2> clicks = [];
    private readonly List<GuiWindow> extraWindows = [];
    private double lastTimeClick, fpsLastUpdate;
    private float fps;
    private int fpsFrames;

    static DebugGUI() => Statics.OnReset(() =>
    {
        logs.Clear();
        LogTag = null;
        LoggingEnabled = true;
        gui_scale_factor = 0;
        fps_update_delay = UsualFpsDelay;
    });

    /// <summary>The frame rate is measured anew after this many seconds.</summary>
    public static float fps_update_delay { get; set; } = UsualFpsDelay;

    /// <summary>The tag of the next console line. Later lines have no tag until this is set again.</summary>
    public static string? LogTag { get; set; }

    public static bool LoggingEnabled { get; set; } = true;
    public static LinkedList<Log> logs { get; } = [];

    /// <summary>The zoom of the overlay: with 1 it has double size, with 0 its usual size, and with -1 half the size.</summary>
    public static float gui_scale_factor { get; set => field = Math.Clamp(value, -1, 1); }

    /// <summary>The number of pixels in a GUI unit. Without zoom, a GUI unit is a fortieth of a centimetre.</summary>
    public static float GUIScaleFactor => Gestures.PixelsPerCm / 40 * MathF.Pow(2, gui_scale_factor);

    public MainDebugWindow wndMain => field ??= new(this);
    public LogsWindow wndLogs => field ??= new(this);
    public InfoboxWindow wndInfobox => field ??= new();

    public static void HandleLog(ConsoleLine line)
    {
        if (LoggingEnabled) logs.AddLast(new Log(line.Text, line.Stack, line.Kind, LogTag));
        if (logs.Count > MostLogs) logs.RemoveFirst();
        LogTag = null;
    }

    /// <summary>Writes a console line that the overlay does not list. Only development builds write the line.</summary>
    public static void NinjaLog(object message, EngineObject? context = null)
    {
        var before = LoggingEnabled;
        LoggingEnabled = false;
        if (Game.DebugBuild) EngineConsole.Log($"{message}", context);
        LoggingEnabled = before;
    }

    public void InitWindows(bool force_show)
    {
        if (force_show)
        {
            StartHidden = false;
            ShowGUI = true;
            Enabled = true;
            SceneObject.ActiveSelf = true;
        }
        if (!StartHidden) wndMain.Show();
    }

    public void AddExtraWindow(GuiWindow window) => extraWindows.Add(window);
    public GuiWindow? FindExtraWindow(string title) => extraWindows.Find(window => window.title == title);
    public void RemoveExtraWindow(string title) => RemoveExtraWindow(FindExtraWindow(title));

    public void RemoveExtraWindow(GuiWindow? window)
    {
        if (window != null) extraWindows.Remove(window);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        InitWindows(force_show: false);
        EngineConsole.Written += HandleLog;
    }

    protected override void OnDisable() => EngineConsole.Written -= HandleLog;

    protected override void OnUpdate()
    {
        MeasureFrameRate();
        // Scripted runs may tap at random. Such taps would sooner or later open the overlay and press "Pause", so they do not count.
        if (Input.MousePressed() && !Game.Scripted) NoteTap(Input.MousePosition);
    }

    protected override void OnDebugWindows()
    {
        if (!Game.DebugBuild || !ShowGUI) return;
        wndMain.Draw();
        // The loop needs a copy, because a press on a button of a window may add or remove windows.
        foreach (var window in extraWindows.ToArray()) window.Draw();
        wndLogs.Draw();
        wndInfobox.Draw();
    }

    private void MeasureFrameRate()
    {
        fpsFrames++;
        if (Time.Real > fpsLastUpdate + fps_update_delay)
        {
            fps = fpsFrames / (float)(Time.Real - fpsLastUpdate);
            fpsLastUpdate = Time.Real;
            fpsFrames = 0;
        }
    }

    private void NoteTap(Vector2 at)
    {
        if (Time.Real - lastTimeClick > clickTimeWindow) clicks.Clear();
        lastTimeClick = Time.Real;
        clicks.Add(at);
        if (clicks.Count > 3) clicks.RemoveAt(0);
        if (clicks is not [var first, var second, var third]) return;
        var isGesture = Vector2.Distance(first, second) > thresholdFar && Vector2.Distance(first, third) < thresholdNear;
        if (isGesture) wndMain.Show();
    }

    public readonly record struct Log(string logString, string stackTrace, LineKind logType, string? tag)
    {
        public static readonly Color32 color_error = new(255, 0, 0), color_warning = new(255, 235, 4), color_log = new(255, 255, 255);

        public bool isWarning => logType == LineKind.Warning;
        public bool isLog => logType == LineKind.Log;
        public bool isError => !isWarning && !isLog;
        public Color color => logType switch
        {
            LineKind.Warning => color_warning,
            LineKind.Log => color_log,
            _ => color_error,
        };
    }
}
