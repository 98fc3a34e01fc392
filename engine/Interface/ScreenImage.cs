namespace Kelvo.Engine;

/// <summary>
/// A picture over everything. It stands at the object's position, where 0 to 1 span the window, moved by <see cref="PixelInset"/>.
/// </summary>
public sealed class ScreenImage : Component
{
    private static readonly List<ScreenImage> List = [];

    private Material? material;

    static ScreenImage() => Statics.Begin(() =>
    {
        List.Clear();
        DrawingStep.Overlay += DrawAll;
    });

    public Texture? Picture;
    public Color Color = Color.White;

    /// <summary>The size in pixels, and the way in pixels from the object's position to the lower left corner.</summary>
    public Rect PixelInset;

    protected override void OnEnable() => List.Add(this);
    protected override void OnDisable() => List.Remove(this);

    private static void DrawAll()
    {
        foreach (var image in List)
        {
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
