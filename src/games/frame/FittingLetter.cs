using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Keeps a single letter within the room of an ordinary letter. Letters that are wider, hang lower or carry marks, such as Щ, J and Ё,
/// shrink and stand in the middle of that room.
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
        var scale = MathF.Min(1, MathF.Min(Width * em / ink.Size.x, Height * em / ink.Size.y));
        if (scale == 1) return;
        var middle = new Vector3(0, MiddleOfCapitals * em, ink.center.z);
        foreach (ref var corner in changed.Vertices) corner = middle + (corner - ink.center) * scale;
        changed.PushVertices();
    }
}
