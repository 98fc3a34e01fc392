using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Steers the active menu of buttons by direction keys and a confirm key.</summary>
public sealed partial class InputMT
{
    private const float AxisSign_Threshold = 0.1f, min_navigation_delay = 0.05f;

    private static readonly List<InputMTMenu> menus = [];
    private static InputMTMenu? last_menu;
    private static int moveX, moveY, moveX_prev, moveY_prev;
    private static float key_repeat_period;
    private static double last_navigation_time;

    /// <summary>The direction keys belong to a menu now.</summary>
    public static bool IsMenuSteered => menus.Count > 0;

    public static void AddMenu(InputMTMenu menu)
    {
        RefreshNow();
        if (!menus.Contains(menu)) menus.Add(menu);
    }

    public static void RemoveMenu(InputMTMenu menu) => menus.Remove(menu);

    /// <summary>Samples the keys; true when any went down or up since the last refresh.</summary>
    private static bool ReadKeys()
    {
        (moveX_prev, moveY_prev) = (moveX, moveY);
        moveX = AxisSign("Horizontal", true, AxisSign_Threshold);
        moveY = AxisSign("Vertical", true, AxisSign_Threshold);
        var changed = AnyKey() != any_key_prev;
        any_key_prev = AnyKey();
        return changed;
    }

    /// <summary>The navigation step; answers the active menu.</summary>
    private static InputMTMenu? Navigate(bool keysChanged)
    {
        if (menus.Count > 1) menus.Sort(static (a, b) => a.Priority.CompareTo(b.Priority));
        while (menus.Count > 0 && !menus[^1]) menus.RemoveAt(menus.Count - 1);
        var menu = menus.Count > 0 ? menus[^1] : null;
        if (menu)
        {
            if (moveX == 0 && moveY == 0) key_repeat_period = MathF.Max(MathF.Max(menu.RepeatDelay, menu.RepeatTime), min_navigation_delay);
            if (menu != last_menu) menu.OnActivation();
            var (x, y) = Presses(menu);
            if (x || y || keysChanged) Steer(menu, x, y);
        }
        last_menu = menu;
        return menu;
    }

    private static (bool x, bool y) Presses(InputMTMenu menu)
    {
        var now = Time.Real;
        bool x = moveX != 0 && moveX != moveX_prev, y = moveY != 0 && moveY != moveY_prev;
        if (x || y)
        {
            if (now > last_navigation_time + min_navigation_delay) last_navigation_time = now;
            else x = y = false;
        }
        if ((moveX != 0 || moveY != 0) && menu.RepeatTime > 0 && now > last_navigation_time + key_repeat_period)
        {
            last_navigation_time = now;
            key_repeat_period = MathF.Max(menu.RepeatTime, min_navigation_delay);
            (x, y) = (moveX != 0, moveY != 0);
        }
        return (x, y);
    }

    private static void Steer(InputMTMenu menu, bool x, bool y)
    {
        var total = default(Bounds);
        var known = false;
        menu.Process(button =>
        {
            if (button.Selectable) button.UpdateBounds(ref total, ref known);
            else CheckButton(menu, button, null);
        });
        if (known && (x || y) && !drag_obj) Move(menu, total, x, y);
        // One that was hidden since keeps its place for the next step, but nobody presses what they don't see.
        if (menu.Selected is { Alive: true, ActiveInHierarchy: true } o && o.GetComponent<InputMTButton>() is { } selected) CheckButton(menu, selected, menu.ButtonName);
    }

    private static void Move(InputMTMenu menu, Bounds total, bool x, bool y)
    {
        var next = MoveSelection(menu, total, x, y);
        var before = menu.Selected;
        if (x) TrySendMessage(menu.Selected, moveX < 0 ? "OnMouseNavigateLeftMT" : "OnMouseNavigateRightMT");
        if (y) TrySendMessage(menu.Selected, moveY < 0 ? "OnMouseNavigateDownMT" : "OnMouseNavigateUpMT");
        // A receiver that chose for itself keeps its choice.
        if (next && menu.Selected == before) menu.Selected = next;
        if (!menu.EmulateMouse || !menu.Selected) return;
        var button = menu.Selected.GetComponent<InputMTButton>();
        MousePosFromBounds(button?.bounds ?? InputMTButton.CalcBounds(menu.Selected));
        if (button is not { ReactToSelection: true }) return;
        _mouseButton0.Press();
        foreach (var message in (ReadOnlySpan<string>)["OnMouseDownMT", "OnMouseUpAsButtonMT", "OnMouseUpMT"]) TrySendMessage(menu.Selected, message);
    }

    /// <summary>Presses and releases a button by the keys it answers to.</summary>
    private static void CheckButton(InputMTMenu menu, InputMTButton button, string? name)
    {
        if (!button.ReactToDefault) name = null;
        if (_BtnDown(name) || _BtnDown(button.ButtonName))
        {
            TrySendMessage(button.SceneObject, "OnMouseDownMT");
            if (menu.EmulateMouse) Emulate(button, press: true);
        }
        if (!_BtnUp(name) && !_BtnUp(button.ButtonName)) return;
        TrySendMessage(button.SceneObject, "OnMouseUpAsButtonMT");
        TrySendMessage(button.SceneObject, "OnMouseUpMT");
        if (menu.EmulateMouse) Emulate(button, press: false);
    }

    private static void Emulate(InputMTButton button, bool press)
    {
        MousePosFromBounds(button.bounds);
        if (press) _mouseButton0.Press();
        else _mouseButton0.Unpress();
    }

    private static bool _BtnDown(string? name) => name switch
    {
        null or "" => false,
        "Horizontal:Left" => moveX < 0 && moveX_prev >= 0,
        "Horizontal:Right" => moveX > 0 && moveX_prev <= 0,
        "Vertical:Up" => moveY > 0 && moveY_prev <= 0,
        "Vertical:Down" => moveY < 0 && moveY_prev >= 0,
        _ => Input.ButtonPressed(name),
    };

    private static bool _BtnUp(string? name) => name switch
    {
        null or "" => false,
        "Horizontal:Left" => moveX_prev < 0 && moveX >= 0,
        "Horizontal:Right" => moveX_prev > 0 && moveX <= 0,
        "Vertical:Up" => moveY_prev > 0 && moveY <= 0,
        "Vertical:Down" => moveY_prev < 0 && moveY >= 0,
        _ => Input.ButtonReleased(name),
    };

    private static void ForgetMenus()
    {
        menus.Clear();
        last_menu = null;
        (moveX, moveY, moveX_prev, moveY_prev, key_repeat_period, last_navigation_time) = (0, 0, 0, 0, 0, 0);
    }
}
