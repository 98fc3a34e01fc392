namespace Kelvo.Engine;

/// <summary>
/// The place of the game's picture in the window. Scenes are made for certain shapes. When the window is wider or narrower, bars fill the
/// rest.
/// </summary>
internal readonly record struct Letterbox(int WindowWidth, int WindowHeight)
{
    /// <summary>The limits for the width of the picture divided by its height.</summary>
    public const float NarrowestShape = 1.25f, WidestShape = 2.4f;

    public static readonly Color BarColor = new(0.17f, 0.14f, 0.31f, 1);

    public int Width => Math.Min(WindowWidth, (int)MathF.Round(WindowHeight * WidestShape));
    public int Height => Math.Min(WindowHeight, (int)MathF.Round(WindowWidth / NarrowestShape));
    public int Left => (WindowWidth - Width) / 2;
    public int Bottom => (WindowHeight - Height) / 2;
    public bool HasBars => Width < WindowWidth || Height < WindowHeight;

    /// <summary>
    /// Turns a pixel of the window, counted from the top left, into a pixel of the picture, counted from the bottom left.
    /// </summary>
    public Vector2 ToPicture(float x, float y) => new(x - Left, WindowHeight - y - Bottom);
}
