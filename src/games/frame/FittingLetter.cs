using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Keeps a single letter in the middle of its sign. All letters have one size, with marks such as those of Ё above them. Wide letters such
/// as W become narrower, because a smaller W would look like a small letter.
/// </summary>
public sealed class FittingLetter : Script
{
    /// <summary>The greatest width of a letter, and the middle of an ordinary capital, in shares of the font size.</summary>
    private const float Width = 0.78f, MiddleOfCapitals = -0.03f;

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
        var scale = new Vector3(MathF.Min(1, Width * em / ink.Size.x), 1, 1);
        var middle = new Vector3(0, MiddleOfCapitals * em, ink.center.z);
        foreach (ref var corner in changed.Vertices) corner = middle + Vector3.Scale(corner - ink.center, scale);
        changed.PushVertices();
    }
}
