namespace Kelvo.Engine;

/// <summary>Stands in for a banner ad. The strip is at the lower edge of the screen, unless <see cref="Place"/> is changed.</summary>
public sealed class AdStrip(string unit, int width = 728, int height = 90) : StandInAd(unit)
{
    private Vector2 place = new(0.5f, 0);
    private SceneObject? canvas;

    public Vector2 PixelSize => new(width, height);

    /// <summary>The place of the strip, from (0, 0) at the lower left of the screen to (1, 1) at the upper right.</summary>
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
        (canvas, _) = OverlayPanel.Make("Banner", place, PixelSize, OverlayPanel.AdColor, Unit);
        // With the height 0, a unit of the canvas is one pixel. The size of the strip is in pixels.
        canvas.GetComponent<Canvas>()!.Height = 0;
    }

    public void Hide() => Remove();

    private protected override void Remove()
    {
        EngineObject.Destroy(canvas);
        canvas = null;
    }
}
