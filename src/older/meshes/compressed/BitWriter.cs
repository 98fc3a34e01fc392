namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>Packs values into a stream, least significant bit first.</summary>
public sealed class BitWriter(Stream stream) : IDisposable
{
    private ulong pending;
    private int pendingBits;

    public Stream BaseStream => stream;

    public void Write(bool b) => Write(b ? 1 : 0, 1);

    /// <summary>Appends the low <paramref name="n"/> bits.</summary>
    public void Write(int data, int n)
    {
        if (n is < 0 or > 32) throw new ArgumentOutOfRangeException(nameof(n));
        var mask = (1UL << n) - 1;
        pending |= ((uint)data & mask) << pendingBits;
        pendingBits += n;
        while (pendingBits >= 8)
        {
            stream.WriteByte((byte)pending);
            pending >>= 8;
            pendingBits -= 8;
        }
    }

    /// <summary>Appends several values that each take <paramref name="width"/> bits, and fills the last byte with zeros.</summary>
    public void WriteRun(IEnumerable<int> values, int width)
    {
        foreach (var value in values) Write(value, width);
        Flush();
    }

    /// <summary>Fills the last byte with zeros and writes everything to the stream.</summary>
    public void Flush()
    {
        if (pendingBits > 0) Write(0, 8 - pendingBits);
        stream.Flush();
    }

    public void Close()
    {
        // After the first call, the stream can no longer be written.
        if (stream.CanWrite) Flush();
        stream.Close();
    }

    public void Dispose() => Close();
}
