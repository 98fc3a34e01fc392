namespace Kelvo.Engine;

/// <summary>A banner: a strip at an edge of the screen, below unless it is moved.</summary>
public sealed class AdStrip(string unit, int width = 728, int height = 90) : StandInAd(unit)
{
    private Vector2 place = new(0.5f, 0);
    private SceneObject? canvas;

    /// <summary>The size of the strip on the screen.</summary>
    public Vector2 PixelSize => new(width, height);

    /// <summary>The place of the strip, 0 to 1 across the screen.</summary>
    public Vector2 Place
    {
        get => place;
        set
        {
            place = value;
            if (canvas) Show();
        }
    }

    public void Show()
    {
        Remove();
        if (!IsLoaded) return;
        (canvas, _) = OverlayPanel.Make("Banner", place, PixelSize, new(0.25f, 0.45f, 0.6f), Unit);
        // The strip's size is in pixels, and without a height the canvas has one unit a pixel.
        canvas.GetComponent<Canvas>()!.Height = 0;
    }

    public void Hide() => Remove();

    private protected override void Remove()
    {
        EngineObject.Destroy(canvas);
        canvas = null;
    }
}
