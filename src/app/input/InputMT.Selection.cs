using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Finds the next button of a menu in the direction of the pressed keys.</summary>
public sealed partial class InputMT
{
    private static SceneObject? MoveSelection(InputMTMenu menu, Bounds total, bool pressedX, bool pressedY)
    {
        if (!menu.Selected && FirstItem(menu) is { } first)
        {
            // With FirstImplicit, the first move begins at the first item, as if that item had been selected before.
            if (!menu.FirstImplicit) return first;
            menu.Selected = first;
        }
        var from = menu.Selected ? menu.Selected.GetComponent<InputMTButton>() : null;
        var fixedTarget = from?.GetTransition(pressedX ? moveX : 0, pressedY ? moveY : 0);
        if (fixedTarget is { ActiveInHierarchy: true, Alive: true }) return fixedTarget;

        var start = total;
        if (from) start = from.bounds;
        else if (menu.Selected) start = InputMTButton.CalcBounds(menu.Selected);
        Vector2 origin = start.center;
        // When the player holds one key and then presses another, the selection moves diagonally. So the direction includes both keys,
        // although pressedX and pressedY tell only of the new press.
        var direction = new Vector2(moveX, moveY).Normalized;
        var best = default(SceneObject);
        var cheapest = float.PositiveInfinity;
        menu.Process(candidate =>
        {
            if (!candidate.Selectable || !candidate.bounds_initialized || candidate.SceneObject == menu.Selected) return;
            if (!candidate.CanConnect(menu.Selected, pressedX, pressedY)) return;
            if (from && !from.CanConnect(candidate.SceneObject, pressedX, pressedY)) return;
            var cost = Cost(menu, candidate.bounds.center, total.Size, origin, direction);
            if (cost < cheapest)
            {
                best = candidate.SceneObject;
                cheapest = cost;
            }
        });
        return best;
    }

    /// <summary>
    /// Returns the first item of the menu, if it has one. While that item is hidden, for example on another page, the first visible button
    /// takes its place.
    /// </summary>
    private static SceneObject? FirstItem(InputMTMenu menu)
    {
        if (!menu.FistItem) return null;
        if (menu.FistItem.ActiveInHierarchy) return menu.FistItem;
        SceneObject? first = null;
        menu.Process(button =>
        {
            if (button.Selectable) first ??= button.SceneObject;
        });
        return first;
    }

    /// <summary>
    /// Returns the first item of the menu. If another page has hidden the selected button, returns the button nearest to its last place.
    /// </summary>
    private static SceneObject? FirstInView(InputMTMenu menu)
    {
        var hidden = menu.Selected ? menu.Selected.GetComponent<InputMTButton>() : null;
        if (!hidden) return FirstItem(menu);
        var nearest = default(SceneObject);
        var least = float.PositiveInfinity;
        menu.Process(button =>
        {
            if (!button.Selectable || !button.bounds_initialized) return;
            var distance = (button.bounds.center - hidden.bounds.center).Magnitude;
            if (distance >= least) return;
            nearest = button.SceneObject;
            least = distance;
        });
        return nearest;
    }

    /// <summary>
    /// Returns the distance from the origin to a button plus the button's distance from the straight line in the direction. So a button
    /// straight ahead costs less than a button to the side. A button that does not lie in the direction costs infinity. In a looping menu,
    /// the way may also lead across the menu's edge to the opposite side.
    /// </summary>
    private static float Cost(InputMTMenu menu, Vector2 center, Vector2 total, Vector2 origin, Vector2 direction)
    {
        var cheapest = float.PositiveInfinity;
        var rows = menu.LoopY ? 1 : 0;
        var columns = menu.LoopX ? 1 : 0;
        for (var row = -rows; row <= rows; row++)
            for (var column = -columns; column <= columns; column++)
            {
                var way = center + new Vector2(column * total.x, row * total.y) - origin;
                var along = Vector2.Dot(way, direction);
                if (along <= 0) continue;
                var aside = (way - direction * along).Magnitude;
                // Rounding must not leave out a button that lies exactly on the limit.
                if (MathF.Atan2(aside, along) * Mathf.Rad2Deg > menu.AngleLimit + 1e-3f) continue;
                cheapest = MathF.Min(cheapest, aside + way.Magnitude);
            }
        return cheapest;
    }
}
