using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Arithmetic for debug windows: grids that draw only what is seen, text sizes and late tooltips.</summary>
public static partial class GUIHelper
{
    public const float ScrollbarWidth = 12, ScrollbarHeight = 12;

    private static string tooltip = "";
    private static double tooltipTime;

    /// <summary>
    /// Calls back for each cell in view. The position of <paramref name="cell"/> is the gap between cells, and a negative count means one
    /// stretched column or row.
    /// </summary>
    public static Vector2 GridView(Rect area, Vector2 scroll, Rect cell, int nX, int nY, bool showH, bool showV,
        Action<Rect, int, int> draw)
    {
        var whole = Vector2.Scale(Step(cell), new(Math.Max(nX, 1), Math.Max(nY, 1))) - cell.Position;
        var offset = scroll;
        DebugWindows.Area(area, () => offset = DebugWindows.Scroll(scroll, area.Size, DrawCells, showH || showV));
        return offset;

        void DrawCells()
        {
            var isEmpty = nX == 0 || nY == 0;
            DebugWindows.Box("", isEmpty ? Vector2.One : whole);
            foreach (var (place, column, row) in VisibleCells(area.Size, scroll, cell, nX, nY)) draw(place, column, row);
        }
    }

    public static IEnumerable<(Rect place, int column, int row)> VisibleCells(Vector2 view, Vector2 scroll, Rect cell, int nX, int nY)
    {
        var step = Step(cell);
        var size = cell.Size;
        if (nX < 0) size.x = MathF.Max(size.x, view.x - ScrollbarWidth);
        if (nY < 0) size.y = MathF.Max(size.y, view.y - ScrollbarHeight);
        return from row in Visible(scroll.y, view.y, step.y, nY)
               from column in Visible(scroll.x, view.x, step.x, nX)
               select (new Rect(new(step.x * column, step.y * row), size), column, row);
    }

    /// <summary>
    /// The nearest offset that shows the whole cell, or its upper left corner when it is larger than the area. A negative position changes
    /// nothing.
    /// </summary>
    public static Vector2 GridViewGoTo(Rect area, Vector2 scroll, Rect cell, int x, int y)
    {
        if (x < 0 || y < 0) return scroll;
        var most = Vector2.Scale(Step(cell), new(x, y));
        var least = most + cell.Size - area.Size;
        return Vector2.Min(most, Vector2.Max(scroll, least));
    }

    /// <summary>
    /// The text belongs to the control drawn before it. It appears once the delay has passed since it replaced another text.
    /// </summary>
    public static void DisplayTooltip(string text, float delay)
    {
        if (text != tooltip)
        {
            tooltip = text;
            tooltipTime = Time.Real;
        }
        if (Time.Real > tooltipTime + delay) DebugWindows.Tooltip(text);
    }

    /// <summary>The size is in whole pixels. With <paramref name="surround"/> blanks at the ends count too.</summary>
    public static Vector2 TextSize(string? text, bool surround = false)
    {
        if (string.IsNullOrEmpty(text)) return new(0, MathF.Round(DebugWindows.Measure("|").y));
        var size = DebugWindows.Measure(surround ? $"-{text}-" : text);
        if (surround) size.x -= DebugWindows.Measure("--").x;
        return new(MathF.Round(size.x), MathF.Round(size.y));
    }

    public static float TextWidth(string? text, bool surround = false) => TextSize(text, surround).x;

    public static float TextHeight(string? text) => TextSize(text).y;

    private static Vector2 Step(Rect cell) => cell.Size + cell.Position;

    private static IEnumerable<int> Visible(float scroll, float view, float step, int count)
    {
        int Index(float place) => Math.Clamp((int)place, 0, Math.Max(count, 1) - 1);

        var first = Index(MathF.Floor(scroll / step));
        var last = Index(MathF.Ceiling((view + scroll) / step));
        return Enumerable.Range(first, count == 0 ? 0 : last - first + 1);
    }
}
