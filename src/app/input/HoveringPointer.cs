using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>
/// Makes the eyes of characters follow the mouse while the child presses no button. Eyes follow the <see cref="MouseEmulator"/> only while
/// the emulator's button 0 is held, so a moving mouse holds this button. The component suits only scenes in which nothing but eyes reads
/// the emulator.
/// </summary>
[Needs(typeof(MouseEmulator))]
public sealed class HoveringPointer : Script
{
    private MouseEmulator emulator = null!;
    private Vector2 last;

    protected override void OnStart()
    {
        emulator = GetComponent<MouseEmulator>()!;
        last = Input.MousePosition;
    }

    protected override void OnUpdate()
    {
        var at = Input.MousePosition;
        // While the child presses a button, the emulator copies the child's pointer.
        var isPressed = InputMT.GetMouseButton();
        emulator.UserInput = isPressed;
        if (isPressed) return;
        var moves = at != last;
        emulator.SetButton(0, moves);
        if (moves && Camera.Main) emulator.SetPos(Camera.Main.ScreenToWorld(at));
        last = at;
    }
}
