using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Copies pixel maps into textures. Both have their first row at the bottom.</summary>
public static partial class GraphicsExtensions
{
    public static Vector2 size(this Texture tex) => tex.Size;

    /// <summary>The texture must have the map's size.</summary>
    public static Texture ToTexture(this Pixmap<Color32> pixmap, Texture tex, bool mipmap = false)
    {
        CheckTarget(pixmap, tex);
        if (mipmap) tex.MipMaps = true;
        tex.SetPixels(pixmap.pixels.AsSpan(0, pixmap.count));
        return tex;
    }

    public static Texture ToTexture(this Pixmap<Color> pixmap, Texture tex, bool mipmap = false)
    {
        CheckTarget(pixmap, tex);
        if (mipmap) tex.MipMaps = true;
        tex.SetPixels(pixmap.pixels.AsSpan(0, pixmap.count));
        return tex;
    }

    /// <summary>Writes into a new texture. When the texture is drawn larger, its pixels stay sharp.</summary>
    public static Texture ToTexture(this Pixmap<Color32> pixmap, bool mipmap) => pixmap.ToTexture(NewTexture(pixmap.w, pixmap.h), mipmap);
    public static Texture ToTexture(this Pixmap<Color> pixmap, bool mipmap) => pixmap.ToTexture(NewTexture(pixmap.w, pixmap.h), mipmap);

    private static Texture NewTexture(int w, int h) => new(w, h) { Filter = TextureFilter.Point, Wrap = TextureWrap.Clamp };

    private static void CheckTarget<T>(Pixmap<T> pixmap, Texture tex)
    {
        // Callers may expect this type of exception, although nothing is cast here.
        if (tex is RenderTexture) throw new InvalidCastException($"\"{tex.Name}\" is drawn into by cameras, not by pixel maps");
        if (tex.Width != pixmap.w || tex.Height != pixmap.h)
            throw new ArgumentException($"A map of {pixmap.w} x {pixmap.h} pixels does not fit a texture of {tex.Width} x {tex.Height}");
    }
}
