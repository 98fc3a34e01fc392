using System.Runtime.InteropServices;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// The saved painting of a picture: its pixels in one block, the keys of the tiles with paint, and the number and the average colour of the
/// painted pixels.
/// </summary>
internal sealed record SavedPicture(int TileSize, IReadOnlyCollection<Vector2i> Tiles, Pixmap<Color32> Pixels, int Count, Color32 Average)
{
    public static SavedPicture Read(BinaryReader reader)
    {
        var tileSize = PaintingFormat.ReadTileSize(reader);
        var tiles = reader.ReadList(leastBytesEach: 4, PaintingFormat.ReadPair);
        var pixels = PaintingFormat.ReadPixmap(reader);
        var count = reader.ReadInt32();
        var average = new Color32(reader.ReadByte(), reader.ReadByte(), reader.ReadByte(), reader.ReadByte());
        return new(tileSize, tiles, pixels, count, average);
    }

    public void Write(BinaryWriter writer, PixelOptions options)
    {
        writer.Write(TileSize);
        writer.WriteList(Tiles, key => PaintingFormat.WritePair(writer, key));
        PaintingFormat.WritePixmap(writer, Pixels, options);
        writer.Write(Count);
        writer.Write([Average.r, Average.g, Average.b, Average.a]);
    }
}

/// <summary>The saved painting of a free surface: the place of its canvas, and the pixels of each tile.</summary>
internal sealed record SavedSurface(Vector3 Position, Vector3 Scale, int TileSize, List<(Vector2i key, Pixmap<Color32> pixels)> Tiles)
{
    public static SavedSurface Read(BinaryReader reader)
    {
        var position = ReadVector(reader);
        var scale = ReadVector(reader);
        var tileSize = PaintingFormat.ReadTileSize(reader);
        // A tile has at least a key, a size and a depth, of 4 bytes each.
        var tiles = reader.ReadList(leastBytesEach: 12, r => (key: PaintingFormat.ReadPair(r), pixels: PaintingFormat.ReadPixmap(r)));
        var isFinite = float.IsFinite(position.SqrMagnitude + scale.SqrMagnitude);
        var hasArea = scale.x * scale.y != 0;
        var tilesFit = tiles.TrueForAll(tile => tile.pixels.size == new Vector2i(tileSize, tileSize));
        if (!isFinite || !hasArea || !tilesFit) throw new InvalidDataException("The tiles do not make a canvas");
        return new(position, scale, tileSize, tiles);
    }

    public void Write(BinaryWriter writer)
    {
        foreach (var number in (float[])[Position.x, Position.y, Position.z, Scale.x, Scale.y, Scale.z]) writer.Write(number);
        writer.Write(TileSize);
        writer.WriteList(Tiles, tile =>
        {
            PaintingFormat.WritePair(writer, tile.key);
            PaintingFormat.WritePixmap(writer, tile.pixels, new(Scale: 1));
        });
    }

    private static Vector3 ReadVector(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
}

internal readonly record struct PixelOptions(float Scale, bool HalfDepth = false, bool Dither = false);

/// <summary>
/// Reads and writes the parts that both kinds of painting file consist of. The files are little-endian and have neither a signature nor a
/// version.
/// </summary>
internal static class PaintingFormat
{
    private const int HalfDepthTag = 0x4444, FullDepthTag = 0x8888, LargestTile = 4096, MostPixels = 1 << 24;

    public static int ReadTileSize(BinaryReader reader)
    {
        var size = reader.ReadInt32();
        return size is >= 2 and <= LargestTile ? size : throw new InvalidDataException("No tile has such a size");
    }

    /// <summary>Reads the key of a tile, or a size. Both are stored as two short numbers.</summary>
    public static Vector2i ReadPair(BinaryReader reader) => new(reader.ReadInt16(), reader.ReadInt16());

    public static void WritePair(BinaryWriter writer, Vector2i pair)
    {
        writer.Write((short)pair.x);
        writer.Write((short)pair.y);
    }

    public static Pixmap<Color32> ReadPixmap(BinaryReader reader)
    {
        var size = ReadPair(reader);
        if (size.min < 1 || size.x * size.y > MostPixels)
            throw new InvalidDataException($"No painting is {size.x} x {size.y} pixels large");
        // Any other tag counts as the full depth.
        var half = reader.ReadInt32() == HalfDepthTag;
        var count = reader.CheckedCount(size.x * size.y, half ? 2 : 4);
        var pixmap = new Pixmap<Color32>(size.x, size.y);
        if (half) pixmap.FromBytes(reader.ReadBytes(count * 2), TextureFormat.RGBA4444);
        else reader.ReadExactly(BytesOf(pixmap));
        return pixmap;
    }

    public static void WritePixmap(BinaryWriter writer, Pixmap<Color32> pixmap, PixelOptions options)
    {
        int Scaled(int side) => Math.Max(1, (int)MathF.Ceiling(side * options.Scale));
        if (options.Scale < 1) pixmap = pixmap.Resampled(Scaled(pixmap.w), Scaled(pixmap.h), keep_aspect: false);
        if (options is { HalfDepth: true, Dither: true })
        {
            pixmap = pixmap.Copy();
            pixmap.FloydSteinberg(Color32Palette.RGBA4444);
        }
        WritePair(writer, pixmap.size);
        writer.Write(options.HalfDepth ? HalfDepthTag : FullDepthTag);
        if (options.HalfDepth) writer.Write(pixmap.ToBytes(TextureFormat.RGBA4444));
        else writer.Write(BytesOf(pixmap));
    }

    /// <summary>Lays the painting over the fill colour. The red of the mask says how strong the fill colour is at each pixel.</summary>
    public static Pixmap<Color32> Filled(Pixmap<Color32> painting, Pixmap<Color32>? mask, Color32 fill, float fillAlpha)
    {
        if (mask == null || fillAlpha <= 0) return painting;
        var strength = Math.Min(1, fillAlpha);
        return painting.Convert((i, paint) =>
        {
            var filling = fill with { a = (byte)(strength * mask.pixels[i].r) };
            var both = CanvasPainter_CPU.PaintOp_AlphaBlend(paint, filling);
            // A pixel with neither paint nor fill colour keeps its value.
            return both.a > 0 ? both : paint;
        });
    }

    // The array of a map may be longer than the map.
    private static Span<byte> BytesOf(Pixmap<Color32> pixmap) => MemoryMarshal.AsBytes(pixmap.pixels.AsSpan(0, pixmap.count));
}
