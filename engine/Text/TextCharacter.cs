namespace Kelvo.Engine;

/// <summary>One character of a caption as it was laid out, in the caption's own units.</summary>
public struct TextCharacter
{
    public int Character;

    /// <summary>The place of the character in the caption's text, which may also contain tags.</summary>
    public int Source;

    /// <summary>False for spaces, which have no corners in the mesh.</summary>
    public bool IsVisible;
    public int FirstVertex;
    public int Line;
    public float Baseline;
    public Vector3 BottomLeft, TopLeft, TopRight, BottomRight;

    /// <summary>The index of the link that contains the character, or −1 when the character is in no link.</summary>
    internal int Link;
}
