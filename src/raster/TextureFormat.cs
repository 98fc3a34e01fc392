namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// The layout of the pixels in raw bytes. The names of 16-bit formats list the parts from the highest bit on, the other names from the
/// first byte on.
/// </summary>
public enum TextureFormat
{
    Alpha8,
    ARGB4444,
    RGB24,
    RGBA32,
    ARGB32,
    RGB565,
    RGBA4444,
    BGRA32,

    // Pixel maps cannot read or write these compressed formats.
    DXT1,
    DXT5,
}
