namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Visits a connected region inside a box without storage for a whole picture. The scanner sweeps over the rows upwards, then downwards,
/// and so on, until no span is left to look at.
/// A span is a part of a row that may hold pixels of the region. The scanner looks for runs of accepted pixels in the span. Every run
/// leaves a new span on the next row of the sweep. Where the run is longer than its span, it also leaves a new span on the previous row,
/// for the next sweep.
/// </summary>
public sealed class FloodScanner
{
    private readonly Func<int, int, bool> evaluate;
    private readonly int xMin, yMin, xMax, yMax;

    /// <summary>Spans that the current sweep has found and will still reach itself.</summary>
    private readonly SpanQueue ahead = new();

    /// <summary>Spans that the previous sweep has left for the current sweep.</summary>
    private SpanQueue waiting = new();

    /// <summary>Spans that the current sweep leaves for the next sweep.</summary>
    private SpanQueue behind = new();

    /// <summary>
    /// How many pixels of the box have not been accepted yet. The box may cover all values of int, so this number needs an Int128.
    /// </summary>
    private Int128 unclaimed;

    private FloodScanner(int xMin, int yMin, int xMax, int yMax, Func<int, int, bool> evaluate)
    {
        this.xMin = xMin;
        this.yMin = yMin;
        this.xMax = xMax;
        this.yMax = yMax;
        this.evaluate = evaluate;
        unclaimed = ((Int128)xMax - xMin + 1) * ((Int128)yMax - yMin + 1);
    }

    /// <summary>
    /// Starts at (sx, sy). The box includes the column xMax and the row yMax. <paramref name="evaluate"/> tells whether a pixel belongs to
    /// the region, and must return true only once for each pixel.
    /// </summary>
    public static void FloodScan(int sx, int sy, int xMin, int yMin, int xMax, int yMax, Func<int, int, bool> evaluate)
    {
        if (sx < xMin || sx > xMax || sy < yMin || sy > yMax) return;
        new FloodScanner(xMin, yMin, xMax, yMax, evaluate).Run(sx, sy);
    }

    private void Run(int sx, int sy)
    {
        if (!Claims(sx, sy)) return;
        var x0 = ClaimLeft(sx, sy);
        var x1 = sx;
        while (x1 < xMax && Claims(x1 + 1, sy)) x1++;
        if (sy < yMax) ahead.Add(new(x0, x1, sy + 1));
        if (sy > yMin) behind.Add(new(x0, x1, sy - 1));

        var rowStep = 1;
        do
        {
            while (Next(rowStep, out var span, out var stop)) Sweep(span, stop, rowStep);
            rowStep = -rowStep;
            (waiting, behind) = (behind, waiting);
            waiting.Sort(rowStep);
        }
        while (waiting.Any);
    }

    /// <summary>
    /// Takes the next span in the sweep's order. The scan of this span ends before <paramref name="stop"/>, where the next span begins.
    /// </summary>
    private bool Next(int rowStep, out Span span, out long stop)
    {
        span = default;
        stop = xMax + 1L;
        if (NextQueue(rowStep) is not { } queue) return false;
        span = queue.TakeFirst();
        if (NextQueue(rowStep) is { } next && next.First.y == span.y) stop = next.First.x0;
        return true;
    }

    /// <summary>The queue whose first span comes next in the sweep's order.</summary>
    private SpanQueue? NextQueue(int rowStep)
    {
        if (!ahead.Any) return waiting.Any ? waiting : null;
        return !waiting.Any || Span.Compare(ahead.First, waiting.First, rowStep) <= 0 ? ahead : waiting;
    }

    private void Sweep(Span span, long stop, int rowStep)
    {
        // The scan can end one column outside the box, and the number of this column may be too large for an int.
        long x = span.x0;
        while (x <= span.x1 && x < stop)
        {
            if (Claims((int)x, span.y))
            {
                // A run through the first pixel of the span may have begun to the left of the span.
                var start = x == span.x0 ? StartOfRun(span, rowStep) : (int)x;
                x++;
                while (x < stop && Claims((int)x, span.y)) x++;
                EndRun(start, (int)(x - 1), span, rowStep);
            }
            // The pixel at x needs no further look: evaluate has just refused it, or x has reached stop, where this scan ends.
            x++;
        }
    }

    private int StartOfRun(Span span, int rowStep)
    {
        // Each scan stops where the next span begins, even in the middle of a run. The first part of the run has then been put into ahead,
        // as the last span of the next row.
        var goesOnFromLastSpan = ahead.Any && ahead.Last.y == span.y + rowStep && ahead.Last.x1 == span.x0 - 1L;
        if (goesOnFromLastSpan) return ahead.TakeLast().x0;

        var start = ClaimLeft(span.x0, span.y);
        LeaveBehind(start, span.UnseenLeft, span.y - rowStep);
        return start;
    }

    private void EndRun(int x0, int x1, Span span, int rowStep)
    {
        var lastRow = rowStep > 0 ? yMax : yMin;
        if (span.y != lastRow) ahead.Add(new(x0, x1, span.y + rowStep));
        LeaveBehind(span.UnseenRight, x1, span.y - rowStep);
    }

    private void LeaveBehind(long x0, long x1, int y)
    {
        if (x0 <= x1) behind.Add(new((int)x0, (int)x1, y));
    }

    private int ClaimLeft(int x, int y)
    {
        while (x > xMin && Claims(x - 1, y)) x--;
        return x;
    }

    private bool Claims(int x, int y)
    {
        if (!evaluate(x, y)) return false;
        unclaimed--;

        // Without this limit, the scan would never end if evaluate accepted the same pixels again and again.
        if (unclaimed < 0) throw new ArgumentException("A pixel was accepted more than once", nameof(evaluate));
        return true;
    }

    /// <summary>A part of a row that is still to be looked at. It includes the pixels x0 and x1.</summary>
    private readonly record struct Span(int x0, int x1, int y)
    {
        // When the scanner found this span, it had looked at the pixels marked + of the previous row, up to the two that ended the run
        // there. It had not looked at the pixels marked ?.
        //   previous row:  ? ? + + + + + ? ?
        //   this span:           = = =
        public long UnseenLeft => x0 - 2L;
        public long UnseenRight => x1 + 2L;

        /// <summary>Orders the rows in the sweep's direction, and the columns always upwards.</summary>
        public static int Compare(Span a, Span b, int rowStep) => a.y == b.y ? a.x0.CompareTo(b.x0) : a.y.CompareTo(b.y) * rowStep;
    }

    private sealed class SpanQueue
    {
        private readonly List<Span> spans = [];
        private int taken;

        public bool Any => taken < spans.Count;
        public Span First => spans[taken];
        public Span Last => spans[^1];

        public void Add(Span span)
        {
            // Taken spans are removed in large groups, because each removal moves all remaining spans.
            if (taken > 64 && taken > spans.Count / 2)
            {
                spans.RemoveRange(0, taken);
                taken = 0;
            }
            spans.Add(span);
        }

        public Span TakeFirst()
        {
            var first = First;
            taken++;
            return first;
        }

        public Span TakeLast()
        {
            var last = Last;
            spans.RemoveAt(spans.Count - 1);
            return last;
        }

        public void Sort(int rowStep)
        {
            spans.RemoveRange(0, taken);
            taken = 0;
            spans.Sort((a, b) => Span.Compare(a, b, rowStep));
        }
    }
}
