using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Lets the child choose a game on a map with the keys. The first key chooses the game in the middle of the view, and the arrow keys go on
/// from there. The map scrolls so that the chosen game is in view.
/// </summary>
[Needs(typeof(InputMTMenu))]
public sealed class MapKeys : Script
{
    /// <summary>The map scrolls if the chosen game is less than this distance inside the left or the right edge of the view.</summary>
    private const float Margin = 500;

    /// <summary>In each second, the map scrolls by this many times the distance of the chosen game from the middle of the view.</summary>
    private const float ScrollRate = 6;

    /// <summary>The scroll view with the icons of the games.</summary>
    public ScrollView view = null!;

    private InputMTMenu menu = null!;

    private static bool IsMapFree => !SceneManager.IsBusy && !AppState.instance.isShowUIView;
    private static bool IsPointerUsed => Input.TouchCount > 0 || Input.Wheel != Vector2.Zero;

    /// <summary>An axis returns to 0 only gradually after its key is released, so a key must still be held.</summary>
    private static bool IsKeyUsed =>
        Input.AnyHeld && (Input.Axis("Horizontal") != 0 || Input.Axis("Vertical") != 0 || Input.ButtonPressed("Submit"));

    protected override void OnWake()
    {
        menu = GetComponent<InputMTMenu>()!;
        menu.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (!IsMapFree || IsPointerUsed) Rest();
        else if (menu.Selected) KeepInView(menu.Selected);
        else if (IsKeyUsed) Begin();
        else menu.Enabled = false;
    }

    private void Begin()
    {
        menu.Selected = GamesInView.Middle();
        menu.Enabled = menu.Selected;
    }

    /// <summary>
    /// Ends the choice by keys. If a game was chosen, the menu must still remove the game's highlight, so it stays enabled. In the next
    /// frame, no game is chosen any more, and the menu is disabled. A touch removes the highlight by itself, and would be no click if the
    /// menu were still enabled when the finger lifts.
    /// </summary>
    private void Rest()
    {
        menu.Enabled = menu.Selected && Input.TouchCount == 0;
        menu.Selected = null;
    }

    private void KeepInView(SceneObject chosen)
    {
        // A game that moves away while it is pressed counts as dragged, and would not open.
        if (Input.ButtonHeld(menu.ButtonName)) return;
        // On the category map, the keys can also choose a category. The categories are not in this scroll view.
        var isGame = chosen.GetComponent<LoadLevelButton>() != null;
        if (!isGame || Camera.Main is not { } camera) return;
        var fromMiddle = chosen.Transform.Position.x - camera.Transform.Position.x;
        var hiddenWidth = view.Content!.Size.x - ((Rectangle)view.Transform).Size.x;
        if (hiddenWidth <= 0 || MathF.Abs(fromMiddle) < camera.HalfWidth - Margin) return;
        view.Velocity = Vector2.Zero;
        var scroll = -view.Content.AnchoredPosition.x + fromMiddle * ScrollRate * Time.Delta;
        view.Content.AnchoredPosition = view.Content.AnchoredPosition with { x = -Math.Clamp(scroll, 0, hiddenWidth) };
    }
}
