namespace Kelvo.Engine;

/// <summary>Tells where a sprite is visible.</summary>
public enum MaskUse { Everywhere, InsideMasks, OutsideMasks }

/// <summary>Shows a texture, and makes the mesh and the material for it.</summary>
public class SpriteRenderer : Renderer
{
    private static readonly int ColorId = Shader.PropertyId("_Color");

    private readonly MaterialValues tint = new();
    private Texture? sprite;
    private Mesh? quad;

    /// <summary>
    /// The material that this class made for the sprite. A copied renderer shares the material with its source until it gets another
    /// sprite. The attribute Authored makes the copy get this field, although the field is private.
    /// </summary>
    [Authored] private Material? made;
    private WorldBox box;

    [Authored]
    public Texture? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            sprite = value;
            quad = value == null ? null : Mesh.Quad(BoxOf(value), value.Name);
            // A material that other code has assigned stays.
            if (SharedMaterial != made) return;
            // When a renderer is copied, the copy gets the material before the sprite. The material then shows the sprite already.
            var showsSprite = value != null && made?.MainTexture == value;
            if (showsSprite) return;
            made = value == null ? null : MakeMaterial(value);
            SharedMaterial = made;
        }
    }

    public Color Color { get; set; } = Color.White;
    public MaskUse MaskUse { get; set; }

    /// <summary>The rectangle of the sprite in the object's own coordinates.</summary>
    public Rect Box => sprite == null ? default : BoxOf(sprite);

    /// <summary>The outline of the opaque pixels, in the object's own coordinates.</summary>
    public Vector2[] Outline => sprite == null ? [] : [.. sprite.Outline.Select(p => Box.Min + Vector2.Scale(p, Box.Size))];

    public override Bounds Bounds => box.Of(quad, Transform);

    internal override Mesh? DrawnMesh => sprite is { Alive: true } ? quad : null;

    internal override Stencil StencilUse => MaskUse switch
    {
        MaskUse.InsideMasks => Stencil.Inside,
        MaskUse.OutsideMasks => Stencil.Outside,
        _ => Stencil.Off,
    };

    internal override MaterialValues? Values
    {
        get
        {
            if (Color.Equals(Color.White) || SharedMaterial is not { } material) return base.Values;
            tint.Clear();
            if (base.Values is { } own) tint.Add(own);
            var untinted = tint.Has(ColorId) ? tint.GetColor(ColorId) : material.Color;
            tint.SetColor(ColorId, untinted * Color);
            return tint;
        }
    }

    protected virtual Material MakeMaterial(Texture texture) =>
        new("KelvoUber/RGBA/TC/Blend: Alpha") { Name = texture.Name, MainTexture = texture };

    private static Rect BoxOf(Texture texture) => new(-texture.ShownSize / 2, texture.ShownSize);
}

/// <summary>
/// A sprite that is invisible itself. Other sprites are visible only inside its opaque part, or only outside, as their
/// <see cref="SpriteRenderer.MaskUse"/> says.
/// </summary>
public sealed class SpriteMask : SpriteRenderer
{
    internal override Stencil StencilUse => Stencil.Write;
    protected override Material MakeMaterial(Texture texture) => new("sprite mask") { Name = texture.Name, MainTexture = texture };
}
