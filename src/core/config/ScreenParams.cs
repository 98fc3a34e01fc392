using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Core;

/// <summary>The dimmed backdrop behind a view.</summary>
public sealed class BackScreenParams
{
    public Color color = DefaultColor;

    private static Color DefaultColor => new(0, 0, 0, 0.67f);

    public void SetDefaultValues() => color = DefaultColor;

    public BackScreenParams ShallowCopy() => (BackScreenParams)MemberwiseClone();
}

/// <summary>A fade of the whole screen.</summary>
public sealed class FadingParams
{
    public float duration = 0.5f;
    public VornAppFadingMode mode = VornAppFadingMode.OutContinued;
    public Color color = Color.White;

    /// <summary>Counts the fade as an open view, <see cref="VornAppUIViewMode.FadingView"/>, while the fade runs.</summary>
    public bool isAutoSetUIViewMode = true;

    /// <summary>Resets everything but the colour, for old code.</summary>
    public void SetDefaultValues()
    {
        duration = 0.5f;
        mode = VornAppFadingMode.OutContinued;
        isAutoSetUIViewMode = true;
    }

    public FadingParams ShallowCopy() => (FadingParams)MemberwiseClone();
}
