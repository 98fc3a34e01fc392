/*
 * Tests the triangle rasterizer, called directly and through the drawing methods of Pixmap. Cover
 * parses corners written as text and collects each reported pixel with its three corner weights,
 * in the order of the calls; Show shortens that to coordinates. The cases fix which pixels count
 * as inside, the exact weights, culling by turn, and clipping. Two random tests then check that
 * neighbouring triangles do not overlap and that coverage agrees with a geometric test of the
 * pixel centres.
 */
using System.Globalization;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class TriangleTests
{
    private static Vector2[] Points(string corners) =>
        [.. corners.Split(' ').Select(p => p.Split(',')).Select(p => new Vector2(Number(p[0]), Number(p[1])))];

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// The default clip sets no limit, and a cull of 0 accepts both turns, so callers that leave
    /// them out see the whole triangle.
    /// </summary>
    private static List<(int x, int y, Vector3 bw)> Cover(string corners, int sub_bits, int cull = 0, IntRect clip = default)
    {
        var v = Points(corners);
        var pixels = new List<(int, int, Vector3)>();
        TriRasterizer.Rasterize(v[0], v[1], v[2], clip, (x, y, bw) => pixels.Add((x, y, bw)), cull, sub_bits);
        return pixels;
    }

    /// <summary>
    /// Both coordinates are joined without a separator: "21" is x 2, y 1. It stays readable for
    /// single digits.
    /// </summary>
    private static string Show(IEnumerable<(int x, int y, Vector3)> pixels) => string.Join(" ", pixels.Select(p => $"{p.x}{p.y}"));

    /// <summary>
    /// A centre exactly on an edge counts on one side only. In the first case the edge y = 0.5
    /// leaves row 0 out, while the edge x = 0.5 keeps column 0. The pixels of the sixth case do not
    /// come row by row, so callers cannot count on that order. With 0 sub bits whole corners cover
    /// the same as corners at 0.5, and -3 acts like 0. Flat, huge and NaN triangles cover nothing
    /// and raise no error.
    /// </summary>
    [Theory]
    [InlineData("0.5,0.5 4.5,0.5 0.5,4.5", 8, "01 11 21 02 12 03")]
    [InlineData("0,0 4,0 0,4", 8, "00 10 20 01 11 02")]
    [InlineData("0,0 0,4 4,0", 17, "00 10 20 01 11 02")]
    [InlineData("0,0 4,0 0,4", 0, "01 11 21 02 12 03")]
    [InlineData("0,0 4,0 0,4", -3, "01 11 21 02 12 03")]
    [InlineData("0.5,3.5 3.5,0.5 3.5,6.5", 8, "12 22 21 03 13 23 14 24 25")]
    [InlineData("0,0 1,1 2,2", 8, "")]
    [InlineData("1,1 1,1 1,1", 8, "")]
    [InlineData("0,0 1e30,0 0,4", 8, "")]
    [InlineData("0,0 NaN,0 0,4", 8, "")]
    public void Pixels_whose_centres_lie_inside_are_covered(string corners, int sub_bits, string expected) =>
        Assert.Equal(expected, Show(Cover(corners, sub_bits)));

    /// <summary>
    /// The first pixel of the second triangle has its centre at (0.5, 0.5), so its exact weights
    /// are 0.75, 0.125 and 0.125. The whole numbers say how many steps of 2^-20 the result lies
    /// below that. Swapping the last two corners swaps their weights along with that small
    /// difference.
    /// </summary>
    [Theory]
    [InlineData("0.5,0.5 4.5,0.5 0.5,4.5", 0.75, 1, 0, 0, 0.25, 1)]
    [InlineData("0,0 4,0 0,4", 0.75, 1, 0.125, 0, 0.125, 1)]
    [InlineData("0,0 0,4 4,0", 0.75, 1, 0.125, 1, 0.125, 0)]
    public void Weights_follow_the_order_of_the_corners(string corners, double x, int dx, double y, int dy, double z, int dz)
    {
        var bw = Cover(corners, 8)[0].bw;
        const double step = 1.0 / (1 << 20);
        Assert.Equal((x - dx * step, y - dy * step, z - dz * step), ((double)bw.x, bw.y, bw.z));
    }

    [Fact]
    public void Triangles_can_be_left_out_by_their_turn()
    {
        // Just the sign of cull matters here. A positive one drops triangles whose cross product
        // (b - a) x (c - a) is positive, here 4 * 4 = 16, and a negative one drops the opposite
        // turn.
        Assert.Empty(Cover("0,0 4,0 0,4", 8, 5));
        Assert.Equal(6, Cover("0,0 0,4 4,0", 8, 5).Count);
        Assert.Equal(6, Cover("0,0 4,0 0,4", 8, -5).Count);
        Assert.Empty(Cover("0,0 0,4 4,0", 8, -5));
    }

    [Fact]
    public void Neighbours_share_an_edge_but_no_pixel()
    {
        var random = new Random(5);
        for (var round = 0; round < 200; round++)
        {
            // A convex kite around (8, 8), cut along a line through pixel centres, its corners in any order.
            int Away() => random.Next(1, 8);
            // Corners 0 and 2 both lie at y 8.5, so the shared edge runs through the centres of
            // row 8, where a wrong tie rule would paint twice or not at all.
            Vector2[] corners = [new(8.5f - Away(), 8.5f), new(8.5f, 8.5f - Away()), new(8.5f + Away(), 8.5f), new(8.5f, 8.5f + Away())];
            var seen = new Pixmap<int>(17, 17);
            foreach (var triangle in new[] { new[] { 0, 1, 2 }, [2, 3, 0] })
            {
                // Shuffling changes the turn and the starting corner, neither of which may affect
                // who owns the shared edge.
                random.Shuffle(triangle);
                seen.TriDraw(corners[triangle[0]], corners[triangle[1]], corners[triangle[2]], (int old, Vector3 _) => old + 1);
            }
            // The centre of (8, 8) lies on the shared edge in each round, so exactly one of the
            // two triangles has to claim it.
            Assert.Equal(1, seen[8, 8]);
            Assert.DoesNotContain(2, seen.pixels);
        }
    }

    [Fact]
    public void Drawing_keeps_to_the_map_and_the_clip()
    {
        var map = new Pixmap<int>(4, 4);
        map.TriDraw(new(-99, -99), new(99, -99), new(0, 99), _ => 1);
        Assert.All(map.pixels, v => Assert.Equal(1, v));
        // Far corners combined with 16 sub bits must still fill the map.
        map.TriDraw(new(-20000, -20000), new(20000, -20000), new(0, 20000), (Vector3 _) => 2, cull: 0, sub_bits: 16);
        Assert.All(map.pixels, v => Assert.Equal(2, v));
        // A map without columns has no pixel to report, so the callback must not run.
        new Pixmap<int>(0, 5).TriScan(new(-9, -9), new(9, -9), new(0, 9), (_, _, _) => throw new InvalidOperationException());

        var clipped = Cover("-99,-99 99,-99 0,99", 8, 0, new(2, 1, 3, 3));
        // The clip spans x 2 to 4 and y 1 to 3. Sorting makes the comparison independent of the
        // order in which pixels are reported.
        Assert.Equal("21 31 41 22 32 42 23 33 43", Show(clipped.OrderBy(p => (p.y, p.x))));
    }

    /// <summary>Compared with the test of every pixel centre.</summary>
    [Fact]
    public void Random_triangles_are_covered_whole()
    {
        var random = new Random(6);
        for (var round = 0; round < 300; round++)
        {
            // The extra 1/32 keeps corners off the pixel centres, and 8 sub bits hold such values
            // exactly, so snapping moves nothing. Many corners fall outside the 24 by 24 map.
            Vector2 Corner() => new(random.Next(-100, 500) / 16f + 1 / 32f, random.Next(-100, 500) / 16f + 1 / 32f);
            var a = Corner();
            var b = Corner();
            var c = Corner();
            var map = new Pixmap<bool>(24, 24);
            map.TriDraw(a, b, c, _ => true, 0, 8);
            map.Scan((x, y, covered) =>
            {
                var p = new Vector2(x + 0.5f, y + 0.5f);
                // The sign tells on which side of the edge the centre lies.
                float Side(Vector2 from, Vector2 to) => (to.x - from.x) * (p.y - from.y) - (to.y - from.y) * (p.x - from.x);
                var sides = new[] { Side(a, b), Side(b, c), Side(c, a) };
                // Three equal signs mean inside, for either turn, and mixed signs mean outside. If
                // a side is 0 and the others agree, the centre is on an edge and nothing is
                // demanded, as the tie rule decides there.
                if (sides.All(s => s > 0) || sides.All(s => s < 0)) Assert.True(covered);
                if (sides.Any(s => s > 0) && sides.Any(s => s < 0)) Assert.False(covered);
            });
        }
    }
}
