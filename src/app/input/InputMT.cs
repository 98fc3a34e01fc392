using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>Decides what moves the pointer: the mouse or one of the fingers.</summary>
public enum TrackingMode
{
    /// <summary>The mouse moves the pointer, and the engine lets touches act as the mouse.</summary>
    Engine,

    /// <summary>One finger moves the pointer until it lifts. Then any other finger takes over, even if it was down already.</summary>
    Any,

    /// <summary>One finger moves the pointer until it lifts. Then only a finger that lands anew takes over.</summary>
    First,

    /// <summary>The finger that has landed last moves the pointer, if the <see cref="SwitchingCondition"/> allows it.</summary>
    Last,
}

/// <summary>When a new finger takes the pointer over in the mode <see cref="TrackingMode.Last"/>.</summary>
public enum SwitchingCondition { Always, NotWhileDrag, OnCollider }

/// <summary>Decides which object is hit when a ray meets both a 3D collider and a 2D collider.</summary>
public enum RaycastPreference { Closest, Collider2D, Collider3D }

/// <summary>
/// A pointer with three buttons that works with the mouse and with touches. The pointer is refreshed once per frame, at the latest when
/// other code reads it. Objects under the pointer get messages such as "OnMouseDownMT" and state-machine events such as "MouseMT/Down".
/// </summary>
[SceneSingleton(OnlyActive: true, AutoCreate: true, DontDestroyOnLoad: true)]
public sealed partial class InputMT : SceneSingleton<InputMT>
{
    public const float DEFAULT_touchPressure = 1, DEFAULT_touchAltitude = MathF.PI / 2, DEFAULT_touchAzimuth = 0;

    private static int lastFrame;
    private static Vector3 pointerPosition;
    private static ButtonState mouseButton0, mouseButton1, mouseButton2;
    private static float pointerPressure, pointerAltitude, pointerAzimuth;

    /// <summary>How many buttons were held before the latest refresh, and after it.</summary>
    private static int heldBeforeRefresh, heldAfterRefresh;

    static InputMT() => Statics.Begin(Reset);

    /// <summary>When true, objects get no pointer messages while the pointer is over an element of the user interface.</summary>
    public static bool IsCheckTouchOverUI { get; set; }
    public static TrackingMode trackingMode { get; set; }
    public static SwitchingCondition switchingCondition { get; set; }
    public static RaycastPreference raycastPreference { get; set; }

    /// <summary>The pointer's position in pixels from the lower left corner of the window.</summary>
    public static Vector3 mousePosition => Fresh(ref pointerPosition);
    public static float touchPressure => Fresh(ref pointerPressure);

    /// <summary>The angle between a pen and the screen, in radians. For an upright pen, the angle is a quarter turn.</summary>
    public static float touchAltitude => Fresh(ref pointerAltitude);
    public static float touchAzimuth => Fresh(ref pointerAzimuth);

    public static bool GetMouseButton(int button) => FreshButton(button).held;
    public static bool GetMouseButtonDown(int button) => FreshButton(button).down;
    public static bool GetMouseButtonUp(int button) => FreshButton(button).up;

    public static bool GetMouseButton()
    {
        RefreshNow();
        return _GetMouseButton();
    }

    public static bool GetMouseButtonDown()
    {
        RefreshNow();
        return _GetMouseButtonDown();
    }

    public static bool GetMouseButtonUp()
    {
        RefreshNow();
        return _GetMouseButtonUp();
    }

    // The names with an underscore read the buttons without a refresh, so that a refresh itself can use them.
    public static bool _GetMouseButton() => CountHeldButtons() > 0;

    /// <summary>True when a button is pressed and no button was held before.</summary>
    public static bool _GetMouseButtonDown() => heldBeforeRefresh == 0 && (mouseButton0.down || mouseButton1.down || mouseButton2.down);

    /// <summary>True when a button is released and no button is held any longer.</summary>
    public static bool _GetMouseButtonUp() => CountHeldButtons() == 0 && (mouseButton0.up || mouseButton1.up || mouseButton2.up);

    public static int CountHeldButtons() => (mouseButton0.held ? 1 : 0) + (mouseButton1.held ? 1 : 0) + (mouseButton2.held ? 1 : 0);

    public static bool AnyKey() => Input.AnyHeld;

    public static bool IsTouchOverUI()
    {
        if (!IsCheckTouchOverUI) return false;
        if (EventSystem.IsPointerOver(Input.MousePosition)) return true;
        for (var i = 0; i < Input.TouchCount; i++)
            if (EventSystem.IsPointerOver(Input.GetTouch(i).Position)) return true;
        return false;
    }

    /// <summary>Moves the pointer to the middle of a box of screen pixels.</summary>
    public static void MousePosFromBounds(Bounds bounds) => pointerPosition = new(bounds.center.x, bounds.center.y, 0);

    /// <summary>Returns −1, 0 or 1 for the direction of an axis. A value below the threshold gives 0.</summary>
    public static int AxisSign(string axis, bool raw, float threshold)
    {
        var value = raw ? Input.AxisRaw(axis) : Input.Axis(axis);
        return MathF.Abs(value) < threshold ? 0 : MathF.Sign(value);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        FrameLoop.InputReady += RefreshIfOwn;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        FrameLoop.InputReady -= RefreshIfOwn;
    }

    /// <summary>
    /// The pointer begins in the middle of the screen. The next refresh that finds a mouse or a finger moves the pointer.
    /// </summary>
    protected override void OnStart() => pointerPosition = new(Screen.Width / 2f, Screen.Height / 2f, 0);

    // If this component is created after InputReady, one of these two methods refreshes the pointer in the same frame.
    protected override void OnUpdate() => RefreshIfOwn();
    protected override void OnFixedUpdate() => RefreshIfOwn();

    private void RefreshIfOwn()
    {
        if (Instance == this) Refresh();
    }

    private static void RefreshNow()
    {
        if (Instance) Refresh();
    }

    /// <summary>
    /// Refreshes the pointer and then reads the value. The value is passed by reference, because the refresh may change it.
    /// </summary>
    private static T Fresh<T>(ref T value)
    {
        RefreshNow();
        return value;
    }

    private static ButtonState FreshButton(int button)
    {
        RefreshNow();
        return button switch { 0 => mouseButton0, 1 => mouseButton1, 2 => mouseButton2, _ => default };
    }

    private static void Reset()
    {
        lastFrame = -1;
        keptUntilFrame = -1;
        movedInFrame = null;
        movedTo = default;
        isMouseFinger = false;
        IsBrokenOff = false;
        latestStep = PointerStep.None;
        pointerPosition = default;
        mouseButton0 = default;
        mouseButton1 = default;
        mouseButton2 = default;
        heldBeforeRefresh = 0;
        heldAfterRefresh = 0;
        IsCheckTouchOverUI = false;
        trackingMode = TrackingMode.Last;
        switchingCondition = SwitchingCondition.OnCollider;
        raycastPreference = RaycastPreference.Closest;
        ForgetStylus();
        fingers.Forget();
        ForgetObjects();
        ForgetMenus();
    }

    private static void ForgetStylus()
    {
        pointerPressure = DEFAULT_touchPressure;
        pointerAltitude = DEFAULT_touchAltitude;
        pointerAzimuth = DEFAULT_touchAzimuth;
    }
}
