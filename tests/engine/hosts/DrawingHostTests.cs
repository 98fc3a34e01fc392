namespace Kelvo.Engine.Tests;

public sealed class DrawingHostTests
{
    [SkippableFact]
    public void Frames_are_drawn_into_memory()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "This machine has no OpenGL");
        for (var i = 0; i < 2; i++)
        {
            using var host = new HeadlessHost(64, 48, draw: true);
            var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
            camera.Background = new Color(1, 0, 0.2f);
            host.Step(2);
            var picture = Graphics.Capture();
            Assert.Equal((64, 48), (picture.Width, picture.Height));
            Assert.Equal(new Color32(255, 0, 51, 255), picture.GetPixels32()[100]);
            Assert.Empty(host.Errors);
        }
    }
}
