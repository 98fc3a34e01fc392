using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Makes the menu of categories and fills its slots with copies of the strip's tiles, in the order for the menu.</summary>
public sealed class CategoryMenuCreater : InstantAction
{
    public Var<SceneObject?> categoryContainer = new(), UIContainer = new();
    /// <summary>The graph that each entry of the menu runs.</summary>
    public Graph? effectTemplate;
    public GamesOrder? gamesOrder;

    protected override void Work()
    {
        var menu = JD1_LoadTemplateAsset.LoadTemplateFromBundle("Prefabs/CATEGORY_MENU/Categories", "gamesPref", instantiate: true);
        if (!menu) return;
        menu.Transform.SetParent(UIContainer.Value?.Transform, keepWorld: false);
        var order = gamesOrder ?? IconsPool.Order;
        var known = categoryContainer.Value?.Transform.Children ?? [];
        var tiles = order.categoryMenu.SelectMany(name => known.Where(tile => tile.Name == name));
        foreach (var (slot, tile) in menu.Transform.GetChild(0).Children.Zip(tiles)) CreateEntry(slot, tile);
    }

    private void CreateEntry(Transform slot, Transform tile)
    {
        var entry = SceneObject.Clone(tile.SceneObject, slot);
        entry.Name = tile.Name;
        entry.Transform.LocalPosition = Vector3.Zero;
        entry.Transform.LocalScale = Vector3.One;
        if (effectTemplate != null) entry.AddComponent<StateMachine>(machine => machine.Graph = effectTemplate);
        entry.GetComponent<CategoryInputController>()?.switchImmidiately = true;
        // The strip keeps the arrow keys away from tiles that are hidden or out of view.
        entry.GetComponent<InputMTButton>()?.Selectable = true;
        // The strip may have shrunk any part of the tile, and may have faded the texts.
        var parts = entry.GetComponentsInChildren<Transform>(includeInactive: true).Where(part => part != entry.Transform);
        foreach (var part in parts)
        {
            // The tile's picture has the same name as the tile, and is smaller in the menu.
            part.LocalScale = part.Name == tile.Name ? new(0.75f, 0.75f, 1) : Vector3.One;
            if (part.GetComponent<RichTextBase>() is { } title) title.Color = title.Color.WithAlpha(1);
        }
        // Some tiles have a second picture, below their third child. The strip may have faded that picture too.
        var picture = entry.Transform.Children.ElementAtOrDefault(2)?.Children.FirstOrDefault()?.GetComponent<Renderer>();
        if (picture?.Material is { Color.a: < 1 } faded) faded.Color = Color.White;
    }
}
