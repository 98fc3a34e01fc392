namespace Kelvo.Engine;

public enum TextAlignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

/// <summary>Holds all that a caption can be set to, except its text, font and material. This is also what its JSON form holds.</summary>
public sealed class TextSettings
{
    public float fontSize = 100;
    public Color color = Color.White;
    public TextAlignment alignment = TextAlignment.Center;
    public bool wrapping = true;
    public bool richText = true;
    public bool autoSize;
    public float minSize = 10, maxSize = 100;

    /// <summary>Both are in hundredths of the font size.</summary>
    public float characterSpacing, lineSpacing;

    /// <summary>The margins are left, top, right, bottom.</summary>
    public Vector4 margins;

    /// <summary>Captions without a rectangle have this size; 0 has no limit.</summary>
    public Vector2 boxSize;
}
