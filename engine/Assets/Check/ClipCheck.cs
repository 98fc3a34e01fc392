using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>
/// Finds tracks of clips that move nothing, because their object does not exist. Several objects may play the same clip, and not all of
/// them need every part. So a track is sound if one of them has its object.
/// </summary>
internal sealed class ClipCheck
{
    /// <summary>All tracks that are played, by their places in the files.</summary>
    private readonly ConcurrentDictionary<string, ClipCurve> played = [];

    /// <summary>The places of those tracks whose object was found.</summary>
    private readonly ConcurrentDictionary<string, bool> found = [];

    public void Add(SceneObject root)
    {
        foreach (var animation in root.GetComponentsInChildren<Animation>(includeInactive: true))
            foreach (var state in animation) Add(state.Clip, animation.SceneObject);
        foreach (var animator in root.GetComponentsInChildren<Animator>(includeInactive: true))
            foreach (var clip in animator.Clips) Add(clip, animator.SceneObject);
    }

    public void Conclude()
    {
        foreach (var (place, track) in played)
            if (!found.ContainsKey(place))
                AuthoredReader.Report(track.Written!.Error($"no object that plays this clip has a part \"{track.Path}\""));
    }

    private void Add(Clip clip, SceneObject player)
    {
        foreach (var track in clip.Tracks)
        {
            // Clips that were loaded before the check have no places.
            if (track.Written?.Place is not { } place) continue;
            played[place] = track;
            if (Pose.Find(player, track.Path) != null) found[place] = true;
        }
    }
}
