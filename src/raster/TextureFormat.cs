namespace Kelvo.Legacy.ToolKit;

/// <summary>Tells how the bytes of stored pictures are laid out. The names list the parts from the highest bit or first byte on.</summary>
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

    // No pixel map reads or writes the compressed ones.
    DXT1,
    DXT5,
}
