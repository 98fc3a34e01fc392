using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of fades from one colour to another.</summary>
public abstract class ColorFade : TimedLook
{
    public OwnerVar GO = new();

    /// <summary>Starts from the present colour instead of <see cref="FromColor"/>.</summary>
    public bool FromSelfColor;
    public Var<Color> FromColor = Color.White;

    /// <summary>Without a value, each part returns to the colour that it had before the fade.</summary>
    public Var<Color> ToColor = new();
    public Var<float> time = new();
    public bool isRecursive;

    /// <summary>Has no effect.</summary>
    public Var<float> TextureInfluence = 1f;

    /// <summary>The colours of the parts before the fade. A part that joins the object during the fade counts as white.</summary>
    private readonly Dictionary<Renderer, Color> colorsBefore = [];

    /// <summary>The first colour. It is read once, because the graph may change <see cref="FromColor"/> during the fade.</summary>
    private Color start;

    /// <summary>The object that fades. It stays the same even when the graph's variable gets another object meanwhile.</summary>
    protected SceneObject? Target { get; private set; }

    protected override float Seconds => time.Value;

    /// <summary>Materials without a main colour get this shader.</summary>
    protected virtual Shader Fallback => Shaders.SilhouetteWithAlphaTexture;

    /// <summary>If an object has an interface image and a mesh, the mesh fades.</summary>
    protected virtual Renderer? RendererOf(SceneObject part) => Looks.MeshOf(part) ?? Looks.RendererOf(part);

    /// <summary>A mesh with an interface image begins with the colour of the image.</summary>
    protected virtual Color? ColorOf(Renderer renderer)
    {
        var image = renderer is Image ? null : renderer.GetComponent<Image>();
        return image ? image.Color : renderer.MainColor();
    }

    protected override bool Begin()
    {
        Target = GO.Value;
        start = FromSelfColor ? PresentColor() : FromColor.Value;
        colorsBefore.Clear();
        foreach (var part in Subtree.Of(Target, isRecursive))
            if (RendererOf(part) is { } renderer) colorsBefore[renderer] = ColorOf(renderer) ?? Color.White;
        return colorsBefore.Count > 0;
    }

    protected override void Show(float progress)
    {
        foreach (var part in Subtree.Of(Target, isRecursive))
        {
            if (RendererOf(part) is not { } renderer) continue;
            var end = ToColor.Or(colorsBefore.GetValueOrDefault(renderer, Color.White));
            Write(renderer, Between(start, end, progress));
        }
    }

    protected virtual void Write(Renderer renderer, Color color)
    {
        if (!renderer.HasColor()) renderer.SetShader(Fallback);
        renderer.Tint(color);
    }

    /// <summary>Returns the colour of the last part that has one, even when only the object itself fades, for old scenes.</summary>
    private Color PresentColor()
    {
        var present = Color.Clear;
        foreach (var part in Subtree.Of(Target))
            if (RendererOf(part) is { } renderer && ColorOf(renderer) is { } color) present = color;
        return present;
    }
}

/// <summary>The usual action for a fade of colours. Tints an object, or all its parts, over some seconds.</summary>
[AlsoNamed("FadeColour")]
public sealed class WJ_SetColor : ColorFade;

/// <summary>
/// Tints an object from one colour to another over some seconds. With <c>isRecursive</c>, a character's eyes stay as they are.
/// </summary>
[AlsoNamed("FadeColourExceptEyes")]
public sealed class XJ_CON_BlinkGroup : ColorFade
{
    protected override void Write(Renderer renderer, Color color)
    {
        var name = renderer.Name;
        var isEye = name.Contains("GLAZ") || name.Contains("ORBIT") || name.Contains("PUPIL");
        if (!isRecursive || !isEye) base.Write(renderer, color);
    }
}

/// <summary>Blends the colour of a caption's letters to another over some seconds.</summary>
[AlsoNamed("FadeCaptionColour")]
public sealed class ZJ_SetRichTextTextColor : ColorFade
{
    protected override bool Begin()
    {
        // Another action may have tinted or hidden the caption by its material. A fade from a given colour shows just that colour.
        if (!FromSelfColor) GO.Get<RichTextBase>()?.FontMaterial.Color = Color.White;
        return base.Begin();
    }

    protected override Renderer? RendererOf(SceneObject part) => part == Target ? part.GetComponent<RichTextBase>() : null;
    protected override Color? ColorOf(Renderer renderer) => ((RichTextBase)renderer).Color;

    // Only the letters get the colour. If the material had the colour too, the two would be multiplied and the letters would be too dark.
    protected override void Write(Renderer renderer, Color color) => ((RichTextBase)renderer).Color = color;
}
