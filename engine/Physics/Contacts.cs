using nkast.Aether.Physics2D.Dynamics;

namespace Kelvo.Engine;

/// <summary>
/// Finds the contacts of each physics step, and tells both colliders of a contact whether it begins, goes on or has ended.
/// </summary>
internal sealed class Contacts
{
    /// <summary>The pairs of colliders that touched in the previous step, and the pairs that touch in this step.</summary>
    private HashSet<(Collider2D, Collider2D)> before = [], now = [];
    private readonly List<(Collider2D a, Collider2D b, ContactPhase phase)> news = [];
    private readonly List<(Collider2D collider, Simulation2D.Mirror mirror)> triggers = [];

    public bool IsEmpty => before.Count == 0;

    public void Clear()
    {
        before.Clear();
        now.Clear();
    }

    public void Tell(World world, Dictionary<Collider2D, Simulation2D.Mirror> mirrors)
    {
        now.Clear();
        // The library's list is a ring, and its first entry is no contact.
        var ring = world.ContactList;
        for (var c = ring.Next; c != ring; c = c.Next)
            if (c.IsTouching) Note((Collider2D)c.FixtureA.Tag, (Collider2D)c.FixtureB.Tag);
        FindTriggers(mirrors);
        CollectNews();
        (before, now) = (now, before);
        foreach (var (a, b, phase) in news)
        {
            // A listener may destroy colliders. They are marked for destruction until the end of the frame, and get no more news.
            if (a && !a.IsMarked) a.Tell(phase, b);
            if (b && !b.IsMarked) b.Tell(phase, a);
        }
        news.Clear();
    }

    private void CollectNews()
    {
        foreach (var pair in now)
        {
            var phase = before.Contains(pair) ? ContactPhase.Stay : ContactPhase.Enter;
            news.Add((pair.Item1, pair.Item2, phase));
        }
        foreach (var pair in before)
            if (!now.Contains(pair)) news.Add((pair.Item1, pair.Item2, ContactPhase.Exit));
    }

    /// <summary>
    /// The library finds no contact between two colliders without a dynamic body. A trigger must also report objects that code moves
    /// without a body, so the overlaps of triggers are found here.
    /// </summary>
    private void FindTriggers(Dictionary<Collider2D, Simulation2D.Mirror> mirrors)
    {
        triggers.Clear();
        foreach (var (collider, mirror) in mirrors)
            if (collider.IsTrigger) triggers.Add((collider, mirror));
        foreach (var (trigger, own) in triggers)
            foreach (var (other, mirror) in mirrors)
            {
                if (other == trigger) continue;
                var isOfSameBody = own.Owner != null && own.Owner == mirror.Owner;
                if (isOfSameBody) continue;
                var areScenery = own.Owner == null && mirror.Owner == null;
                var areAtRest = !own.Moved && !mirror.Moved;
                // Scenery that has lain on a trigger from the beginning has never entered the trigger.
                if (areScenery && areAtRest && !TouchedBefore(trigger, other)) continue;
                if (Overlap.Test(trigger, other)) Note(trigger, other);
            }
    }

    private bool TouchedBefore(Collider2D a, Collider2D b) => before.Contains(Pair(a, b));
    private void Note(Collider2D a, Collider2D b) => now.Add(Pair(a, b));
    private static (Collider2D, Collider2D) Pair(Collider2D a, Collider2D b) => a.Id < b.Id ? (a, b) : (b, a);
}
