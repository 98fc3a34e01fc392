/*
 * Checks that a host draws into memory and that a finished or failed window does not spoil the
 * next. SDL keeps its state for the whole process, so both tests open one window after another in
 * the same run.
 */
using SDL;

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
            // 0.2 * 255 = 51; nothing but the background is in view, so any pixel would do.
            Assert.Equal(new Color32(255, 0, 51, 255), picture.GetPixels32()[100]);
            Assert.Empty(host.Errors);
        }
    }

    [SkippableFact]
    public void After_a_window_that_could_not_open_the_next_one_may_use_another_driver()
    {
        Skip.IfNot(OperatingSystem.IsLinux() && HeadlessHost.CanDraw, "This machine has no OpenGL without a display");
        const string folder = "XDG_RUNTIME_DIR";
        var folderBefore = Environment.GetEnvironmentVariable(folder);
        Environment.SetEnvironmentVariable(folder, Path.GetTempPath());
        // SDL's dummy driver has no OpenGL, so Open throws; OpenOffscreen then has to work in
        // spite of this hint.
        SDL3.SDL_SetHint("SDL_VIDEO_DRIVER", "dummy");
        try { Assert.Throws<PlatformNotSupportedException>(() => GlWindow.Open("", new(64, 48, WindowState.Free))); }
        finally { Environment.SetEnvironmentVariable(folder, folderBefore); }
        GlWindow.OpenOffscreen(64, 48).Dispose();
    }
}
