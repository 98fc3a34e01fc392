using Kelvo.Engine;

namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>Shows compressed vector art on its object.</summary>
public sealed class BytesLinkContainer : Script
{
    public BytesAsset? link;
    public bool mirror;

    /// <summary>Draws the art into a texture once, and shows this texture from then on.</summary>
    public bool render;

    /// <summary>
    /// The degrees by which the art is turned inside its texture, so that slanted art needs a smaller texture. On the screen, the art keeps
    /// its own angle.
    /// </summary>
    public float optimalAngle;

    /// <summary>
    /// The cached mesh that this object shows, and its key. The fields above may change later, so the key is kept for giving the mesh back.
    /// </summary>
    [NotCopied] internal (MeshUnParser.LinkHash key, MeshUnParser.MeshNum entry)? Held { get; set; }

    protected override void OnWake() => MeshUnParser.Unpack(this);
    protected override void OnDestroy() => MeshUnParser.Decrement(this);
}
