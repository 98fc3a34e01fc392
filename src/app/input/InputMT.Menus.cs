using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Steers the active menu of buttons by direction keys and a confirm key.</summary>
public sealed partial class InputMT
{
    private const float axisSignThreshold = 0.1f, minNavigationDelay = 0.05f;

    private static readonly List<InputMTMenu> menus = [];

    /// <summary>The buttons that a key has pressed and not yet released.</summary>
    private static readonly HashSet<InputMTButton> pressedByKey = [];
    private static InputMTMenu? lastMenu;
    private static int moveX, moveY, moveXPrev, moveYPrev;

    /// <summary>The seconds until a held key moves the selection again. The delay before the first repetition is longer.</summary>
    private static float keyRepeatPeriod;
    private static double lastNavigationTime;

    /// <summary>True while the direction keys steer a menu.</summary>
    public static bool IsMenuSteered => menus.Count > 0;

    public static void AddMenu(InputMTMenu menu)
    {
        // The keys of this frame must not steer the new menu, so they are read before the menu is in the list.
        RefreshNow();
        if (!menus.Contains(menu)) menus.Add(menu);
    }

    public static void RemoveMenu(InputMTMenu menu) => menus.Remove(menu);

    private static void ReadDirectionKeys()
    {
        moveXPrev = moveX;
        moveYPrev = moveY;
        moveX = AxisSign("Horizontal", raw: true, axisSignThreshold);
        moveY = AxisSign("Vertical", raw: true, axisSignThreshold);
    }

    /// <summary>Lets the keys steer the active menu, and returns that menu.</summary>
    private static InputMTMenu? Navigate()
    {
        var menu = ActiveMenu();
        if (menu) Navigate(menu);
        if (!Input.AnyHeld) LetGoOfKeys();
        lastMenu = menu;
        return menu;
    }

    /// <summary>
    /// A button misses the release of its key when another button or menu has taken its place meanwhile. It is told here, or it would look
    /// pressed for ever.
    /// </summary>
    private static void LetGoOfKeys()
    {
        foreach (var button in pressedByKey) TrySendMessage(button.SceneObject, "OnMouseUpMT");
        pressedByKey.Clear();
    }

    private static InputMTMenu? ActiveMenu()
    {
        // The menu with the highest priority comes last. If that menu has been destroyed, the next menu takes its place.
        if (menus.Count > 1) menus.Sort(static (a, b) => a.Priority.CompareTo(b.Priority));
        while (menus.Count > 0)
        {
            var last = menus[^1];
            if (last) return last;
            menus.RemoveAt(menus.Count - 1);
        }
        return null;
    }

    private static void Navigate(InputMTMenu menu)
    {
        var isHeld = moveX != 0 || moveY != 0;
        if (!isHeld) keyRepeatPeriod = MathF.Max(MathF.Max(menu.RepeatDelay, menu.RepeatTime), minNavigationDelay);
        if (menu != lastMenu) menu.OnActivation();
        var (x, y) = Presses(menu);
        // A button may have any key as its own, so Steer must see every key that is pressed or released.
        var keysChanged = Input.AnyPressed || Input.AnyReleased;
        if (x || y || keysChanged) Steer(menu, x, y);
    }

    /// <summary>Returns the axes along which the selection moves now, because a key was pressed or because a held key repeats.</summary>
    private static (bool x, bool y) Presses(InputMTMenu menu)
    {
        var now = Time.Real;
        var x = moveX != 0 && moveX != moveXPrev;
        var y = moveY != 0 && moveY != moveYPrev;

        // A key that is pressed too soon after the last move does not move the selection at once. If the key stays held, the key may move
        // the selection later, as a repetition.
        var isLateEnough = now > lastNavigationTime + minNavigationDelay;
        if ((x || y) && isLateEnough)
        {
            lastNavigationTime = now;
            return (x, y);
        }
        var isHeld = moveX != 0 || moveY != 0;
        var repeats = isHeld && menu.RepeatTime > 0 && now > lastNavigationTime + keyRepeatPeriod;
        if (!repeats) return (false, false);
        lastNavigationTime = now;
        keyRepeatPeriod = MathF.Max(menu.RepeatTime, minNavigationDelay);
        return (moveX != 0, moveY != 0);
    }

    private static void Steer(InputMTMenu menu, bool x, bool y)
    {
        var total = default(Bounds);
        var hasTotal = false;
        // A button may turn the page at its press. The same press must not reach the buttons of the new page.
        List<InputMTButton> shown = [];
        menu.Process(shown.Add);
        foreach (var button in shown)
        {
            if (!button.IsActiveAndEnabled) continue;
            if (button.Selectable) button.UpdateBounds(ref total, ref hasTotal);
            // A button that cannot be selected answers only to its own key.
            else CheckButton(menu, button, null);
        }
        // The selection stays until the confirm key is released. Otherwise the release would click another button than the press.
        var confirms = Input.ButtonHeld(menu.ButtonName) || Input.ButtonReleased(menu.ButtonName);
        if (hasTotal && (x || y) && !dragObj && !confirms) Move(menu, total, x, y);
        var selected = PressableButton(menu.Selected);
        if (selected) CheckButton(menu, selected, menu.ButtonName);
        // A child who knows only the confirm key would be stuck here. So its first press selects a button, and the next press presses it.
        else if (_BtnDown(menu.ButtonName)) menu.Selected = FirstInView(menu) ?? menu.Selected;
    }

    /// <summary>A selected button that was hidden or disabled stays the starting point for the next move, but cannot be pressed.</summary>
    private static InputMTButton? PressableButton(SceneObject? selected)
    {
        if (selected is not { Alive: true, ActiveInHierarchy: true }) return null;
        return selected.GetComponent<InputMTButton>() is { Enabled: true } button ? button : null;
    }

    private static void Move(InputMTMenu menu, Bounds total, bool x, bool y)
    {
        var next = MoveSelection(menu, total, x, y);
        var before = menu.Selected;
        if (x) TrySendMessage(menu.Selected, moveX < 0 ? "OnMouseNavigateLeftMT" : "OnMouseNavigateRightMT");
        if (y) TrySendMessage(menu.Selected, moveY < 0 ? "OnMouseNavigateDownMT" : "OnMouseNavigateUpMT");
        // If a message receiver has changed the selection itself, that selection stays.
        if (next && menu.Selected == before) menu.Selected = next;
        if (!menu.EmulateMouse || !menu.Selected) return;
        var button = menu.Selected.GetComponent<InputMTButton>();
        MousePosFromBounds(button ? button.bounds : InputMTButton.CalcBounds(menu.Selected));
        if (button is { ReactToSelection: true } && menu.Selected != before) ClickSelected(menu);
    }

    /// <summary>Clicks the selected object. The mouse button counts as pressed for the rest of the frame.</summary>
    private static void ClickSelected(InputMTMenu menu)
    {
        mouseButton0.Press();
        TrySendMessage(menu.Selected, "OnMouseDownMT");
        TrySendMessage(menu.Selected, "OnMouseUpAsButtonMT");
        TrySendMessage(menu.Selected, "OnMouseUpMT");
    }

    /// <summary>
    /// Presses or releases a button when a key is pressed or released. The key is either the button's own key or the key with the given
    /// name.
    /// </summary>
    private static void CheckButton(InputMTMenu menu, InputMTButton button, string? name)
    {
        if (!button.ReactToDefault) name = null;
        var isPressed = _BtnDown(name) || _BtnDown(button.ButtonName);
        // A button that cannot be selected by keys is checked twice after a finger has selected it. Only the first check may press it.
        if (isPressed && pressedByKey.Add(button))
        {
            TrySendMessage(button.SceneObject, "OnMouseDownMT");
            if (menu.EmulateMouse) Emulate(button, press: true);
        }
        var isReleased = _BtnUp(name) || _BtnUp(button.ButtonName);
        // While the key was held, a view may have opened or closed. The button that is selected then must not be clicked.
        if (!isReleased || !pressedByKey.Remove(button)) return;
        if (!Input.FocusLost) TrySendMessage(button.SceneObject, "OnMouseUpAsButtonMT");
        TrySendMessage(button.SceneObject, "OnMouseUpMT");
        if (menu.EmulateMouse) Emulate(button, press: false);
    }

    private static void Emulate(InputMTButton button, bool press)
    {
        // Steer measures only the buttons that can be selected.
        button.CalcBounds();
        MousePosFromBounds(button.bounds);
        if (press) mouseButton0.Press();
        else mouseButton0.Unpress();
        IsBrokenOff = false;
    }

    private static bool _BtnDown(string? name) => name switch
    {
        null or "" => false,
        "Horizontal:Left" => moveX < 0 && moveXPrev >= 0,
        "Horizontal:Right" => moveX > 0 && moveXPrev <= 0,
        "Vertical:Up" => moveY > 0 && moveYPrev <= 0,
        "Vertical:Down" => moveY < 0 && moveYPrev >= 0,
        _ => Input.ButtonPressed(name),
    };

    private static bool _BtnUp(string? name) => name switch
    {
        null or "" => false,
        "Horizontal:Left" => moveXPrev < 0 && moveX >= 0,
        "Horizontal:Right" => moveXPrev > 0 && moveX <= 0,
        "Vertical:Up" => moveYPrev > 0 && moveY <= 0,
        "Vertical:Down" => moveYPrev < 0 && moveY >= 0,
        _ => Input.ButtonReleased(name),
    };

    private static void ForgetMenus()
    {
        menus.Clear();
        pressedByKey.Clear();
        lastMenu = null;
        moveX = 0;
        moveY = 0;
        moveXPrev = 0;
        moveYPrev = 0;
        keyRepeatPeriod = 0;
        lastNavigationTime = 0;
    }
}
