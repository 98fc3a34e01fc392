using Kelvo.Engine;
using static Kelvo.Engine.DebugWindows;

namespace Kelvo.ToolKit.DevTools;

public sealed partial class DebugGUI
{
    private static readonly Rect UsualWindow = new(0, 0, 200, 200);

    /// <summary>Zoom, pause, frame rate, the other windows, and any scene.</summary>
    public sealed class MainDebugWindow : GuiWindow
    {
        private const float ZoomStep = 0.125f;

        private readonly DebugGUI overlay;

        /// <summary>An index in <see cref="Levels"/>. It is no whole number while the slider moves.</summary>
        private float chosenLevel = Math.Max(0, Scenes.Active?.BuildIndex ?? 0);

        /// <summary>The paths of the scenes in the build list, followed by the names of all other scenes.</summary>
        public string[] Levels =>
            field ??= [.. Scenes.BuildList, .. Scenes.Names.Except(Scenes.BuildList.Select(path => path.Split('/')[^1]))];

        public MainDebugWindow(DebugGUI overlay)
        {
            this.overlay = overlay;
            title = "Debug";
            windowRect = UsualWindow;
            BodyCallback = Draw_Body;
        }

        public void Draw_Body(GuiWindow window)
        {
            Row(DrawZoomAndPause);
            Row(() =>
            {
                fps_update_delay = Slider(fps_update_delay, width: 90 * GUIScaleFactor);
                // This button shows the frame rate and does nothing when it is pressed.
                Button(FormattableString.Invariant($"{overlay.fps,6:0.00}"));
            });
            Row(() =>
            {
                if (Button("Logs")) overlay.wndLogs.Show();
                // There are no windows for "Scene" and "Object" yet, so these buttons do nothing.
                Button("Scene");
                Button("Object");
            });
            foreach (var extra in overlay.extraWindows)
                if (Button(extra.title)) extra.Show();
            chosenLevel = Slider(chosenLevel, 0, Levels.Length - 1);
            var level = Math.Clamp(Mathf.RoundToInt(chosenLevel), 0, Levels.Length - 1);
            if (Button($"Load level {level}")) Scenes.Load(Levels[level]);
            Label(Levels[level]);
        }

        private static void DrawZoomAndPause()
        {
            // The buttons "<" and ">" change the zoom of all debug windows.
            if (Button("<")) gui_scale_factor -= ZoomStep;
            var isPaused = Time.Scale == 0;
            if (Button(isPaused ? "Resume" : "Pause")) Time.Scale = isPaused ? 1 : 0;
            if (Button(">")) gui_scale_factor += ZoomStep;
        }
    }

    /// <summary>Lists the captured console lines, filtered by kind and tag.</summary>
    public sealed class LogsWindow : GuiWindow
    {
        public string? filterTag;

        private readonly DebugGUI overlay;

        static LogsWindow() => Statics.OnReset(() =>
        {
            hide_Logs = false;
            hide_Warnings = false;
            hide_Errors = false;
            use_tag_filter = true;
        });

        public LogsWindow(DebugGUI overlay)
        {
            this.overlay = overlay;
            title = "Logs";
            windowRect = UsualWindow;
            minWindowSize = new(128, 96);
            BodyCallback = Draw_Body;
            ToolbarCallback = Draw_Toolbar;
            Center();
        }

        public static bool hide_Logs { get; set; }
        public static bool hide_Warnings { get; set; }
        public static bool hide_Errors { get; set; }
        public static bool use_tag_filter { get; set; } = true;

        public IEnumerable<Log> Shown => logs.Where(line => !IsHidden(line) && HasTag(line));

        public void Draw_Toolbar(GuiWindow window)
        {
            if (Button("Clear")) logs.Clear();
            use_tag_filter = Switch("#", Color.Green, on: use_tag_filter);
            hide_Logs = !Switch(".", Log.color_log, on: !hide_Logs);
            hide_Warnings = !Switch("?", Log.color_warning, on: !hide_Warnings);
            hide_Errors = !Switch("!", Log.color_error, on: !hide_Errors);
        }

        public void Draw_Body(GuiWindow window)
        {
            foreach (var line in Shown)
                if (ColouredButton(line.logString, line.color))
                    overlay.wndInfobox.ShowContent($"{line.logString}\n\n{line.stackTrace}", line.color);
        }

        private static bool IsHidden(Log line)
        {
            if (line.isLog) return hide_Logs;
            return line.isWarning ? hide_Warnings : hide_Errors;
        }

        private bool HasTag(Log line) => !use_tag_filter || string.IsNullOrEmpty(filterTag) || line.tag == filterTag;

        private static bool Switch(string sign, Color color, bool on)
        {
            var pressed = ColouredButton(sign, color.WithAlpha(on ? 1 : 0.5f));
            return pressed ? !on : on;
        }
    }

    /// <summary>Shows one console line in full. The line fills the window, and a press on it closes the window.</summary>
    public sealed class InfoboxWindow : GuiWindow
    {
        public string content = "";
        public Color color = Color.White;

        public InfoboxWindow()
        {
            title = "Info";
            windowRect = UsualWindow;
            BodyCallback = Draw_Body;
            Center();
        }

        public void ShowContent(string text, Color textColor)
        {
            content = text.Trim();
            color = textColor;
            Show();
        }

        public void Draw_Body(GuiWindow window)
        {
            if (ColouredButton(content, color, window.InnerSize)) Hide();
        }
    }

    private static bool ColouredButton(string text, Color color, Vector2 size = default)
    {
        // Without "DebugWindows.", the name Content would mean the namespace Kelvo.ToolKit.Content.
        var before = DebugWindows.Content;
        DebugWindows.Content = color;
        var pressed = Button(text, size.x, size.y);
        DebugWindows.Content = before;
        return pressed;
    }
}
