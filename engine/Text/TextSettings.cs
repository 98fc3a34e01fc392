namespace Kelvo.Engine;

public enum TextAlignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

/// <summary>The settings of a caption, except its text, font and material. They can be stored as JSON.</summary>
public sealed class TextSettings
{
    public float fontSize = 100;
    public Color color = Color.White;
    public TextAlignment alignment = TextAlignment.Center;
    public bool wrapping = true;
    public bool richText = true;
    public bool autoSize;
    public float minSize = 10, maxSize = 100;

    /// <summary>The two spacings are in hundredths of the font size.</summary>
    public float characterSpacing, lineSpacing;

    /// <summary>The margins are left, top, right, bottom.</summary>
    public Vector4 margins;

    /// <summary>The size of a caption that has no rectangle. A width or height of 0 means no limit.</summary>
    public Vector2 boxSize;
}
