namespace Kelvo.Icon;

/// <summary>An icon in all sizes that Windows shows: in lists, on the desktop and in the task bar.</summary>
internal static class IconFile
{
    private const int HeaderLength = 6, EntryLength = 16;
    private const short Reserved = 0, KindIcon = 1, ColourPlanes = 1, BitsPerPixel = 32;
    private static readonly int[] sizes = [16, 24, 32, 48, 64, 256];

    /// <param name="draw">Makes the PNG file of a size.</param>
    public static byte[] Write(Func<int, byte[]> draw)
    {
        var pictures = Array.ConvertAll(sizes, size => draw(size));
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(Reserved);
        writer.Write(KindIcon);
        writer.Write((short)sizes.Length);
        var offset = HeaderLength + EntryLength * sizes.Length;
        foreach (var (size, picture) in sizes.Zip(pictures))
        {
            WriteEntry(writer, size, picture.Length, offset);
            offset += picture.Length;
        }
        foreach (var picture in pictures) writer.Write(picture);
        return file.ToArray();
    }

    private static void WriteEntry(BinaryWriter writer, int size, int length, int offset)
    {
        // One byte a side, in which 0 stands for 256.
        writer.Write((byte)size);
        writer.Write((byte)size);
        writer.Write(Reserved);
        writer.Write(ColourPlanes);
        writer.Write(BitsPerPixel);
        writer.Write(length);
        writer.Write(offset);
    }
}
