using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Keeps a single letter within the room of an ordinary letter. Letters that hang lower or carry marks, such as Q and Ё, shrink. Wide
/// letters such as W only become narrower, because a smaller W would look like a small letter.
/// </summary>
public sealed class FittingLetter : Script
{
    /// <summary>The room of an ordinary letter, in shares of the font size.</summary>
    private const float Width = 0.78f, Height = 0.76f, MiddleOfCapitals = -0.03f;

    private RichTextBase? caption;

    protected override void OnEnable()
    {
        caption = GetComponent<RichTextBase>();
        RichTextBase.TextChanged += Fit;
        // This raises TextChanged, so the present text is fitted too.
        caption?.Rebuild();
    }

    protected override void OnDisable() => RichTextBase.TextChanged -= Fit;

    private void Fit(RichTextBase changed)
    {
        if (!ReferenceEquals(changed, caption)) return;
        if (changed.Text is not [var letter] || !char.IsLetter(letter)) return;
        var ink = changed.TextBounds;
        var em = changed.RenderedSize;
        var fitHeight = MathF.Min(1, Height * em / ink.Size.y);
        var fitWidth = MathF.Min(fitHeight, Width * em / ink.Size.x);
        if (fitWidth == 1) return;
        var scale = new Vector3(fitWidth, fitHeight, 1);
        var middle = new Vector3(0, MiddleOfCapitals * em, ink.center.z);
        foreach (ref var corner in changed.Vertices) corner = middle + Vector3.Scale(corner - ink.center, scale);
        changed.PushVertices();
    }
}
