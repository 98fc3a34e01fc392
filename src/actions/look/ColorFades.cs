using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of fades from one colour to another.</summary>
public abstract class ColorFade : TimedLook
{
    public OwnerVar GO = new();

    /// <summary>Starts from the present colour instead of <see cref="FromColor"/>.</summary>
    public bool FromSelfColor;

    /// <summary>Without a value, each part starts from its present colour, or fades back to its own.</summary>
    public Var<Color> FromColor = new(), ToColor = new();
    public Var<float> time = new();
    public bool isRecursive;

    /// <summary>Has no effect.</summary>
    public Var<float> TextureInfluence = 1f;

    /// <summary>
    /// The colour that all parts start from, or null when each part starts from its own. It is read once, because the graph may change
    /// <see cref="FromColor"/> during the fade.
    /// </summary>
    private Color? start;

    /// <summary>For each part, its colour at the entry, and the colour that it has when no fade is under way.</summary>
    private readonly Dictionary<Renderer, (Color atEntry, Color own)> colors = [];

    /// <summary>The object of the entry. It fades to the end even when the graph's variable gets another object meanwhile.</summary>
    protected SceneObject? Target { get; private set; }

    protected override float Seconds => time.Value;

    /// <summary>Materials without a main colour get this shader. VectorFlat shows a vector picture in one flat colour.</summary>
    protected virtual Shader Fallback => Shaders.VectorFlat;

    protected virtual Renderer? RendererOf(SceneObject part) => Looks.RendererOf(part);
    protected virtual Color? ColorOf(Renderer? renderer) => renderer?.MainColor();

    protected override bool Begin()
    {
        Target = GO.Value;
        colors.Clear();
        if (FromSelfColor) start = PresentColor();
        else start = FromColor.Bound ? FromColor.Value : null;
        return HasPart();
    }

    protected override void Show(float progress)
    {
        foreach (var part in Subtree.Of(Target, isRecursive))
        {
            if (RendererOf(part) is not { } renderer) continue;
            var (atEntry, own) = ColorsOf(renderer);
            var color = Between(start ?? atEntry, ToColor.Or(own), progress);
            Write(renderer, color);
            if (!ToColor.Bound) part.Remembered<OwnColor>().Replace(own, color);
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
            if (ColorOf(RendererOf(part)) is { } color) present = color;
        return present;
    }

    private (Color atEntry, Color own) ColorsOf(Renderer renderer)
    {
        if (colors.TryGetValue(renderer, out var known)) return known;
        var atEntry = ColorOf(renderer) ?? Color.White;
        // When a fade back to the own colour was broken off, the part still has a colour on the way.
        var own = renderer.SceneObject.Remembered<OwnColor>().Before(atEntry);
        return colors[renderer] = (atEntry, own);
    }

    private bool HasPart()
    {
        foreach (var part in Subtree.Of(Target, isRecursive))
            if (RendererOf(part)) return true;
        return false;
    }

    private sealed class OwnColor : OwnValue<Color>
    {
        protected override bool IsSame(Color a, Color b) => a == b;
    }
}

/// <summary>If an object has an interface image and a mesh, the mesh fades, but it begins with the colour of the image.</summary>
public abstract class MeshOrImageFade : ColorFade
{
    protected override Renderer? RendererOf(SceneObject part) => Looks.MeshOf(part) ?? base.RendererOf(part);

    protected override Color? ColorOf(Renderer? renderer)
    {
        var isMesh = renderer is not Image;
        return isMesh && renderer?.GetComponent<Image>() is { } image ? image.Color : base.ColorOf(renderer);
    }
}

/// <summary>The usual action for a fade of colours. Tints an object, or all its parts, over some seconds.</summary>
[AlsoNamed("FadeColour")]
public sealed class WJ_SetColor : MeshOrImageFade
{
    protected override Shader Fallback => Shaders.SilhouetteWithAlphaTexture;
}

/// <summary>
/// Tints an object from one colour to another over some seconds. With <c>isRecursive</c>, a character's eyes stay as they are.
/// </summary>
[AlsoNamed("FadeColourExceptEyes")]
public sealed class XJ_CON_BlinkGroup : ColorFade
{
    protected override Shader Fallback => Shaders.SilhouetteWithAlphaTexture;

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
        var hasGivenStart = FromColor.Bound && !FromSelfColor;
        if (hasGivenStart) GO.Get<RichTextBase>()?.FontMaterial.Color = Color.White;
        return base.Begin();
    }

    protected override Renderer? RendererOf(SceneObject part) => part == Target ? part.GetComponent<RichTextBase>() : null;
    protected override Color? ColorOf(Renderer? renderer) => (renderer as RichTextBase)?.Color;

    // Only the letters get the colour. If the material had the colour too, the two would be multiplied and the letters would be too dark.
    protected override void Write(Renderer renderer, Color color) => ((RichTextBase)renderer).Color = color;
}
