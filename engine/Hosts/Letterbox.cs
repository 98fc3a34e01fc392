namespace Kelvo.Engine;

/// <summary>
/// The place of the picture in the window. Bars fill the rest of a window that is wider or narrower than scenes are made for.
/// </summary>
internal readonly record struct Letterbox(int WindowWidth, int WindowHeight)
{
    /// <summary>The width of the picture divided by its height stays between these.</summary>
    public const float NarrowestShape = 1.25f, WidestShape = 2.4f;

    public static readonly Color BarColor = new(0.17f, 0.14f, 0.31f, 1);

    public int Width => Math.Min(WindowWidth, (int)MathF.Round(WindowHeight * WidestShape));
    public int Height => Math.Min(WindowHeight, (int)MathF.Round(WindowWidth / NarrowestShape));
    public int Left => (WindowWidth - Width) / 2;
    public int Bottom => (WindowHeight - Height) / 2;
    public bool HasBars => Width < WindowWidth || Height < WindowHeight;

    /// <summary>Leads from the window's pixels, counted from the top, to the picture's, counted from the bottom.</summary>
    public Vector2 ToPicture(float x, float y) => new(x - Left, WindowHeight - y - Bottom);
}
