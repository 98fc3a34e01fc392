namespace Kelvo.Engine;

/// <summary>The matrix that maps the world onto the target, and the size of the target in pixels.</summary>
internal readonly struct DrawView(int number, in Matrix4 viewProjection, float width, float height)
{
    private static int lastNumber;

    /// <summary>Every view has a number of its own. It tells a shader program whether the program already has the view's values.</summary>
    public readonly int Number = number;
    public readonly Matrix4 ViewProjection = viewProjection;
    public readonly float Width = width, Height = height;

    public static DrawView Next(in Matrix4 viewProjection, float width, float height)
    {
        lastNumber++;
        return new(lastNumber, viewProjection, width, height);
    }
}
