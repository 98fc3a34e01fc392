namespace Kelvo.Engine;

/// <summary>Ray casts and point tests against the colliders of the loaded scenes. Triggers count as hits.</summary>
public static class Physics
{
    public const int AllLayers = -1;

    internal static readonly List<Collider2D> Colliders2D = [];
    internal static readonly List<Collider> Colliders = [];

    static Physics() => Statics.OnReset(() =>
    {
        Colliders2D.Clear();
        Colliders.Clear();
        Gravity = new(0, -9.81f);
        BallisticGravity = new(0, -9.81f, 0);
        Simulation2D.Reset();
    });

    /// <summary>The acceleration of 2D bodies, in units per second squared. A change wakes the sleeping bodies.</summary>
    public static Vector2 Gravity
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Simulation2D.WakeAll();
        }
    } = new(0, -9.81f);

    /// <summary>The acceleration of ballistic bodies.</summary>
    public static Vector3 BallisticGravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>
    /// Finds the nearest collider, 2D or 3D. At the same distance, 3D colliders come before 2D colliders, and colliders that are drawn
    /// later come before those drawn earlier.
    /// </summary>
    public static bool Raycast(Ray ray, out RayHit hit, float length = float.PositiveInfinity, int layers = AllLayers)
    {
        var found3D = Raycast3D(ray, out hit, length, layers);
        var reach = found3D ? hit.Distance : length;
        if (!Raycast2D(ray, out var hit2D, reach, layers)) return found3D;
        if (!found3D || hit2D.Distance < hit.Distance) hit = hit2D;
        return true;
    }

    public static bool Raycast3D(Ray ray, out RayHit hit, float length = float.PositiveInfinity, int layers = AllLayers)
    {
        hit = default;
        var found = false;
        foreach (var c in Colliders)
        {
            if (!CanBeHit(c, layers) || !c.Raycast(ray, length, out var next)) continue;
            if (found && !IsInFront(c, next.Distance, hit)) continue;
            hit = next;
            found = true;
            length = next.Distance;
        }
        return found;
    }

    public static bool Raycast2D(Ray ray, out RayHit hit, float length = float.PositiveInfinity, int layers = AllLayers)
    {
        hit = default;
        var found = false;
        foreach (var c in Colliders2D)
        {
            if (!CanBeHit(c, layers) || !c.Raycast(ray, length, out var next)) continue;
            if (found && !IsInFront(c, next.Distance, hit)) continue;
            hit = next;
            found = true;
            length = next.Distance;
        }
        return found;
    }

    /// <summary>Finds the nearest 2D collider along a line in the plane.</summary>
    public static bool Raycast(Vector2 origin, Vector2 direction, out RayHit2D hit, float length = float.PositiveInfinity,
        int layers = AllLayers)
    {
        var all = RaycastAll(origin, direction, length, layers);
        hit = all.Count > 0 ? all[0] : default;
        return all.Count > 0;
    }

    /// <summary>Finds all 2D colliders along a line in the plane, the nearest first.</summary>
    public static List<RayHit2D> RaycastAll(Vector2 origin, Vector2 direction, float length = float.PositiveInfinity,
        int layers = AllLayers)
    {
        List<RayHit2D> hits = [];
        foreach (var c in Colliders2D)
            if (CanBeHit(c, layers) && c.Raycast(origin, direction, length, out var hit)) hits.Add(hit);
        hits.Sort(NearestFirst);
        return hits;
    }

    /// <summary>Finds the 2D colliders at a point. The list begins with the collider that is drawn on top.</summary>
    public static List<Collider2D> At(Vector2 point, int layers = AllLayers)
    {
        var found = Colliders2D.FindAll(c => CanBeHit(c, layers) && c.Contains(point));
        found.Sort(TopFirst);
        return found;
    }

    internal static void BeginSteps() => Simulation2D.BeginSteps();

    internal static void Step(float seconds)
    {
        Simulation2D.Step(seconds);
        BallisticBody.StepAll(seconds);
    }

    /// <summary>
    /// Shows the bodies between their places before and after the latest step, so that they move smoothly when frames come more often than
    /// steps. The share goes from 0 for the place before the step to 1 for the place after it.
    /// </summary>
    internal static void ShowBodies(float share) => Simulation2D.ShowBodies(share);

    /// <summary>The nearer collider is in front. At the same distance, the collider that is drawn later is in front.</summary>
    private static bool IsInFront(Component collider, float distance, in RayHit earlier)
    {
        if (distance != earlier.Distance) return distance < earlier.Distance;
        Component other = earlier.Collider != null ? earlier.Collider : earlier.Collider2D!;
        return SceneOrder.IsAbove(collider, other);
    }

    private static int NearestFirst(RayHit2D a, RayHit2D b)
    {
        if (a.Distance == b.Distance) return TopFirst(a.Collider, b.Collider);
        return a.Distance.CompareTo(b.Distance);
    }

    private static int TopFirst(Component a, Component b)
    {
        if (a == b) return 0;
        return SceneOrder.IsAbove(a, b) ? -1 : 1;
    }

    /// <summary>A part of a composite is never found itself, because the composite is found instead.</summary>
    private static bool CanBeHit(Collider2D c, int layers) => c.Composite == null && CanBeHit((Component)c, layers);
    private static bool CanBeHit(Component c, int layers) => !c.IsMarked && Layers.IsIn(layers, c.SceneObject.Layer);
}
