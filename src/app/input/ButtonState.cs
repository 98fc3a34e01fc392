using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>One pointer button in this frame: down now, went down, went up.</summary>
public struct ButtonState
{
    public bool held, down, up;

    /// <summary>Copies a button of the mouse.</summary>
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
