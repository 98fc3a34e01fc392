namespace Kelvo.Engine;

public enum AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent }

/// <summary>Texts and pictures have no least size, so <see cref="MinSize"/> makes the rectangle 0 units large.</summary>
public enum FitMode { Unconstrained, MinSize, PreferredSize }

/// <summary>Keeps the ratio between the width and the height of a rectangle.</summary>
[Needs(typeof(Rectangle))]
public sealed class AspectFitter : Component, ISizeListener
{
    private AspectMode mode;
    private float ratio = 1;

    /// <summary>
    /// True while <see cref="Fit"/> changes the size. Each of its changes calls SizeChanged, which must not start another Fit.
    /// </summary>
    private bool isFitting;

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

    /// <summary>The width for a height of 1.</summary>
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
        if (isFitting || !IsActiveAndEnabled || ratio <= 0 || Transform is not Rectangle r) return;
        isFitting = true;
        if (mode == AspectMode.WidthControlsHeight) r.SetSize(axis: 1, r.Size.x / ratio);
        if (mode == AspectMode.HeightControlsWidth) r.SetSize(axis: 0, r.Size.y * ratio);
        var followsParent = mode is AspectMode.FitInParent or AspectMode.EnvelopeParent;
        if (followsParent && r.Parent is Rectangle parent) FitTo(parent, r);
        isFitting = false;
    }

    private void FitTo(Rectangle parent, Rectangle r)
    {
        r.AnchorMin = Vector2.Zero;
        r.AnchorMax = Vector2.One;
        r.AnchoredPosition = Vector2.Zero;
        var room = parent.Size;
        var asWide = new Vector2(room.x, room.x / ratio);
        var asHigh = new Vector2(room.y * ratio, room.y);
        // The smaller of these two sizes fits into the parent. The larger size covers the whole parent.
        var isWideSmaller = asWide.y <= room.y;
        var takesWide = mode == AspectMode.FitInParent ? isWideSmaller : !isWideSmaller;
        // The anchors are the corners of the parent, so SizeDelta is the difference from the parent's size.
        r.SizeDelta = (takesWide ? asWide : asHigh) - room;
    }
}

/// <summary>Makes a rectangle as large as its text or its picture.</summary>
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

    /// <summary>
    /// Sets the size. When a text changes, this happens by itself. After an image got another picture, code has to call Fit. Without a text
    /// or a picture, the size stays as it is.
    /// </summary>
    public void Fit()
    {
        if (!IsActiveAndEnabled || Transform is not Rectangle r) return;
        if (GetComponent<RichTextBase>() is { } text)
        {
            // The width is set first, because the height of the text depends on it.
            if (horizontal != FitMode.Unconstrained) r.SetSize(axis: 0, horizontal == FitMode.MinSize ? 0 : text.PreferredWidth);
            if (vertical != FitMode.Unconstrained) r.SetSize(axis: 1, vertical == FitMode.MinSize ? 0 : text.PreferredHeight);
        }
        else if (GetComponent<Image>()?.Picture is { } picture)
        {
            if (horizontal != FitMode.Unconstrained) r.SetSize(axis: 0, horizontal == FitMode.MinSize ? 0 : picture.ShownSize.x);
            if (vertical != FitMode.Unconstrained) r.SetSize(axis: 1, vertical == FitMode.MinSize ? 0 : picture.ShownSize.y);
        }
    }

    protected override void OnEnable() => Fit();

    private static void Follow(RichTextBase text) => text.GetComponent<SizeFitter>()?.Fit();
}
