using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>
/// Makes the eyes of characters follow the mouse while no button is pressed. For this purpose, a moving mouse presses button 0 of the
/// <see cref="MouseEmulator"/>. So the component suits only scenes in which nothing but eyes reads the emulator.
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
        // Eyes follow the emulator only while its button 0 is held.
        var moves = at != last;
        emulator.SetButton(0, moves);
        if (moves && Camera.Main) emulator.SetPos(Camera.Main.ScreenToWorld(at));
        last = at;
    }
}
