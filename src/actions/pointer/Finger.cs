using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>The pointer as dragging code needs it.</summary>
public static class Finger
{
    /// <summary>
    /// Whether the latest press was broken off, by the other hand or because the window has lost the focus. Then the child has neither
    /// tapped nor dropped anything. It is false again from the next press on.
    /// </summary>
    public static bool IsBrokenOff => InputMT.IsBrokenOff;

    /// <summary>The point of the world under the pointer. It stops at the window's edge, so that nothing is dragged out of reach.</summary>
    public static Vector2 Point
    {
        get
        {
            var pixel = Vector2.Min(Vector2.Max(InputMT.mousePosition, Vector2.Zero), Screen.Size);
            return Camera.Main is { } camera ? camera.ScreenRay(pixel).origin : pixel;
        }
    }

    public static bool IsDown => InputMT.GetMouseButton(0);

    /// <summary>
    /// Keeps the other hand from taking the pointer over from a finger that has moved. Call this in every frame in which the finger holds
    /// something.
    /// </summary>
    public static void Keep() => InputMT.KeepFinger();

    /// <summary>
    /// Does the same for a finger that paints or cuts, but not for a hand that only rests on the screen. The other hand could do nothing
    /// then.
    /// </summary>
    public static void KeepWhileMoving()
    {
        if (InputMT.IsMoving) Keep();
    }
}
