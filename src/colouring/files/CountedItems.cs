namespace Kelvo.ToolKit.Colouring;

/// <summary>Reads and writes lists in binary files.</summary>
internal static class CountedItems
{
    /// <summary>
    /// Returns the count as an int. Throws when the count is negative or the rest of the file is too short for so many items.
    /// </summary>
    public static int CheckedCount(this BinaryReader reader, long count, int bytesEach)
    {
        if (count < 0) throw new InvalidDataException($"There is no list of {count} items");
        if (count > (reader.BaseStream.Length - reader.BaseStream.Position) / bytesEach) throw new EndOfStreamException();
        return (int)count;
    }

    public static List<T> ReadList<T>(this BinaryReader reader, int leastBytesEach, Func<BinaryReader, T> read)
    {
        var count = reader.CheckedCount(reader.ReadInt32(), leastBytesEach);
        return [.. Enumerable.Range(0, count).Select(_ => read(reader))];
    }

    public static void WriteList<T>(this BinaryWriter writer, IReadOnlyCollection<T> items, Action<T> write)
    {
        writer.Write(items.Count);
        foreach (var item in items) write(item);
    }
}
