using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// A coarse map over the picture. The low 24 bits of each cell hold the index of a target cell, and the high 8 bits select neighbours of
/// the target. Paint on a cell counts for the target and for the selected neighbours.
/// </summary>
public sealed class ContourRefMap : Pixmap<int>
{
    public const uint BIT_ID_MASK = 0x00FFFFFF;
    public const uint BIT_NB0 = 0x80000000, BIT_NB1 = 0x40000000, BIT_NB2 = 0x20000000, BIT_NB3 = 0x10000000;
    public const uint BIT_NB4 = 0x08000000, BIT_NB5 = 0x04000000, BIT_NB6 = 0x02000000, BIT_NB7 = 0x01000000;

    // Only old code uses these names, which give the same bits another meaning.
    public const uint BIT_CONTOUR = 0x80000000, BIT_PAINTED = 0x40000000, BIT_INSIDE = 0x20000000, BIT_ACCOUNTED = BIT_INSIDE;
    public const uint BIT_MASK = 0x1FFFFFFF;

    /// <summary>The step to each neighbour, in the order of the bits from the highest down.</summary>
    public static readonly Vector2i[] Neighbours =
        [new(-1, 0), new(1, 0), new(0, -1), new(0, 1), new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];

    public ContourRefMap() { }
    public ContourRefMap(Pixmap<int> cells) : base(cells.pixels, cells.w, cells.h) { }

    /// <summary>Returns null for a map without cells.</summary>
    public static ContourRefMap? ReadNew(BinaryReader reader)
    {
        var map = new ContourRefMap();
        map.Read(reader);
        return map.pixels.Length > 0 ? map : null;
    }

    public void Read(BinaryReader reader)
    {
        w = reader.ReadInt32();
        h = reader.ReadInt32();
        var count = w < 1 || h < 1 ? 0 : reader.CheckedCount((long)w * h, sizeof(int));
        pixels = new int[count];
        for (var i = 0; i < pixels.Length; i++) pixels[i] = reader.ReadInt32();
    }

    public void Write(BinaryWriter writer)
    {
        writer.Write(w);
        writer.Write(h);
        for (var i = 0; i < w * h; i++) writer.Write(pixels[i]);
    }
}
