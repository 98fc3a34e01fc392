namespace Kelvo.Engine;

/// <summary>
/// Draws a picture over everything else. The position of the object chooses a point of the window: (0, 0) is the lower left corner, (1, 1)
/// the upper right corner.
/// </summary>
public sealed class ScreenImage : Component
{
    private static readonly List<ScreenImage> List = [];

    private Material? material;

    static ScreenImage()
    {
        DrawingStep.Overlay += DrawAll;
        Statics.OnReset(List.Clear);
    }

    public Texture? Picture;
    public Color Color = Color.White;

    /// <summary>The place and size of the picture in pixels, measured from the point that the object's position chooses.</summary>
    public Rect PixelInset;

    protected override void OnEnable() => List.Add(this);
    protected override void OnDisable() => List.Remove(this);

    private static void DrawAll()
    {
        foreach (var image in List)
        {
            // An image that is marked for destruction stays in the list until the end of the frame.
            if (image.IsMarked) continue;
            var look = image.material ??= new("KelvoUber/RGBA/TC/Blend: Alpha");
            look.MainTexture = image.Picture;
            look.Color = image.Color;
            var corner = Vector2.Scale(image.Transform.Position, Screen.Size);
            var place = new Rect(corner + image.PixelInset.Position, image.PixelInset.Size);
            Graphics.DrawQuad(place, look, space: DrawSpace.Pixels);
        }
    }
}
