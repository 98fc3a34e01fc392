using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

internal static class TextureSides
{
    public static int Limit(int side) => Math.Clamp(side, 1, GraphicsDevice.MaxTextureSize);

    /// <summary>Resizes the texture, or makes a new texture when there is none.</summary>
    public static RenderTexture Fit(RenderTexture? texture, int width, int height, string name)
    {
        if (!texture) return new(Limit(width), Limit(height), 0, name);
        texture.Resize(Limit(width), Limit(height));
        return texture;
    }
}
