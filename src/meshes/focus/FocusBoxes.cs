using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Measures the world boxes around the objects that a camera flight shows, and around the banners on the screen.</summary>
internal static class FocusBoxes
{
    /// <summary>A renderer with a smaller x or y extent counts as empty, so the box around the objects leaves it out.</summary>
    private const float LeastExtent = 0.3f;

    public static Bounds? OfObjects(List<SceneObject?> objects, bool withChildren, bool cutCorners) => Join(
        from part in objects
        where part
        from renderer in withChildren ? part.GetComponentsInChildren<Renderer>() : part.GetComponents<Renderer>()
        let box = renderer.Bounds
        where box.extents is { x: >= LeastExtent, y: >= LeastExtent }
        select cutCorners ? CutCornersOnRotatedBounds(box, renderer.Transform.EulerAngles.z) : box);

    public static Bounds? OfBanners(List<SceneObject?> banners) => Join(
        from banner in banners
        where banner
        from box in BoxesOfBanner(banner)
        select box);

    private static IEnumerable<Bounds> BoxesOfBanner(SceneObject banner)
    {
        var renderers = banner.GetComponentsInChildren<Renderer>();
        if (renderers.Length > 0) return renderers.Select(renderer => renderer.Bounds);
        // An interface element without renderers still covers the area of its rectangles.
        if (banner.Transform is not Rectangle) return [];
        return banner.GetComponentsInChildren<Rectangle>()
            .Select(element => new Bounds(element.Rect.Center, element.Rect.Size).Transformed(element.LocalToWorld));
    }

    /// <summary>
    /// Roughly estimates the box that a turned picture had before the turn, for old scenes. It can be larger than the given box.
    /// </summary>
    private static Bounds CutCornersOnRotatedBounds(Bounds box, float degrees)
    {
        var turn = Mathf.PingPong(degrees, 90);
        // The sides of a picture that is turned by 90 degrees are upright again, so its slant is 0.
        var slant = Math.Min(turn, 90 - turn);
        // The weight is 0 without a slant, and a sixth for a slant of 45 degrees.
        var weight = slant / 45 / 6;
        var x = box.extents.x;
        var y = box.extents.y;
        // First the longer side becomes longer, according to the weight.
        if (x > y) x *= Mathf.Lerp(1, x / y, weight);
        else y *= Mathf.Lerp(1, y / x, weight);
        // Then width and height are mixed: half and half at 45 degrees, and at 90 degrees they are swapped.
        var swap = turn / 90;
        return box with { extents = new(Mathf.Lerp(x, y, swap), Mathf.Lerp(y, x, swap), box.extents.z) };
    }

    private static Bounds? Join(IEnumerable<Bounds> boxes)
    {
        Bounds? all = null;
        foreach (var box in boxes.Where(box => box.Size != Vector3.Zero))
        {
            var before = all ?? box;
            all = Bounds.MinMax(Vector3.Min(box.Min, before.Min), Vector3.Max(box.Max, before.Max));
        }
        return all;
    }
}
