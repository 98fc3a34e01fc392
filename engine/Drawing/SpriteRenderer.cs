namespace Kelvo.Engine;

/// <summary>Tells where a sprite is visible.</summary>
public enum MaskUse { Everywhere, InsideMasks, OutsideMasks }

/// <summary>Shows a texture, and makes the mesh and the material for it.</summary>
public class SpriteRenderer : Renderer
{
    private static readonly int ColorId = Shader.PropertyId("_Color"), MainTexId = Shader.PropertyId("_MainTex");

    private readonly MaterialValues shownValues = new();
    private Texture? sprite;
    private Mesh? quad;
    private WorldBox box;

    [Authored]
    public Texture? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            // Other code may have given the material a texture of its own, which then stays.
            var hasOtherTexture = SharedMaterial?.MainTexture is { } texture && texture != sprite;
            sprite = value;
            quad = value == null ? null : Mesh.Quad(BoxOf(value), value.Name);
            if (hasOtherTexture) return;
            // Other renderers may share the old material, so it keeps the old sprite.
            SharedMaterial = new(SharedMaterial ?? new(ShaderName)) { Name = value?.Name ?? "", MainTexture = value };
        }
    }

    public Color Color { get; set; } = Color.White;
    public MaskUse MaskUse { get; set; }

    /// <summary>The rectangle of the sprite in the object's own coordinates.</summary>
    public Rect Box => sprite == null ? default : BoxOf(sprite);

    /// <summary>The outline of the opaque pixels, in the object's own coordinates.</summary>
    public Vector2[] Outline =>
        sprite is { Alive: true } ? [.. sprite.Outline.Select(p => Box.Min + Vector2.Scale(p, Box.Size))] : [];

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
            if (SharedMaterial is not { } material) return base.Values;
            // Code may have given the sprite a material for any picture, which has no texture.
            var lacksSprite = material.MainTexture == null;
            if (Color.Equals(Color.White) && !lacksSprite) return base.Values;
            shownValues.Clear();
            if (lacksSprite) shownValues.SetTexture(MainTexId, sprite);
            if (base.Values is { } own) shownValues.Add(own);
            var untinted = shownValues.Has(ColorId) ? shownValues.GetColor(ColorId) : material.Color;
            shownValues.SetColor(ColorId, untinted * Color);
            return shownValues;
        }
    }

    private protected virtual string ShaderName => "KelvoUber/RGBA/TC/Blend: Alpha";

    private static Rect BoxOf(Texture texture) => new(-texture.ShownSize / 2, texture.ShownSize);
}

/// <summary>
/// A sprite that is invisible itself. Other sprites are visible only inside its opaque part, or only outside, as their
/// <see cref="SpriteRenderer.MaskUse"/> says.
/// </summary>
public sealed class SpriteMask : SpriteRenderer
{
    internal override Stencil StencilUse => Stencil.Write;
    private protected override string ShaderName => "sprite mask";
}
