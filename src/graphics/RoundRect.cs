using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// The look of a rounded rectangle. It may refine a material of the same shader: then only the fields that
/// <see cref="overrides"/> names count, and the material has the rest.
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

    /// <summary>The rectangle takes the size of what lies below it, with a margin on every side.</summary>
    public bool fitToChildren;
    public Vector2 fitMargin;

    public Overrides overrides;

    public Texture? texture;
    public Vector2 texturePosition, textureSize = Vector2.One;

    public GradientType gradientType;

    /// <summary>Relative gradients are placed in shares of the rectangle, others in local units.</summary>
    public bool gradientRelative;
    public Color gradientColor0 = Color.White, gradientColor1 = Color.White;
    public Vector2 gradientPosition, gradientSize = Vector2.One;
    public float gradientAngle;

    public Color borderColor = Color.Black;
    public float borderRadius, borderSize;

    /// <summary>How soft the edge is; on the screen at least about a pixel.</summary>
    public float borderBlur;

    /// <summary>Points move by (texture − const) × factor.</summary>
    public Texture? displaceTexture;
    public Vector2 displaceUV;
    public float displaceConst, displaceFactor;

    public Color shadowColor = Color.Black;
    public Vector2 shadowPosition;

    /// <summary>The share of its size by which the shadow is larger.</summary>
    public float shadowDeltaSize;
    public float shadowDeltaBlur;

    public bool Overridden(Overrides mask) => (overrides & mask) != 0;
}
