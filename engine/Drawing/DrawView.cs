namespace Kelvo.Engine;

/// <summary>The target of a run of draws, and the matrix that maps the world onto it.</summary>
internal readonly struct DrawView(int number, in Matrix4 viewProjection, float width, float height)
{
    private static int last;

    /// <summary>Tells a shader program whether it already has these values.</summary>
    public readonly int Number = number;
    public readonly Matrix4 ViewProjection = viewProjection;
    public readonly float Width = width, Height = height;

    public static DrawView Next(in Matrix4 viewProjection, float width, float height)
    {
        last++;
        return new(last, viewProjection, width, height);
    }
}
