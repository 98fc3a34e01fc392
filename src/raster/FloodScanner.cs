namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Walks a connected region inside a box without any storage the size of a picture. It sweeps the rows one way, then the
/// other, and so on. Each run of accepted pixels leaves a span to look at on the next row and, where the run sticks out
/// beyond the span it grew from, another one on the row before, for the sweep back.
/// </summary>
public sealed class FloodScanner
{
    private readonly Func<int, int, bool> evaluate;
    private readonly int xMin, yMin, xMax, yMax;

    /// <summary>What the current sweep has found for its own next row.</summary>
    private readonly SpanQueue ahead = new();

    /// <summary>What the sweep before has left for the current one, and what the current one leaves for the next.</summary>
    private SpanQueue waiting = new(), behind = new();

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
    /// Starts at (sx, sy); the box includes its edges. <paramref name="evaluate"/> tells whether a pixel belongs to the
    /// region and claims it in the same call: it must answer true only once for each.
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

    /// <summary>The next span in the sweep's order, and the column where the one after it takes over.</summary>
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
        long x = span.x0;
        do
        {
            if (Claims((int)x, span.y))
            {
                // A run has to begin inside the span, but it may leave it.
                var start = x == span.x0 ? StartOfRun(span, rowStep) : (int)x;
                x++;
                while (x < stop && Claims((int)x, span.y)) x++;
                EndRun(start, (int)(x - 1), span, rowStep);
            }
            // The pixel at x was refused, or belongs to the next span.
            x++;
        }
        while (x <= span.x1 && x < stop);
    }

    private int StartOfRun(Span span, int rowStep)
    {
        // The span before had to stop here in the middle of a run, which now goes on.
        if (ahead.Any && ahead.Last.x1 == span.x0 - 1L) return ahead.TakeLast().x0;
        var start = ClaimLeft(span.x0, span.y);

        // On the row before, the pixel right beside the span has been refused already, so the new span leaves it out.
        if (start < span.x0 - 1L) behind.Add(new(start, span.x0 - 2, span.y - rowStep));
        return start;
    }

    private void EndRun(int x0, int x1, Span span, int rowStep)
    {
        if (span.y != (rowStep > 0 ? yMax : yMin)) ahead.Add(new(x0, x1, span.y + rowStep));
        if (x1 > span.x1 + 1L) behind.Add(new(span.x1 + 2, x1, span.y - rowStep));
    }

    private int ClaimLeft(int x, int y)
    {
        while (x > xMin && Claims(x - 1, y)) x--;
        return x;
    }

    private bool Claims(int x, int y)
    {
        if (!evaluate(x, y)) return false;
        // A test that accepts the same pixel again would loop for ever without this limit.
        unclaimed--;
        if (unclaimed < 0) throw new ArgumentException("A pixel was accepted more than once", nameof(evaluate));
        return true;
    }

    /// <summary>A stretch of one row, both ends included, that is still to be looked at.</summary>
    private readonly record struct Span(int x0, int x1, int y)
    {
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
            if (taken > 64 && taken > spans.Count / 2)
            {
                spans.RemoveRange(0, taken);
                taken = 0;
            }
            spans.Add(span);
        }

        public Span TakeFirst() => spans[taken++];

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
