/*
 * Tests the tables that let a dragged brush skip pixels it has already painted. SkipmapCache holds
 * such tables for small moves of a brush; looked up by move, a table has one entry per brush pixel
 * that says paint, stop, or jump to the next pixel worth painting. Paint follows these entries
 * while it lays the brush over a canvas. The tests check the entries themselves, the updating of
 * the cache, and the visited pixels against a plain scan.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class SkipmapTests
{
    /// <summary>"." paints, "!" stops, other entries jump by rows and columns.</summary>
    [Theory]
    [InlineData(0, 0, ". . . . . . . . .")]
    [InlineData(1, 0, "0:2 0:1 . 0:2 0:1 . 0:2 0:1 .")]
    [InlineData(-1, 0, ". 1:-1 1:-2 . 1:-1 1:-2 . ! !")]
    [InlineData(0, -1, ". . . ! ! ! ! ! !")]
    [InlineData(0, 1, "2:0 2:-1 2:-2 1:0 1:-1 1:-2 . . .")]
    [InlineData(5, 0, ". . . . . . . . .")]
    public void A_moved_brush_paints_only_its_new_side(int dx, int dy, string expected)
    {
        var skipmap = new SkipmapCache(new(3, 3, new(1, 2, 3)), 1, 1)[dx, dy]!;
        Assert.Equal(expected, string.Join(" ", skipmap.Select(e => e switch
        {
            SkipmapCache.Process => ".",
            SkipmapCache.End => "!",
            _ => $"{(short)(e >> 16)}:{(short)e}",
        })));
    }

    [Fact]
    public void The_cache_follows_its_brush()
    {
        var cache = new SkipmapCache(null, -1, -1);
        Assert.Null(cache[0, 0]);
        var brush = new Pixmap<Color32>(4, 4);
        cache.Update(brush, -1, -1);
        var skipmap = cache[1, 1]!;
        Assert.Equal(1, cache.windowArea);
        // A brush without any visible pixel yields stops alone.
        Assert.All(skipmap, e => Assert.Equal(SkipmapCache.End, e));

        brush[1, 0] = new(0, 0, 0, 1);
        cache.Update(brush, -1, -1);
        // The table is refilled in place, so one obtained earlier changes with the brush. Moves
        // outside the window share the entry for (0, 0) here.
        Assert.Same(skipmap, cache[0, 0]);
        // Pixel 0 is transparent and jumps one column, pixel 1 is painted, and nothing follows it.
        Assert.Equal([1, 0, SkipmapCache.End], skipmap[..3]);
        // A width of 32768 does not fit into the signed 16 bits of a jump; the height of 0 keeps
        // the brush itself free of pixels.
        Assert.Throws<ArgumentException>(() => cache.Update(new(32768, 0), 0, 0));
    }

    /// <summary>Compared with looking at every pixel of the brush.</summary>
    [Fact]
    public void Painting_visits_what_the_skipmap_leaves()
    {
        var random = new Random(8);
        for (var round = 0; round < 300; round++)
        {
            var brush = new Pixmap<Color32>(random.Next(1, 7), random.Next(1, 7));
            // Two shades of red and alphas of 0, 127 or 255 make equal, half transparent and empty
            // neighbours all frequent.
            brush.Fill(_ => new((byte)random.Next(2), 0, 0, (byte)(random.Next(3) * 127.5f)));
            int dx = random.Next(-1, 2), dy = random.Next(-1, 2), ofsX = random.Next(-7, 7), ofsY = random.Next(-7, 7);
            var canvas = new Pixmap<int>(6, 6);

            var expected = new List<(int, int)>();
            brush.Scan((x, y, p) =>
            {
                // This pixel was under the same canvas spot one move earlier. It spares the new
                // one if it was opaque and of the same colour; a half transparent one would not
                // have covered the spot.
                var before = brush.Get(x + dx, y + dy, default);
                var covered = (dx, dy) != (0, 0) && before.a == 255 && before.r == p.r;
                // The canvas is all 0, so a -1 can come just from Get outside its edges.
                if (p.a > 0 && !covered && canvas.Get(x + ofsX, y + ofsY, -1) == 0)
                    expected.Add((brush.ToIndex(x, y), canvas.ToIndex(x + ofsX, y + ofsY)));
            });

            var visited = new List<(int, int)>();
            brush.Paint(canvas, ofsX, ofsY, (i, j) => visited.Add((i, j)), new SkipmapCache(brush, 1, 1)[dx, dy]);
            // The lists are compared in order, so the visits must also run row by row.
            Assert.Equal(expected, visited);
        }
    }

    [Fact]
    public void Blending_writes_the_pixels_below()
    {
        var canvas = new Pixmap<string>(2, 1, "-");
        // From (1, -1) just the brush pixel (0, 1) meets the canvas, at (1, 0). The null skipmap
        // means that nothing is skipped.
        new Pixmap<int>(2, 2, 7).Blend(canvas, 1, -1, (number, text) => text + number, null);
        Assert.Equal(["-", "-7"], canvas.pixels);
        // 0xFFFF reads as no rows and -1 columns. Such a jump back from pixel 1 to pixel 0 would
        // go round for ever, so it is refused.
        Assert.Throws<ArgumentException>(() => new Pixmap<int>(2, 2).Paint(canvas, 0, 0, (_, _) => { }, [0, 0xFFFF, 0, 0]));
    }
}
