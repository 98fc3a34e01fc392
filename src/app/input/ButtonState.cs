using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>One pointer button in this frame: down now, went down, went up.</summary>
public struct ButtonState
{
    public bool held, down, up;

    /// <summary>Copies a button of the mouse.</summary>
    public void Read(int button) => (held, down, up) = (Input.MouseHeld(button), Input.MousePressed(button), Input.MouseReleased(button));

    public void Press() => (up, down, held) = (false, !held, true);
    public void Unpress() => (down, up, held) = (false, held, false);
}
