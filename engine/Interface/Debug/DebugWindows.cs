namespace Kelvo.Engine;

/// <summary>
/// Plain windows for developers. Components build them anew in every frame in <c>OnDebugWindows</c>. Positions are in pixels from the top
/// left. Controls stand one below the other, and side by side in a <see cref="Row"/>.
/// </summary>
public static class DebugWindows
{
    public const float UsualTextSize = 16;
    private const float Gap = 4;

    /// <summary>Stands in place of a text's greatest width when the text may have any width.</summary>
    private const float NoLimit = 0;

    private static readonly Color UsualBackground = new(0.17f, 0.14f, 0.31f, 0.93f), Lighter = new(1, 1, 1, 0.16f),
        Brightest = new(1, 1, 1, 0.35f);

    /// <summary>An area for controls, with the place for the next control and the farthest corner that the controls have reached.</summary>
    private sealed class Room
    {
        public Rect Area;
        public Vector2 Next, End;
        public bool IsRow;
    }

    private static Room room = new();
    private static string window = "";

    /// <summary>How many controls the window has so far. This is also the number of the latest control.</summary>
    private static int number;
    private static Rect windowArea, lastControl;

    /// <summary>The tooltip of the control under the pointer, or null.</summary>
    private static string? tooltip;
    private static string? tooltipBefore;
    private static double tooltipSince;
    private static float tooltipDelay;

    static DebugWindows() => Statics.OnReset(() =>
    {
        Background = UsualBackground;
        Content = Color.White;
        TextSize = UsualTextSize;
        Enabled = true;
    });

    /// <summary>The colour of the windows drawn after this.</summary>
    public static Color Background { get; set; } = UsualBackground;

    /// <summary>The colour of the texts drawn after this.</summary>
    public static Color Content { get; set; } = Color.White;

    /// <summary>The size in pixels.</summary>
    public static float TextSize { get; set; } = UsualTextSize;

    /// <summary>Whether the controls drawn after this react to the pointer.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>The place of the pointer, counted from the window's upper left corner.</summary>
    public static Vector2 Pointer => DebugPointer.At - windowArea.Position;
    public static bool IsPointerOver => DebugPointer.IsOver(window);

    /// <summary>The place of the next control, counted from the window's upper left corner.</summary>
    public static Vector2 Next => room.Next - windowArea.Position;

    /// <summary>Whether the pointer was pressed on this window in this frame.</summary>
    public static bool Pressed => DebugPointer.Pressed && IsPointerOver;
    public static bool Released => DebugPointer.Released;
    public static bool Held => DebugPointer.Held;

    /// <summary>Whether the pointer was pressed on this window in this frame, but on none of the controls drawn so far.</summary>
    public static bool PressIsFree => Pressed && !DebugPointer.Taken;

    /// <summary>Keeps this frame's press from the controls that are drawn after this call.</summary>
    public static void TakePress() => DebugPointer.Taken = true;

    /// <summary>A modal window takes the pointer from all others.</summary>
    public static void Window(string id, Rect area, string title, Action content, bool modal = false)
    {
        var outerWindow = window;
        var outerArea = windowArea;
        var outerNumber = number;
        window = id;
        windowArea = area;
        number = 0;
        DebugPointer.Open(id, area, modal);
        DebugPainter.Fill(area, Background);
        DebugPainter.Frame(area, Lighter);
        var inside = area;
        if (title != "")
        {
            var barHeight = TextSize * 1.6f;
            DebugPainter.Fill(new(area.x, area.y, area.width, barHeight), Lighter);
            DebugPainter.Write(title, area.Position + new Vector2(Gap * 2, TextSize * 0.1f), TextSize, Content);
            inside.y = area.y + barHeight;
            inside.height = area.height - barHeight;
        }
        try { Inside(inside, offset: default, content); }
        finally
        {
            window = outerWindow;
            windowArea = outerArea;
            number = outerNumber;
        }
    }

    /// <summary>Draws content at a fixed place, measured from the upper left corner of the window.</summary>
    public static void Area(Rect area, Action content, bool boxed = false)
    {
        area.Position += windowArea.Position;
        if (boxed) DebugPainter.Fill(area, Lighter);
        Inside(area, offset: default, content);
    }

    /// <summary>
    /// Draws content in an area of the given size. When the content is larger, the mouse wheel and scroll bars move it. A width of 0 means
    /// all the width that is left. An infinite offset means the end of the content. Returns the new offset.
    /// </summary>
    public static Vector2 Scroll(Vector2 offset, Vector2 size, Action content, bool alwaysShowBars = false)
    {
        const float barWidth = 12, linesPerWheelNotch = 3;
        var area = Take(size.x > 0 ? size.x : RestOfWidth, size.y);
        var view = new Vector2(area.width - barWidth, area.height - barWidth);
        // Where the end lies is known only after the content has been drawn once.
        var drawn = new Vector2(float.IsFinite(offset.x) ? offset.x : 0, float.IsFinite(offset.y) ? offset.y : 0);
        var length = Inside(new(area.Position, view), drawn, content);
        if (area.Contains(DebugPointer.At) && IsPointerOver) offset.y -= InputState.Wheel.y * TextSize * linesPerWheelNotch;
        var below = new Rect(area.x, area.YMax - barWidth, view.x, barWidth);
        var beside = new Rect(area.XMax - barWidth, area.y, barWidth, view.y);
        offset.x = ScrollBar(axis: 0, below, length.x, offset.x, alwaysShowBars);
        offset.y = ScrollBar(axis: 1, beside, length.y, offset.y, alwaysShowBars);
        return offset;
    }

    /// <summary>Returns the offset along the axis. Pressing the bar changes the offset.</summary>
    private static float ScrollBar(int axis, Rect rail, float contentLength, float offset, bool alwaysShown)
    {
        number++;
        var control = (window, number);
        var viewLength = rail.Size[axis];
        var hidden = MathF.Max(0, contentLength - viewLength);
        var isShown = hidden > 0 || alwaysShown;
        if (!isShown) return 0;
        DebugPainter.Fill(rail, Lighter);
        // Click notes a press on the rail. The slider then follows the pointer while IsHeld is true.
        DebugPointer.Click(control, rail);
        if (hidden <= 0) return 0;
        // The slider takes the same share of the rail as the view takes of the content.
        var scale = viewLength / contentLength;
        var sliderLength = viewLength * scale;
        if (DebugPointer.IsHeld(control))
        {
            // The middle of the slider goes to the pointer.
            var middle = (DebugPointer.At - rail.Position)[axis];
            offset = (middle - sliderLength / 2) / scale;
        }
        offset = Math.Clamp(offset, 0, hidden);
        var way = offset * scale;
        if (axis == 0) DebugPainter.Fill(rail with { x = rail.x + way, width = sliderLength }, Brightest);
        else DebugPainter.Fill(rail with { y = rail.y + way, height = sliderLength }, Brightest);
        return offset;
    }

    /// <summary>The controls inside stand side by side.</summary>
    public static void Row(Action content) => Group(content, isRow: true);

    /// <summary>The controls inside stand one below the other, even when the column itself stands in a row.</summary>
    public static void Column(Action content) => Group(content, isRow: false);

    public static void Space(float pixels = 8) => Space(new Vector2(pixels, pixels));
    public static void Space(Vector2 size) => Take(size.x, size.y);

    /// <summary>
    /// With a width of 0, the label is as wide as its text. In a column, the text then breaks at the right edge; in a row, it stays on one
    /// line.
    /// </summary>
    public static void Label(string text, float width = 0)
    {
        var widest = width;
        if (width <= 0) widest = room.IsRow ? NoLimit : RestOfWidth;
        var size = DebugPainter.Measure(text, TextSize, widest);
        var area = Take(width > 0 ? width : size.x, size.y);
        DebugPainter.Write(text, area.Position, TextSize, Shade(Content), widest);
    }

    public static void Box(string text, Vector2 size)
    {
        var area = Take(size.x, size.y);
        DebugPainter.Fill(area, Lighter);
        DebugPainter.Write(text, area.Position + new Vector2(Gap, Gap), TextSize, Shade(Content), size.x - 2 * Gap);
    }

    /// <summary>
    /// Returns true in the frame in which the button was clicked. With a width of 0, the button is as wide as its text. It is always high
    /// enough for its text.
    /// </summary>
    public static bool Button(string text, float width = 0, float height = 0)
    {
        var widest = width > 0 ? width - 2 * Gap : NoLimit;
        var size = DebugPainter.Measure(text, TextSize, widest);
        var withPadding = size + new Vector2(16, 6);
        var area = Take(width > 0 ? width : withPadding.x, MathF.Max(height, withPadding.y));
        var clicked = Click(area, out var held);
        DebugPainter.Fill(area, held ? Brightest : Lighter);
        DebugPainter.Write(text, area.Center - size / 2, TextSize, Shade(Content), widest);
        return clicked;
    }

    public static bool Toggle(string text, bool on)
    {
        const float margin = 2, aroundMark = 4;
        var size = DebugPainter.Measure(text, TextSize);
        var area = Take(size.x + size.y + Gap, size.y);
        var side = size.y - 2 * margin;
        var box = new Rect(area.x, area.y + margin, side, side);
        var mark = new Rect(box.x + aroundMark, box.y + aroundMark, side - 2 * aroundMark, side - 2 * aroundMark);
        if (Click(area, out _)) on = !on;
        DebugPainter.Fill(box, Lighter);
        if (on) DebugPainter.Fill(mark, Shade(Content));
        DebugPainter.Write(text, new(area.x + size.y + Gap, area.y), TextSize, Shade(Content));
        return on;
    }

    public static float Slider(float value, float from = 0, float to = 1, float width = 150)
    {
        var area = Take(width, TextSize * 1.3f);
        Click(area, out var held);
        if (held) value = Mathf.Lerp(from, to, (DebugPointer.At.x - area.x) / area.width);
        DebugPainter.Fill(area, Lighter);
        DebugPainter.Fill(area with { width = area.width * Mathf.Clamp01((value - from) / (to - from)) }, Brightest);
        return value;
    }

    public static string TextField(string text, float width = 200, int limit = 10000, float height = 0)
    {
        var area = Take(width, height > 0 ? height : TextSize * 1.6f);
        var clicked = Click(area, out _);
        // Click has counted this field, so the number is its own.
        var control = (window, number);
        if (clicked) DebugPointer.GiveKeyboard(control, text);
        var focused = Enabled && DebugPointer.HasKeyboard(control);
        if (focused) text = DebugPointer.Type(text, limit);
        DebugPainter.Fill(area, focused ? Brightest : Lighter);
        var showsCaret = focused && Time.Unscaled % 1 < 0.5;
        var shown = showsCaret ? text.Insert(DebugPointer.Caret, "|") : text;
        var at = area.Position + new Vector2(Gap, 2);
        // Only a field with a height of its own has room for several lines.
        if (height > 0) DebugPainter.Write(shown, at, TextSize, Shade(Content), width - 2 * Gap);
        else WriteRow(shown, focused ? at - WayToCaret(text, width) : at, area);
        return text;
    }

    /// <summary>Shows only what fits into the field.</summary>
    private static void WriteRow(string text, Vector2 at, Rect field)
    {
        var clip = DebugPainter.Clip;
        DebugPainter.Clip = DebugPainter.Clipped(field);
        DebugPainter.Write(text, at, TextSize, Shade(Content), NoLimit);
        DebugPainter.Clip = clip;
    }

    /// <summary>How far the text moves left and up, so that a field of one row shows the caret.</summary>
    private static Vector2 WayToCaret(string text, float width)
    {
        var before = text[..DebugPointer.Caret].Split('\n');
        var left = DebugPainter.Measure(before[^1] + "|", TextSize).x;
        var rowHeight = DebugPainter.Measure("|", TextSize).y;
        return new(Math.Max(0, left - (width - 2 * Gap)), (before.Length - 1) * rowHeight);
    }

    /// <summary>Shows the text when the pointer has been over the control that was drawn last for the length of the delay.</summary>
    public static void Tooltip(string text, float delay = 0)
    {
        if (text == "" || !lastControl.Contains(DebugPointer.At) || !IsPointerOver) return;
        tooltip = text;
        tooltipDelay = delay;
    }

    public static Vector2 Measure(string text, float width = 0) => DebugPainter.Measure(text, TextSize, width);

    /// <summary>Builds and draws all debug windows. It is called once a frame, and does nothing while there are none.</summary>
    internal static void Run()
    {
        DebugConsole.NextFrame();
        if (!Updates.AnyDebugWindows && !DebugConsole.IsOpen) return;
        DebugPointer.NextFrame();
        DebugPainter.Begin();
        Updates.RunDebugWindows();
        if (DebugConsole.IsOpen) DebugConsole.Draw();
        ShowTooltip();
        DebugPointer.EndFrame();
        DebugPainter.Draw();
    }

    private static void ShowTooltip()
    {
        if (tooltip != tooltipBefore) tooltipSince = Time.Real;
        if (tooltip != null && Time.Real >= tooltipSince + tooltipDelay) DrawTooltip(tooltip);
        tooltipBefore = tooltip;
        tooltip = null;
    }

    private static void DrawTooltip(string text)
    {
        const float widest = 300;
        var size = DebugPainter.Measure(text, UsualTextSize, widest) + new Vector2(2 * Gap, 2 * Gap);
        var besidePointer = DebugPointer.At + new Vector2(12, 20);
        var at = Vector2.Min(besidePointer, Screen.Size - size);
        DebugPainter.Fill(new(at, size), UsualBackground.WithAlpha(1));
        DebugPainter.Write(text, at + new Vector2(Gap, Gap), UsualTextSize, Color.White, widest);
    }

    private static bool Click(Rect area, out bool held)
    {
        number++;
        var control = (window, number);
        var clicked = Enabled && DebugPointer.Click(control, area);
        held = Enabled && DebugPointer.IsHeld(control);
        return clicked;
    }

    /// <summary>The width that is left from the place of the next control to the right edge.</summary>
    private static float RestOfWidth => room.Area.XMax - room.Next.x - Gap;

    private static Color Shade(Color color) => Enabled ? color : color * new Color(1, 1, 1, 0.4f);

    /// <summary>Returns the place for a control of this size. The next control gets the place after it.</summary>
    private static Rect Take(float width, float height)
    {
        lastControl = new(room.Next, new(width, height));
        room.End = Vector2.Max(room.End, lastControl.Max);
        if (room.IsRow) room.Next.x += width + Gap;
        else room.Next.y += height + Gap;
        return lastControl;
    }

    private static void Group(Action content, bool isRow)
    {
        var outer = room;
        var inner = new Room { Area = outer.Area, Next = outer.Next, End = outer.Next, IsRow = isRow };
        room = inner;
        try { content(); }
        finally { room = outer; }
        var size = inner.End - outer.Next;
        Take(size.x, size.y);
    }

    /// <summary>Draws content into an area and cuts off everything outside the area. Returns the size of the whole content.</summary>
    private static Vector2 Inside(Rect area, Vector2 offset, Action content)
    {
        var outer = room;
        var clip = DebugPainter.Clip;
        var start = area.Position + new Vector2(Gap, Gap) - offset;
        room = new() { Area = area, Next = start, End = start };
        DebugPainter.Clip = DebugPainter.Clipped(area);
        try
        {
            content();
            return room.End - start + new Vector2(2 * Gap, 2 * Gap);
        }
        finally
        {
            room = outer;
            DebugPainter.Clip = clip;
        }
    }
}
