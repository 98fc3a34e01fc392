using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>The pointer as dragging code needs it.</summary>
public static class Finger
{
    /// <summary>The point of the world under the pointer. It stops at the window's edge, so that nothing is dragged out of reach.</summary>
    public static Vector2 Point
    {
        get
        {
            var pixel = Vector2.Min(Vector2.Max(InputMT.mousePosition, Vector2.Zero), Screen.Size);
            return Camera.Main is { } camera ? camera.ScreenRay(pixel).origin : pixel;
        }
    }
}
