/*
 * Checks flood filling and the scans that visit a connected region through a callback. Pixels
 * connect by their sides, not their corners. A scan given coordinates relies on its callback to
 * claim a pixel, that is, to refuse it when asked again; the scan given values and the fill need
 * no such help. Draw turns rows parted by slashes into a map, taking the width from the first row,
 * so the rows must be equally long.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class FloodTests
{
    private const string Spiral = "#########/........#/#######.#/#.....#.#/#.###.#.#/#.#...#.#/#.#####.#/#.......#/#########";

    private static Pixmap<char> Draw(string rows)
    {
        var lines = rows.Split('/');
        return new(string.Concat(lines).ToCharArray(), lines[0].Length, lines.Length);
    }

    [Theory]
    [InlineData("#.#/#.#/###", 0, 0, 7)]
    [InlineData("#.#/.#./#.#", 1, 1, 1)]
    [InlineData("#####/#...#/#.#.#/#...#/#####", 2, 0, 16)]
    [InlineData(Spiral, 0, 0, 49)]
    [InlineData("###", -1, 0, 0)]
    [InlineData("###", 0, 1, 0)]
    public void Fill_and_scans_find_the_same_region(string picture, int x, int y, int expected)
    {
        var map = Draw(picture);
        var claimed = new HashSet<(int, int)>();
        // HashSet.Add returns false for a pixel already present, which is what ends the scan.
        map.FloodScan(x, y, (px, py) => map[px, py] == '#' && claimed.Add((px, py)));
        Assert.Equal(expected, claimed.Count);

        var accepted = 0;
        // The counter is above zero after each hit, so it only counts; a pixel accepted twice
        // would make the total too high.
        map.FloodScan(x, y, v => v == '#' && ++accepted > 0);
        Assert.Equal(expected, accepted);

        // The fill comes last because it overwrites the marks that both scans look for.
        map.FloodFill(x, y, 'o', (a, b) => a == b);
        Assert.Equal(expected, map.pixels.Count(v => v == 'o'));
        Assert.All(claimed, p => Assert.Equal('o', map[p.Item1, p.Item2]));
    }

    [Theory]
    [InlineData("###/###/###", 1, 1, "11 01 21 02 12 22 00 10 20")]
    [InlineData("#.#/#.#/###", 0, 0, "00 10 01 11 02 12 22 21 11 20 10")]
    [InlineData("#", 0, 0, "00")]
    public void Scans_ask_in_a_fixed_order(string picture, int x, int y, string expected)
    {
        var map = Draw(picture);
        var calls = new List<string>();
        map.FloodScan(x, y, (px, py) =>
        {
            calls.Add($"{px}{py}");
            var fits = map[px, py] == '#';
            // Overwriting the pixel claims it, as a second question then finds no mark.
            map[px, py] = 'o';
            return fits;
        });
        // Entries are x then y. The scan runs along the row, left before right, then turns to y +
        // 1 before y - 1. Refused pixels may be asked again: in the second picture 10 and 11 each
        // appear twice.
        Assert.Equal(expected, string.Join(" ", calls));
    }

    [Fact]
    public void Random_regions_are_claimed_whole()
    {
        var random = new Random(4);
        for (var round = 0; round < 300; round++)
        {
            var map = new Pixmap<char>(random.Next(1, 20), random.Next(1, 20));
            map.Fill(_ => random.Next(3) > 0 ? '#' : '.');
            // The start must belong to the region, or both sides could be empty and prove nothing.
            map[0, 0] = '#';
            var claimed = new HashSet<int>();
            map.FloodScan(0, 0, (x, y) => map[x, y] == '#' && claimed.Add(map.ToIndex(x, y)));
            map.FloodFill(0, 0, 'o', (a, b) => a == b);
            // The expected indices ascend, so the unordered set has to be sorted first.
            Assert.Equal(Enumerable.Range(0, map.count).Where(i => map.pixels[i] == 'o'), claimed.Order());
        }
    }

    [Fact]
    public void Nothing_goes_on_for_ever()
    {
        var ring = Draw("#####/#...#/#.#.#/#...#/#####");
        // This callback never claims anything, so the scan would circle the ring for ever if it
        // did not throw.
        Assert.Throws<ArgumentException>(() => ring.FloodScan(2, 0, (x, y) => ring[x, y] == '#'));
        var map = new Pixmap<int>(5, 5, 1);
        // Since 2 >= 1 holds, a filled pixel could still pass for an unfilled one; the map is left
        // as it was.
        map.FloodFill(0, 0, 2, (a, b) => a >= b);
        Assert.All(map.pixels, v => Assert.Equal(1, v));
    }

    [Fact]
    public void The_box_may_be_as_large_as_numbers_go()
    {
        var claimed = new HashSet<(int, int)>();
        // The bounds are inclusive and reach the ends of int, where stepping to a neighbour could
        // overflow. The callback accepts three columns and three rows at one corner, hence 9.
        FloodScanner.FloodScan(int.MaxValue, int.MinValue, int.MinValue, int.MinValue, int.MaxValue, int.MaxValue,
            (x, y) => x > int.MaxValue - 3 && y < int.MinValue + 3 && claimed.Add((x, y)));
        Assert.Equal(9, claimed.Count);
    }

    [Fact]
    public void Colours_must_match_exactly()
    {
        var map = new Pixmap<Color>(3, 1, Color.Red);
        map[2, 0] = new(1, 0, 1e-6f);
        // A difference of 1e-6 in blue is enough to stop the fill.
        map.FloodFill(0, 0, Color.Blue);
        Assert.Equal([Color.Blue, Color.Blue, new(1, 0, 1e-6f)], map.pixels);
    }
}
