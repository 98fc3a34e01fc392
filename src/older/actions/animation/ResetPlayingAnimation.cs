using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

internal static class Poses
{
    /// <summary>Shows the given moment of a clip and stops the clip there.</summary>
    public static void Hold(this Animation player, AnimationState state, float time)
    {
        state.Time = time;
        state.Enabled = true;
        player.Sample();
        state.Enabled = false;
    }
}

/// <summary>
/// Stops the clips that the objects are playing and shows their first frames. Sounds with the names of these clips stop too.
/// </summary>
public class ResetPlayingAnimation : InstantAction
{
    public List<OwnerVar> sceneObject = [];

    protected virtual bool AtEnd => false;

    protected override void Work()
    {
        foreach (var entry in sceneObject)
            if (entry.Get<Animation>() is { } player) Reset(player);
    }

    private void Reset(Animation player)
    {
        foreach (var state in player)
        {
            if (!state.Playing) continue;
            player.Hold(state, AtEnd ? state.Length : 0);
            PlayingSounds.Stop(state.Name);
        }
    }
}
