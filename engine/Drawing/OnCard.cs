/*
 * Of reads the texture's Card, and both Release methods have empty bodies.
 */
namespace Kelvo.Engine;

internal sealed class TextureOnCard
{
    public static TextureOnCard? Of(Texture texture) => texture.Card;
    public void Release() { }
}

internal sealed class MeshOnCard
{
    public void Release() { }
}

internal sealed class PackedValues;
