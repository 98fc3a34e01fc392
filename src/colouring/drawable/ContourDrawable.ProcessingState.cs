using System.Buffers;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

public sealed partial class ContourDrawable
{
    /// <summary>
    /// One pass over the painting. It joins the tiles in one map, cuts the paint to the mask, and counts what is painted. The pass works on
    /// copies of the tiles, so the child can go on painting.
    /// </summary>
    public sealed class ProcessingState
    {
        internal static readonly Color32 Unpainted = new(255, 255, 255, 0);

        // ArrayPool.Shared keeps too few arrays for all tiles of a picture.
        private static readonly ArrayPool<Color32> Copies = ArrayPool<Color32>.Create(maxArrayLength: 256 * 256, maxArraysPerBucket: 256);

        public volatile bool enabled = true;

        /// <summary>True when the pass has finished. Only then may the sums, the count and the tiles below be read.</summary>
        public volatile bool done;
        public long sumRA, sumGA, sumBA, sumA;

        /// <summary>How many cells of the map count as painted.</summary>
        public int ref_count;
        public readonly Dictionary<Vector2i, bool> NonemptyTiles = [];

        private readonly Lock running = new();
        private readonly List<(Vector2i key, Color32[] pixels)> tiles = [];
        private readonly Pixmap<Color32> painting;
        private readonly Pixmap<Color32>? mask;
        private readonly ContourRefMap? map;
        private readonly int tileSize;
        private readonly byte threshold;

        internal ProcessingState(CanvasPainter painter, Pixmap<Color32> painting, Pixmap<Color32>? mask, ContourRefMap? map, byte threshold)
        {
            this.painting = painting;
            this.mask = mask;
            this.map = map;
            this.threshold = threshold;
            tileSize = painter.TileSize;
            foreach (var (key, tile) in painter.Tiles)
            {
                var copy = Copies.Rent(tileSize * tileSize);
                tile.pixmap!.pixels.CopyTo(copy, 0);
                tiles.Add((key, copy));
            }
        }

        /// <summary>
        /// The sums of red, green and blue, in which each pixel counts as much as its alpha, and in w the sum of alpha. The division by 255
        /// turns alpha from a byte into a share from 0 to 1.
        /// </summary>
        internal Vector4 Sums => new(sumRA / 255f, sumGA / 255f, sumBA / 255f, sumA / 255f);

        internal void Cancel()
        {
            enabled = false;
            // Run holds the lock while it works, so this waits until Run has stopped.
            lock (running) { }
        }

        internal void Run()
        {
            lock (running)
            {
                var reached = new bool[map?.count ?? 0];
                var tileCounts = TileCounts(painting.size, tileSize);
                // A saved painting lists its tiles row by row. The painter's tiles come in any order, and this map sorts them.
                var nonempty = new Pixmap<bool>(tileCounts.x, tileCounts.y);
                foreach (var (key, pixels) in tiles)
                {
                    if (Visit(key, pixels, reached)) Mark(nonempty, key);
                    Copies.Return(pixels);
                }
                tiles.Clear();
                for (var i = 0; i < nonempty.count; i++)
                    if (nonempty.pixels[i]) NonemptyTiles[nonempty.ToPoint(i)] = true;
                ref_count = Count(reached);
                done = enabled;
            }
        }

        /// <summary>
        /// Marks a tile with paint as nonempty. The tile's first column of pixels is also the last column of the tile on the left, and its
        /// first row is also the last row of the tile below. If the shared pixels have paint, the other tile is marked too, even if it does
        /// not exist yet. When the child comes back to the painting, the painter makes all marked tiles.
        /// </summary>
        private void Mark(Pixmap<bool> nonempty, Vector2i tile)
        {
            var first = FirstPixelOf(tile, tileSize);
            var sharesPaintLeft = false;
            var sharesPaintBelow = false;
            for (var i = 0; i < tileSize; i++)
            {
                if (HasPaint(first.x, first.y + i)) sharesPaintLeft = true;
                if (HasPaint(first.x + i, first.y)) sharesPaintBelow = true;
            }
            nonempty.Set(tile.x, tile.y, true);
            if (sharesPaintLeft) nonempty.Set(tile.x - 1, tile.y, true);
            if (sharesPaintBelow) nonempty.Set(tile.x, tile.y - 1, true);
            // The tile across the corner shares only one pixel. The tile is marked without a look at this pixel, because a mark too many
            // does no harm.
            if (sharesPaintLeft && sharesPaintBelow) nonempty.Set(tile.x - 1, tile.y - 1, true);
        }

        private bool HasPaint(int x, int y) => painting.Get(x, y, Unpainted).a > 0;

        /// <summary>
        /// Cuts a tile's paint to the mask, copies it into the painting and counts it. Returns whether the tile holds paint.
        /// </summary>
        private bool Visit(Vector2i key, Color32[] pixels, bool[] reached)
        {
            var first = FirstPixelOf(key, tileSize);
            var w = painting.w;
            var left = Math.Max(first.x, 0);
            var right = Math.Min(first.x + tileSize, w) - 1;
            var bottom = Math.Max(first.y, 0);
            var top = Math.Min(first.y + tileSize, painting.h) - 1;
            long red = 0, green = 0, blue = 0, alpha = 0;
            for (var y = bottom; y <= top && enabled; y++)
            {
                // The division rounds down to a whole row of the map.
                var firstOfRow = map == null ? 0 : y * map.h / painting.h * map.w;
                for (var x = left; x <= right; x++)
                {
                    ref var p = ref pixels[x - first.x + (y - first.y) * tileSize];
                    if (mask != null) p.a = Math.Min(p.a, mask.pixels[x + y * w].g);
                    painting.pixels[x + y * w] = p;
                    if (p.a >= threshold && map != null) reached[firstOfRow + x * map.w / w] = true;
                    red += p.r * p.a;
                    green += p.g * p.a;
                    blue += p.b * p.a;
                    alpha += p.a;
                }
            }
            // Pixels that two tiles share count twice. The sums are used only for the average colour, which hardly changes.
            sumRA += red;
            sumGA += green;
            sumBA += blue;
            sumA += alpha;
            return alpha > 0;
        }

        /// <summary>
        /// Returns how many cells of the map count as painted. When paint reaches a cell, the cells that the map lists for that cell count
        /// as painted.
        /// </summary>
        private int Count(bool[] reached)
        {
            var counted = new bool[reached.Length];
            for (var cell = 0; cell < reached.Length; cell++)
                if (reached[cell]) AddAll((uint)map!.pixels[cell]);
            return counted.AsSpan().Count(true);

            // The low bits of a list hold the index of its first cell. Each of the high bits adds a neighbour of the first cell.
            void AddAll(uint list)
            {
                var firstCell = (int)(list & ContourRefMap.BIT_ID_MASK);
                Add(firstCell);
                for (var n = 0; n < ContourRefMap.Neighbours.Length; n++)
                {
                    var neighbourBit = ContourRefMap.BIT_NB0 >> n;
                    var stepToNeighbour = map!.ToIndex(ContourRefMap.Neighbours[n]);
                    if ((list & neighbourBit) != 0) Add(firstCell + stepToNeighbour);
                }
            }

            void Add(int cell)
            {
                if ((uint)cell < counted.Length) counted[cell] = true;
            }
        }
    }
}
