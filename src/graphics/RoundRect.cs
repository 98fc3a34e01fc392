using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// The look of a rounded rectangle. A source material with the same shader can supply a part of the look. In that case only the fields that
/// are named in <see cref="overrides"/> count here.
/// </summary>
public sealed partial class RoundRect
{
    [Flags]
    public enum Overrides
    {
        all = -1,
        none = 0,
        texture = 1,
        texturePosition = 1 << 1,
        textureSize = 1 << 2,
        gradientType = 1 << 3,
        gradientRelative = 1 << 4,
        gradientColor0 = 1 << 5,
        gradientColor1 = 1 << 6,
        gradientPosition = 1 << 7,
        gradientSize = 1 << 8,
        gradientAngle = 1 << 9,
        borderColor = 1 << 10,
        borderRadius = 1 << 11,
        borderSize = 1 << 12,
        borderBlur = 1 << 13,
        displaceTexture = 1 << 14,
        displaceUV = 1 << 15,
        displaceConst = 1 << 16,
        displaceFactor = 1 << 17,
        shadowColor = 1 << 18,
        shadowPosition = 1 << 19,
        shadowDeltaSize = 1 << 20,
        shadowDeltaBlur = 1 << 21,
    }

    public enum GradientType { None, Linear, Radial }

    /// <summary>Makes the rectangle as large as all its children together.</summary>
    public bool fitToChildren;

    /// <summary>The space that <see cref="fitToChildren"/> leaves between the children and the edge.</summary>
    public Vector2 fitMargin;

    public Overrides overrides;

    public Texture? texture;
    public Vector2 texturePosition, textureSize = Vector2.One;

    public GradientType gradientType;

    /// <summary>Measures the gradient's position and size in shares of the rectangle instead of local units.</summary>
    public bool gradientRelative;
    public Color gradientColor0 = Color.White, gradientColor1 = Color.White;
    public Vector2 gradientPosition, gradientSize = Vector2.One;
    public float gradientAngle;

    public Color borderColor = Color.Black;
    public float borderRadius, borderSize;

    /// <summary>The width of the soft edge. On the screen the edge is always at least about one pixel wide.</summary>
    public float borderBlur;

    /// <summary>The outline moves outwards by (texture − <see cref="displaceConst"/>) × <see cref="displaceFactor"/>.</summary>
    public Texture? displaceTexture;

    /// <summary>How far <see cref="displaceTexture"/> is shifted, as a share of its width and height.</summary>
    public Vector2 displaceUV;
    public float displaceConst, displaceFactor;

    public Color shadowColor = Color.Black;
    public Vector2 shadowPosition;

    /// <summary>How much larger the shadow is than the rectangle. A value of 0.1 makes it a tenth larger.</summary>
    public float shadowDeltaSize;
    public float shadowDeltaBlur;

    public bool Overridden(Overrides mask) => (overrides & mask) != 0;

    /// <summary>Leaves only the shape, in white and without its shadow.</summary>
    public void Flatten()
    {
        texture = null;
        gradientColor0 = Color.White.WithAlpha(gradientColor0.a);
        gradientColor1 = Color.White.WithAlpha(gradientColor1.a);
        borderColor = Color.White.WithAlpha(borderColor.a);
        shadowColor = Color.Clear;
        overrides |= Overrides.texture | Overrides.shadowColor;
        overrides |= Overrides.gradientColor0 | Overrides.gradientColor1 | Overrides.borderColor;
    }
}
