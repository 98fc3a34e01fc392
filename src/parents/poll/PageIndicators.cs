using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDishes;

/// <summary>The dot of one page.</summary>
[AlsoNamed("PageDot")]
public sealed class ZX_PageIndicator : Script
{
    private const float Seconds = 0.2f;

    public Transform ActiveSprite = null!, InactiveSprite = null!;

    public void SetActive(bool active, bool useTweening)
    {
        ActiveSprite.Resize(active ? Vector3.One : Vector3.Zero, useTweening, Seconds);
        InactiveSprite.Resize(active ? Vector3.Zero : Vector3.One, useTweening, Seconds);
    }
}

/// <summary>A centred row of dots, which are copies of the first child.</summary>
[AlsoNamed("PageDotRow")]
public sealed class ZX_PageIndicatorsBar : Script
{
    public float IndicatorInterval = 100;

    private readonly List<ZX_PageIndicator> scrollIndicators = [];
    private int currentPage;

    /// <summary>The box of the first dot's lit look.</summary>
    public Bounds Bounds => IndicatorExample is { } dot ? BoundsTool.GetBounds(dot.ActiveSprite) : default;

    /// <summary>When there is no dot for the current page, all dots are off.</summary>
    public int CurrentPage
    {
        get => currentPage;
        set
        {
            currentPage = value;
            for (var i = 0; i < scrollIndicators.Count; i++) scrollIndicators[i].SetActive(i == value, useTweening: true);
        }
    }

    private ZX_PageIndicator? IndicatorExample => Transform.ChildCount > 0 ? Transform.GetChild(0).GetComponent<ZX_PageIndicator>() : null;

    /// <summary>The first dot is always there, even when no page needs a dot.</summary>
    public void Init(int totalPages)
    {
        if (IndicatorExample is not { } example) return;
        scrollIndicators.Add(example);
        for (var i = 1; i < totalPages; i++)
            scrollIndicators.Add(Clone(example.SceneObject, SceneObject).GetComponent<ZX_PageIndicator>()!);
        foreach (var (i, dot) in scrollIndicators.Index())
        {
            var fromMiddle = i - (scrollIndicators.Count - 1) / 2f;
            dot.Transform.LocalPosition = example.Transform.LocalPosition with { x = IndicatorInterval * fromMiddle };
            dot.SetActive(i == 0, useTweening: false);
        }
    }
}
