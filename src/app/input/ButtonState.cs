using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>
/// The state of one pointer button. <see cref="held"/> is true for as long as the button is down. <see cref="down"/> and <see cref="up"/>
/// are true only in the frame in which the button is pressed or released.
/// </summary>
public struct ButtonState
{
    public bool held, down, up;

    /// <summary>Copies the state of a mouse button.</summary>
    public void Read(int button)
    {
        held = Input.MouseHeld(button);
        down = Input.MousePressed(button);
        up = Input.MouseReleased(button);
    }

    public void Press()
    {
        up = false;
        down = !held;
        held = true;
    }

    public void Unpress()
    {
        down = false;
        up = held;
        held = false;
    }
}
