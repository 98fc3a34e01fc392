using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Lets a part of a character show another picture for a while. The part keeps its material, so that fades and tints by a game stay.
/// </summary>
internal sealed class StandIn
{
    private static readonly int MainTexture = Shader.PropertyId("_MainTex");

    // ShowTexture fills this buffer and clears it again.
    private static readonly MaterialValues buffer = new();

    private readonly MeshFilter? filter;
    private readonly Renderer? renderer;
    private readonly Mesh? own;
    private Mesh? quad;

    public StandIn(Transform? part)
    {
        filter = part?.GetComponent<MeshFilter>();
        renderer = part?.GetComponent<Renderer>();
        own = part?.GetComponent<Picture>()?.Content?.Mesh;
        // A character that was copied from one with another picture still shows that picture.
        Show(null, Vector2.One);
    }

    public float OwnWidth => own?.Bounds.Size.x ?? 0;

    /// <summary>Shows another picture, or the part's own picture for null.</summary>
    public void Show(PicturePart? picture, Vector2 scale)
    {
        if (!filter || !renderer || !own) return;
        ShowTexture(renderer, picture?.Texture);
        filter.SharedMesh = picture == null ? own : Quad(picture.Mesh.Bounds, scale);
    }

    public void Release()
    {
        Show(null, Vector2.One);
        if (quad) EngineObject.Destroy(quad);
    }

    /// <summary>Shows a texture in place of the material's own texture, or the material's own texture for null.</summary>
    public static void ShowTexture(Renderer renderer, Texture? texture)
    {
        renderer.GetValues(buffer);
        buffer.SetTexture(MainTexture, texture);
        renderer.SetValues(buffer);
        buffer.Clear();
    }

    private Mesh Quad(Bounds box, Vector2 scale)
    {
        quad ??= new(own!.Name);
        quad.SetQuad(new(Vector2.Scale(box.Min, scale), Vector2.Scale(box.Size, scale)), new(0, 0, 1, 1));
        return quad;
    }
}
