namespace Kelvo.Engine;

public enum AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent }

public enum FitMode { Unconstrained, MinSize, PreferredSize }

/// <summary>Keeps a rectangle's width divided by its height.</summary>
[Needs(typeof(Rectangle))]
public sealed class AspectFitter : Component, ISizeListener
{
    private AspectMode mode;
    private float ratio = 1;
    private bool working;

    [Authored]
    public AspectMode Mode
    {
        get => mode;
        set
        {
            mode = value;
            Fit();
        }
    }

    [Authored]
    public float Ratio
    {
        get => ratio;
        set
        {
            ratio = value;
            Fit();
        }
    }

    protected override void OnEnable() => Fit();

    void ISizeListener.SizeChanged() => Fit();

    private void Fit()
    {
        if (working || !IsActiveAndEnabled || ratio <= 0 || Transform is not Rectangle r) return;
        working = true;
        if (mode == AspectMode.WidthControlsHeight) r.SetSize(1, r.Size.x / ratio);
        if (mode == AspectMode.HeightControlsWidth) r.SetSize(0, r.Size.y * ratio);
        if (mode is AspectMode.FitInParent or AspectMode.EnvelopeParent && r.Parent is Rectangle parent)
        {
            r.AnchorMin = Vector2.Zero;
            r.AnchorMax = Vector2.One;
            r.AnchoredPosition = Vector2.Zero;
            // The side that decides is the one that touches the parent: inside it fits, outside it covers.
            var fullWidthFits = parent.Size.x / ratio <= parent.Size.y;
            var byWidth = mode == AspectMode.FitInParent ? fullWidthFits : !fullWidthFits;
            var size = byWidth ? new Vector2(parent.Size.x, parent.Size.x / ratio) : new(parent.Size.y * ratio, parent.Size.y);
            r.SizeDelta = size - parent.Size;
        }
        working = false;
    }
}

/// <summary>Makes a rectangle as large as the text or picture on it wants to be.</summary>
[Needs(typeof(Rectangle))]
public sealed class SizeFitter : Component
{
    private FitMode horizontal, vertical;

    static SizeFitter() => Statics.Begin(static () => RichTextBase.TextChanged += Follow);

    [Authored]
    public FitMode Horizontal
    {
        get => horizontal;
        set
        {
            horizontal = value;
            Fit();
        }
    }

    [Authored]
    public FitMode Vertical
    {
        get => vertical;
        set
        {
            vertical = value;
            Fit();
        }
    }

    /// <summary>Measures now.</summary>
    public void Fit()
    {
        if (!IsActiveAndEnabled || Transform is not Rectangle r) return;
        if (GetComponent<RichTextBase>() is { } text)
        {
            if (horizontal != FitMode.Unconstrained) r.SetSize(0, horizontal == FitMode.MinSize ? 0 : text.PreferredWidth);
            if (vertical != FitMode.Unconstrained) r.SetSize(1, vertical == FitMode.MinSize ? 0 : text.PreferredHeight);
        }
        else if (GetComponent<Image>()?.Picture is { } picture)
        {
            if (horizontal != FitMode.Unconstrained) r.SetSize(0, horizontal == FitMode.MinSize ? 0 : picture.ShownSize.x);
            if (vertical != FitMode.Unconstrained) r.SetSize(1, vertical == FitMode.MinSize ? 0 : picture.ShownSize.y);
        }
    }

    protected override void OnEnable() => Fit();

    private static void Follow(RichTextBase text) => text.GetComponent<SizeFitter>()?.Fit();
}
