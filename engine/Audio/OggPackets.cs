using NVorbis.Contracts;
using NVorbis.Ogg;

namespace Kelvo.Engine;

/// <summary>
/// The packets of a sound. The decoder would cut the last packet at its end time, and with a damaged end time the decoder would never stop.
/// So the last packet is given to the decoder without its end time, and <see cref="OggSound"/> cuts the sound at its end.
/// </summary>
internal sealed class OggPackets(IPacketProvider packets) : IPacketProvider
{
    public bool CanSeek => false;
    public int StreamSerial => packets.StreamSerial;

    /// <exception cref="InvalidDataException">The stream has no packets.</exception>
    public static OggPackets Open(Stream ogg)
    {
        // A file may contain several streams. Only the first stream is played.
        IPacketProvider? first = null;
        var pages = new ContainerReader(ogg, closeOnDispose: false)
        {
            NewStreamCallback = found =>
            {
                first ??= found;
                return true;
            }
        };
        return pages.TryInit() && first != null ? new(first) : throw new InvalidDataException("it has no packets");
    }

    public IPacket? GetNextPacket() => WithoutEndTime(packets.GetNextPacket());
    public IPacket? PeekNextPacket() => WithoutEndTime(packets.PeekNextPacket());
    public long GetGranuleCount() => packets.GetGranuleCount();
    public long SeekTo(long granulePos, int preRoll, GetPacketGranuleCount getPacketGranuleCount) => throw new NotSupportedException();

    private static IPacket? WithoutEndTime(IPacket? packet) => packet is { IsEndOfStream: true } ? new LastPacket(packet) : packet;

    private sealed class LastPacket(IPacket packet) : IPacket
    {
        /// <summary>This would be the end time, which the decoder must not get.</summary>
        public long? GranulePosition => null;
        public bool IsResync => packet.IsResync;
        public bool IsShort => packet.IsShort;
        public bool IsEndOfStream => true;
        public int BitsRead => packet.BitsRead;
        public int BitsRemaining => packet.BitsRemaining;
        public int ContainerOverheadBits => packet.ContainerOverheadBits;

        public ulong TryPeekBits(int count, out int bitsRead) => packet.TryPeekBits(count, out bitsRead);
        public ulong ReadBits(int count) => packet.ReadBits(count);
        public void SkipBits(int count) => packet.SkipBits(count);
        public void Done() => packet.Done();
        public void Reset() => packet.Reset();
    }
}
