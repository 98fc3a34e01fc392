namespace Kelvo.Engine;

/// <summary>
/// Collects the input events of the host. Each frame begins with a new state of mouse, touches and keys, which then stays the same.
/// </summary>
internal static class InputState
{
    /// <summary>A press that has waited for more frames than this is dropped.</summary>
    private const int LongestWait = 15;

    private static readonly Queue<InputEvent> Waiting = new();

    /// <summary>The mouse, fingers and keys that were pressed or released in this frame.</summary>
    private static readonly HashSet<(InputKind, long)> Changed = [];

    private static readonly Presses<Keys> NoKeys = new();

    /// <summary>The waiting events are shared among this many frames, beginning with the next one.</summary>
    private static int framesToShare = 1;

    static InputState() => Statics.OnReset(() =>
    {
        lock (Waiting) Waiting.Clear();
        Changed.Clear();
        Buttons.Clear();
        Keyboard.Clear();
        Touches.Clear();
        Mouse = default;
        Wheel = default;
        Text = "";
        Swallowed = false;
        FocusLost = false;
        GameKeys = Keyboard;
        IsPointerHidden = false;
        framesToShare = 1;
    });

    public static readonly MouseButtons Buttons = new();
    public static readonly Presses<Keys> Keyboard = new();

    /// <summary>
    /// The keys as the game sees them. The game sees none while the player types into a <see cref="TextInput"/>, while an
    /// <see cref="AdCard"/> is open, and with <see cref="Input.IsForInterfaceOnly"/>.
    /// </summary>
    public static Presses<Keys> GameKeys { get; private set; } = Keyboard;

    /// <summary>
    /// Whether the pointer is hidden from the game by <see cref="Input.IsForInterfaceOnly"/> or an <see cref="AdCard"/>. After the form or
    /// the ad has closed, this lasts until all fingers are gone. Otherwise the game would feel the finger that has closed it.
    /// </summary>
    public static bool IsPointerHidden { get; private set; }
    public static readonly TouchList Touches = new();
    public static Vector2 Mouse { get; private set; }
    public static Vector2 Wheel { get; private set; }
    public static string Text { get; private set; } = "";

    /// <summary>While this is true, <see cref="Input"/> reports no presses, keys and touches. It lasts until the next frame.</summary>
    public static bool Swallowed { get; set; }

    /// <summary>Whether the window has lost the focus in this frame.</summary>
    public static bool FocusLost { get; private set; }

    public static void Add(InputEvent e)
    {
        lock (Waiting) Waiting.Enqueue(e with { Frame = Time.FrameCount });
    }

    /// <summary>
    /// Shares the waiting events among the coming frames. A slow computer runs several frames at once before it shows a picture. If the
    /// first of these frames took all events, a dragged thing would be dropped before it had followed the finger to the end.
    /// </summary>
    public static void ShareAmong(int frames) => framesToShare = frames;

    public static void NextFrame()
    {
        Wheel = default;
        Text = "";
        // What is typed and clicked in the console must not also reach the game behind it.
        Swallowed = DebugConsole.IsOpen;
        FocusLost = false;
        Changed.Clear();
        Buttons.NextFrame();
        Keyboard.NextFrame();
        Touches.NextFrame();
        IsPointerHidden = Input.IsForInterfaceOnly || AdCard.IsAnyOpen || (IsPointerHidden && Touches.Count > 0);
        TakeShare();
        GameKeys = AreKeysHidden() ? NoKeys : Keyboard;
        Axes.NextFrame();
        Tilt.NextFrame();
    }

    private static void TakeShare()
    {
        lock (Waiting)
        {
            CatchUp();
            var share = Mathf.CeilToInt((float)Waiting.Count / framesToShare);
            framesToShare = Math.Max(1, framesToShare - 1);
            // The events keep their order, so all events behind a waiting one wait too.
            while (share > 0 && Waiting.TryPeek(out var e) && !MustWait(e))
            {
                Waiting.Dequeue();
                NoteChange(e);
                Apply(e);
                share--;
            }
        }
    }

    /// <summary>
    /// A child who drums can be faster than a slow computer, because each frame takes only one press or release of a finger. Old presses
    /// are therefore dropped. Old releases still count, so that nothing stays pressed.
    /// </summary>
    private static void CatchUp()
    {
        while (Waiting.TryPeek(out var e) && Time.FrameCount - e.Frame > LongestWait)
        {
            Waiting.Dequeue();
            if (e.Kind is InputKind.MouseDown or InputKind.TouchDown or InputKind.KeyDown) continue;
            NoteChange(e);
            Apply(e);
        }
    }

    /// <summary>
    /// A key that has ended the typing or closed an ad stays hidden until it is released. Otherwise Escape would also leave the game, for
    /// example.
    /// </summary>
    private static bool AreKeysHidden()
    {
        if (TextInput.Focused || Input.IsForInterfaceOnly || AdCard.IsAnyOpen) return true;
        return GameKeys == NoKeys && (Keyboard.AnyHeld || Keyboard.AnyReleased);
    }

    /// <summary>
    /// After a press or a release, all further events of the same mouse, finger or key wait for the next frame. So the game sees each press
    /// before its release, and the pointer at the place of the press or release.
    /// </summary>
    private static bool MustWait(InputEvent e) => SourceOf(e) is { } source && Changed.Contains(source);

    private static void NoteChange(InputEvent e)
    {
        var isMove = e.Kind is InputKind.MouseMove or InputKind.TouchMove;
        if (!isMove && SourceOf(e) is { } source) Changed.Add(source);
    }

    /// <summary>Returns the mouse, finger or key that an event comes from: the kind of its press event, and its id.</summary>
    private static (InputKind, long)? SourceOf(InputEvent e) => e.Kind switch
    {
        InputKind.MouseMove or InputKind.MouseDown or InputKind.MouseUp => (InputKind.MouseDown, 0),
        InputKind.TouchMove or InputKind.TouchDown or InputKind.TouchUp or InputKind.TouchCancel => (InputKind.TouchDown, e.Id),
        InputKind.KeyDown or InputKind.KeyUp => (InputKind.KeyDown, e.Id),
        _ => null,
    };

    private static void Apply(InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.MouseMove:
                Mouse = e.At;
                Touches.Move(TouchList.MouseId, e.At, pen: default);
                break;
            case InputKind.MouseDown:
                Mouse = e.At;
                // The mouse also counts as a touch, from the press of its first button to the release of its last.
                if (!Buttons.AnyHeld) Touches.Begin(TouchList.MouseId, e.At, TouchKind.Mouse, pen: default);
                Buttons.Press((int)e.Id);
                break;
            case InputKind.MouseUp:
                Mouse = e.At;
                Buttons.Release((int)e.Id);
                if (!Buttons.AnyHeld) Touches.End(TouchList.MouseId, e.At);
                break;
            case InputKind.Wheel: Wheel += e.At; break;
            case InputKind.TouchDown:
                Touches.Begin(e.Id, e.At, e.TouchKind, e.Pen);
                FollowFirstTouch(e, Buttons.Press);
                break;
            case InputKind.TouchMove:
                Touches.Move(e.Id, e.At, e.Pen);
                FollowFirstTouch(e, pressOrRelease: null);
                break;
            case InputKind.TouchUp:
                Touches.End(e.Id, e.At);
                FollowFirstTouch(e, Buttons.Release);
                break;
            case InputKind.TouchCancel:
                Touches.Cancel(e.Id);
                // The event of a cancelled touch has a place too, and the mouse moves there.
                FollowFirstTouch(e, Buttons.Release);
                break;
            case InputKind.KeyDown: Keyboard.Press((Keys)e.Id); break;
            case InputKind.KeyUp: Keyboard.Release((Keys)e.Id); break;
            case InputKind.Text: Text += e.Text; break;
            case InputKind.FocusLost:
                FocusLost = true;
                Touches.CancelAll();
                Buttons.ReleaseAll();
                Keyboard.ReleaseAll();
                break;
        }
    }

    /// <summary>The first touch also moves the mouse, and presses or releases its left button.</summary>
    private static void FollowFirstTouch(InputEvent e, Action<int>? pressOrRelease)
    {
        if (!Input.TouchesActAsMouse || !Touches.IsFirst(e.Id)) return;
        Mouse = e.At;
        const int leftButton = 0;
        pressOrRelease?.Invoke(leftButton);
    }
}
