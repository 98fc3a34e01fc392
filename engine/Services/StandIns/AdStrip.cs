namespace Kelvo.Engine;

/// <summary>Stands in for a banner ad. The strip is at the lower edge of the screen until it is moved.</summary>
public sealed class AdStrip(string unit, int width = 728, int height = 90) : StandInAd(unit)
{
    private Vector2 place = new(0.5f, 0), offset;
    private SceneObject? canvas;

    public Vector2 PixelSize => new(width, height);

    /// <param name="newPlace">From (0, 0) at the lower left of the screen to (1, 1) at the upper right.</param>
    /// <param name="newOffset">How many pixels the strip stands to the right of the place and above it.</param>
    public void MoveTo(Vector2 newPlace, Vector2 newOffset = default)
    {
        place = newPlace;
        offset = newOffset;
        if (canvas) Show();
    }

    public void Show()
    {
        Remove();
        if (!IsLoaded) return;
        (canvas, _) = OverlayPanel.Make("Banner", place, PixelSize, OverlayPanel.AdColor, Unit, offset);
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
