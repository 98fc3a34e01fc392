using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>
/// Steers the emulator beside it to the mouse, so that eyes follow a mouse that only hovers. It suits scenes that read the emulator for
/// nothing else.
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
        var touched = InputMT.GetMouseButton();
        emulator.UserInput = touched;
        if (touched) return;
        // Eyes follow the emulator only while its button is held, so a mouse that moves counts as held.
        var moves = at != last;
        emulator.SetButton(0, moves);
        if (moves && Camera.Main) emulator.SetPos(Camera.Main.ScreenToWorld(at));
        last = at;
    }
}
