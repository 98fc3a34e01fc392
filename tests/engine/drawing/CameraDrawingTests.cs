namespace Kelvo.Engine.Tests;

public class CameraDrawingTests(OffscreenContext context) : DrawingTest(context)
{
    [SkippableFact]
    public void Nearer_pictures_cover_farther_ones_and_alpha_blends()
    {
        AddQuad(new(-10, -10, 20, 20), Flat(Color.Red));
        AddQuad(new(0, -10, 20, 20), Flat(Color.Green.WithAlpha(0.5f)), z: -1);
        Near(Color.Red, Shown(-5, 0));
        Near(new(0.5f, 0.5f, 0), At(5, 0));
        Near(new(0, 0.5f, 0), At(15, 0));
        Near(Color.Black, At(-20, 0));
    }
}
