using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Helps debug windows with large grids, with the sizes of texts, and with tooltips that appear after a delay.</summary>
public static partial class GUIHelper
{
    public const float ScrollbarWidth = 12, ScrollbarHeight = 12;

    /// <summary>
    /// Draws a grid that can be scrolled, and returns the new scroll position. Cells far outside the area are not drawn. cell.Size is
    /// the size of each cell. In spite of its name, cell.Position is the gap between the cells. A negative nX means a single column as wide
    /// as the area. A negative nY means a single row as high as the area. The controls of <paramref name="draw"/> stand inside the cell.
    /// </summary>
    public static Vector2 GridView(Rect area, Vector2 scroll, Rect cell, int nX, int nY, bool showH, bool showV,
        Action<Rect, int, int> draw)
    {
        // After the last cell there is no gap, so one gap is subtracted.
        var whole = Vector2.Scale(Step(cell), new(Math.Max(nX, 1), Math.Max(nY, 1))) - cell.Position;
        var offset = scroll;
        // The debug windows can only show both scroll bars or none.
        DebugWindows.Area(area, () => offset = DebugWindows.Scroll(scroll, area.Size, DrawCells, alwaysShowBars: showH || showV));
        return offset;

        void DrawCells()
        {
            // The space is as large as all cells together, so that the area can be scrolled to the cells that are not drawn now. The space
            // of an empty grid measures one pixel.
            var isEmpty = nX == 0 || nY == 0;
            var corner = DebugWindows.Next;
            DebugWindows.Space(isEmpty ? Vector2.One : whole);
            foreach (var (place, column, row) in VisibleCells(area.Size, scroll, cell, nX, nY))
                DebugWindows.Area(new(corner + place.Position, place.Size), () => draw(place, column, row));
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
    /// Scrolls just far enough to show the whole cell, and returns the new scroll position. Of a cell that is larger than the area, the
    /// upper left corner is shown. When x or y is negative, the scroll position stays as it is.
    /// </summary>
    public static Vector2 GridViewGoTo(Rect area, Vector2 scroll, Rect cell, int x, int y)
    {
        if (x < 0 || y < 0) return scroll;
        // At these two scroll positions, the cell lies in the upper left and in the lower right corner of the area.
        var atUpperLeft = Vector2.Scale(Step(cell), new(x, y));
        var atLowerRight = atUpperLeft + cell.Size - area.Size;
        // Min comes last, so that a cell that is larger than the area shows its upper left corner.
        return Vector2.Min(atUpperLeft, Vector2.Max(scroll, atLowerRight));
    }

    /// <summary>Shows a tooltip when the pointer has been over the control that was drawn last for the length of the delay.</summary>
    public static void DisplayTooltip(string text, float delay) => DebugWindows.Tooltip(text, delay);

    /// <summary>
    /// The size in whole pixels. With <paramref name="surround"/>, spaces at the beginning and end of the text count too.
    /// </summary>
    public static Vector2 TextSize(string? text, bool surround = false)
    {
        if (string.IsNullOrEmpty(text)) return new(0, MathF.Round(DebugWindows.Measure("|").y));
        // Between two hyphens, the spaces are no longer at the ends of the measured text. The width of the hyphens is subtracted again.
        var size = DebugWindows.Measure(surround ? $"-{text}-" : text);
        if (surround) size.x -= DebugWindows.Measure("--").x;
        return new(MathF.Round(size.x), MathF.Round(size.y));
    }

    public static float TextWidth(string? text, bool surround = false) => TextSize(text, surround).x;

    public static float TextHeight(string? text) => TextSize(text).y;

    private static Vector2 Step(Rect cell) => cell.Size + cell.Position;

    /// <summary>
    /// Returns the numbers of the visible columns or rows, and of the next column or row behind them. A negative count means a single
    /// column or row.
    /// </summary>
    private static IEnumerable<int> Visible(float scroll, float view, float step, int count)
    {
        int Index(float place) => Math.Clamp((int)place, 0, Math.Max(count, 1) - 1);

        var first = Index(MathF.Floor(scroll / step));
        var last = Index(MathF.Ceiling((view + scroll) / step));
        return Enumerable.Range(first, count == 0 ? 0 : last - first + 1);
    }
}
