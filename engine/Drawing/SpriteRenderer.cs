namespace Kelvo.Engine;

/// <summary>Tells where a sprite shows.</summary>
public enum MaskUse { Everywhere, InsideMasks, OutsideMasks }

/// <summary>Shows a picture on a quad of its own; code that wants meshes and materials uses <see cref="Picture"/>.</summary>
public class SpriteRenderer : Renderer
{
    private static readonly int ColorId = Shader.PropertyId("_Color");

    private readonly MaterialValues tint = new();
    private Texture? sprite;
    private Mesh? quad;

    /// <summary>The material that this class made for the sprite. Copies share it, and know by this that they may replace it.</summary>
    [Authored] private Material? made;
    private WorldBox box;

    [Authored]
    public Texture? Sprite
    {
        get => sprite;
        set
        {
            if (ReferenceEquals(sprite, value)) return;
            sprite = value;
            quad = value == null ? null : Mesh.Quad(BoxOf(value), value.Name);
            // A material that other code assigned is kept, and so is the one that a copy has taken over with its sprite.
            var showsIt = value != null && made?.MainTexture == value;
            if (SharedMaterial != made || showsIt) return;
            made = value == null ? null : MakeMaterial(value);
            SharedMaterial = made;
        }
    }

    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public MaskUse MaskUse { get; set; }

    /// <summary>The box in the object's own space.</summary>
    public Rect Box => sprite == null ? default : BoxOf(sprite);

    /// <summary>The outline of the opaque pixels, in the object's own space.</summary>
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
/// Lets other sprites show only inside, or only outside, the opaque part of its own picture, which cannot be seen itself.
/// </summary>
public sealed class SpriteMask : SpriteRenderer
{
    internal override Stencil StencilUse => Stencil.Write;
    protected override Material MakeMaterial(Texture texture) => new("sprite mask") { Name = texture.Name, MainTexture = texture };
}
