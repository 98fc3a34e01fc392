using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Knows what the outfit still lacks, and which item on the shelves would do for it.</summary>
public sealed class OutfitGuide : Script
{
    /// <summary>
    /// Has a child named after each slot, whose first child is shown once the slot is filled. Hidden ones are not wanted.
    /// </summary>
    public Transform? checklist;
    public Transform? shelves;

    /// <summary>Items are best seen and reached at this height.</summary>
    public float eyeLevel;

    /// <summary>The item that would do next; null when the outfit is complete.</summary>
    public SceneObject? Next
    {
        get
        {
            // Child 2 of a shelf holds its places, and each place an item.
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
