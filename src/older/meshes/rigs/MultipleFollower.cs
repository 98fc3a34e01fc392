/*
 * Looks up the current entry by index at each read, and can save the transform into another.
 */
namespace Kelvo.ToolKit.Meshes;

/// <summary>Follows the lead that <see cref="followIndex"/> selects.</summary>
public sealed class MultipleFollower : LeadFollower
{
    public int followIndex;
    public FollowData[] followData = [];

    /// <summary>
    /// A negative or too large index gives null, not an exception.
    /// </summary>
    private protected override FollowData? Data => followData.ElementAtOrDefault(followIndex);
    private protected override FollowData[] Leads => followData;

    public void SavePositions(int index) => followData.ElementAtOrDefault(index)?.Save(Transform);
}
