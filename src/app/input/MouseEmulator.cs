using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>
/// A pointer that is an object of the scene. The emulator copies the player's pointer, or a script moves and presses the emulator.
/// </summary>
[SceneSingleton(OnlyActive: false, AutoCreate: false, DontDestroyOnLoad: false)]
public sealed class MouseEmulator : SceneSingleton<MouseEmulator>
{
    /// <summary>When true, the emulator copies the player's pointer. When false, only scripts move and press the emulator.</summary>
    public bool UserInput = true;
    public bool Button0, Button1, Button2;

    /// <summary>
    /// The value is 1 in the frame in which the button is pressed, −1 in the frame in which the button is released, and otherwise 0.
    /// </summary>
    public int Button0_Delta, Button1_Delta, Button2_Delta;
    private double updateTime = -1;
    private int updateFrame = -1;

    /// <summary>
    /// After <see cref="IgnoreUserThroughNextFrame"/>, holds the value that <see cref="UserInput"/> gets back and the frame in which this
    /// happens.
    /// </summary>
    private (int frame, bool userInput)? comeback;

    public static Vector3 ActualMousePos3D
    {
        get
        {
            var at = InputMT.mousePosition;
            return Camera.Main ? Camera.Main.ScreenToWorld(new(at.x, at.y, 0)) : at;
        }
    }

    public bool GetButton(int id) => Fresh(id).held;
    public bool GetButtonDown(int id) => Fresh(id).delta > 0;
    public bool GetButtonUp(int id) => Fresh(id).delta < 0;

    public Vector3 GetPos()
    {
        Follow();
        return Transform.Position;
    }

    public void SetPos(Vector3 position) => Transform.Position = position;
    public void ButtonOn(int id) => SetButton(id, true);
    public void ButtonOff(int id) => SetButton(id, false);

    public void SetButton(int id, bool held)
    {
        switch (id)
        {
            case 0: Button0 = held; break;
            case 1: Button1 = held; break;
            case 2: Button2 = held; break;
        }
    }

    public void SetButtonDelta(int id, int value)
    {
        switch (id)
        {
            case 0: Button0_Delta = Math.Sign(value); break;
            case 1: Button1_Delta = Math.Sign(value); break;
            case 2: Button2_Delta = Math.Sign(value); break;
        }
    }

    /// <summary>
    /// Lets a script press the emulator without interference from the player's pointer. At the end of the next frame, <see
    /// cref="UserInput"/> gets its earlier value back.
    /// </summary>
    public void IgnoreUserThroughNextFrame()
    {
        // After an earlier call, UserInput is already false, and its earlier value is in comeback.
        var earlierValue = comeback?.userInput ?? UserInput;
        comeback = (Time.FrameCount + 1, earlierValue);
        UserInput = false;
    }

    protected override void OnUpdate() => Follow();

    protected override void OnLateUpdate()
    {
        if (comeback is not { } due || Time.FrameCount < due.frame) return;
        comeback = null;
        UserInput = due.userInput;
    }

    private (bool held, int delta) Fresh(int id)
    {
        Follow();
        return id switch { 0 => (Button0, Button0_Delta), 1 => (Button1, Button1_Delta), 2 => (Button2, Button2_Delta), _ => default };
    }

    private void Follow()
    {
        if (!UserInput || updateFrame == Time.FrameCount) return;
        updateFrame = Time.FrameCount;

        // While the game is paused, the time stands still from frame to frame, and the emulator ignores the player's pointer.
        var isPaused = updateTime == Time.Now;
        updateTime = Time.Now;
        if (isPaused) ClearDeltas();
        else CopyPointer();
    }

    private void ClearDeltas()
    {
        Button0_Delta = 0;
        Button1_Delta = 0;
        Button2_Delta = 0;
    }

    private void CopyPointer()
    {
        Copy(0, ref Button0, ref Button0_Delta);
        Copy(1, ref Button1, ref Button1_Delta);
        Copy(2, ref Button2, ref Button2_Delta);
        // The emulator follows the pointer only while a button is held, for old scenes.
        if (Button0 || Button1) Transform.Position = ActualMousePos3D;
    }

    private static void Copy(int id, ref bool held, ref int delta)
    {
        var now = InputMT.GetMouseButton(id);
        if (now == held) delta = 0;
        else delta = now ? 1 : -1;
        held = now;
    }
}
