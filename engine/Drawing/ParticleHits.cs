namespace Kelvo.Engine;

/// <summary>Finds the object whose collider covers a place in x and y. Depth does not count.</summary>
internal static class ParticleHits
{
    private const float FarAway = 1e5f;

    public static SceneObject? At(Vector3 place, int layers)
    {
        foreach (var c in Physics.Colliders2D)
            if (Counts(c, layers) && c.Contains(place)) return c.SceneObject;
        var ray = new Ray(place with { z = -FarAway }, Vector3.Forward);
        foreach (var c in Physics.Colliders)
            if (Counts(c, layers) && c.Raycast(ray, FarAway * 2, out _)) return c.SceneObject;
        return null;
    }

    private static bool Counts(Component c, int layers) => c.Steps && Layers.IsIn(layers, c.SceneObject.Layer);
}
