using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>What an orthographic camera shows, in world units.</summary>
public static class CameraView
{
    /// <summary>Gives half the view's width and half its height.</summary>
    public static Vector2 HalfView(this Camera camera) => new(camera.HalfWidth, camera.Size);
}
