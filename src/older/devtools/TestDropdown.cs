using Kelvo.Engine;
using Windows = Kelvo.Engine.DebugWindows;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// Shows the names of FoodBuffer's children in a list, stores the chosen name in foodName, and finishes. The list appears only in debug
/// builds. Without a list, the action finishes at once.
/// </summary>
public sealed class TestDropdown : MachineAction
{
    private const float Width = 250, HeadHeight = 36, ListHeight = 128, RightMargin = 10, BottomMargin = 2;

    public Var<SceneObject?> FoodBuffer = new();
    public Var<string> foodName = new();

    private string[] names = [];
    private string? selected;
    private Vector2 listScrollPos;
    private bool dropdownVisible;

    public override void Enter()
    {
        names = [.. FoodBuffer.Value?.Transform.Children.Select(child => child.SceneObject.Name) ?? []];
        // The chosen food may have gone since the last visit.
        if (!names.Contains(selected)) selected = null;
        // Draw shows foodName. So foodName holds the prompt until a name is chosen.
        foodName.Value = selected ?? "Select an item...";
        if (!Game.DebugBuild || names.Length == 0) Finish();
    }

    public override void DebugWindows()
    {
        if (!Game.DebugBuild) return;
        var height = dropdownVisible ? HeadHeight + ListHeight : HeadHeight;
        var left = Screen.Width - Width - RightMargin;
        var top = Screen.Height - height - BottomMargin;
        Windows.Window(nameof(TestDropdown), new(left, top, Width, height), "", Draw);
    }

    private void Draw()
    {
        const float fullWidth = 0;
        if (dropdownVisible) listScrollPos = Windows.Scroll(listScrollPos, new(fullWidth, ListHeight), DrawChoices);
        Windows.Row(() =>
        {
            Windows.Label(foodName.Value, 200);
            if (Windows.Button(dropdownVisible ? "<<" : ">>", 32)) dropdownVisible = !dropdownVisible;
        });
    }

    private void DrawChoices()
    {
        foreach (var name in names)
            if (Windows.Button(name, 120))
            {
                selected = name;
                foodName.Value = name;
                dropdownVisible = false;
                Finish();
            }
    }

    /// <summary>An entry of a list, for tools from outside. The list above does not use this class.</summary>
    public sealed class GuiListItem(Transform child)
    {
        public bool Selected;
        public int X, Y;
        public string Name = child.Name;
        public SceneObject? FoodObject;

        public GuiListItem(bool selected, Transform child) : this(child)
        {
            Selected = selected;
            FoodObject = child.SceneObject;
        }

        public void enable() => Selected = true;
        public void disable() => Selected = false;
    }
}
