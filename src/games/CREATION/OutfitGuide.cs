using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Knows what is still missing from the outfit, and finds a suitable item on the shelves.</summary>
public sealed class OutfitGuide : Script
{
    /// <summary>
    /// The children of the checklist are its lines. Each line has the name of a slot. If the line is inactive, the slot stays empty. When
    /// the slot is filled, the first child of the line becomes active.
    /// </summary>
    public Transform? checklist;
    public Transform? shelves;

    /// <summary>Items are best seen and reached at this height.</summary>
    public float eyeLevel;

    /// <summary>The item that the player could take next, or null if the outfit is complete.</summary>
    public SceneObject? Next
    {
        get
        {
            // The third child of a shelf is the parent of its places. The first child of each place is an item. The item always stays on
            // its shelf, because the model gets a copy.
            var places = shelves?.Children.SelectMany(shelf => shelf.GetChild(2).Children) ?? [];
            var items = places.Select(place => place.GetChild(0)).Where(IsLacking);
            return items.MinBy(item => MathF.Abs(item.Position.y - eyeLevel))?.SceneObject;
        }
    }

    private bool IsLacking(Transform item)
    {
        if (checklist?.Find(JW_CRE_getTrueChildPos.SlotOf(item.Name)) is not { } line) return false;
        return line.SceneObject.ActiveSelf && !line.GetChild(0).SceneObject.ActiveSelf;
    }
}
