using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>The world boxes that a camera flight frames or keeps clear of; null where nothing counts.</summary>
internal static class FocusBoxes
{
    private const float LeastExtent = 0.3f;

    public static Bounds? OfObjects(List<SceneObject?> objects, bool withChildren, bool cutCorners) => Join(
        from part in objects
        where part
        from renderer in withChildren ? part.GetComponentsInChildren<Renderer>() : part.GetComponents<Renderer>()
        let box = renderer.Bounds
        where box.extents is { x: >= LeastExtent, y: >= LeastExtent }
        select cutCorners ? CutCornersOnRotatedBounds(box, renderer.Transform.EulerAngles.z) : box);

    public static Bounds? OfBanners(List<SceneObject?> banners) => Join(banners.Where(banner => banner).SelectMany(BoxesOfBanner!));

    private static IEnumerable<Bounds> BoxesOfBanner(SceneObject banner)
    {
        if (banner.GetComponentsInChildren<Renderer>() is [_, ..] renderers) return renderers.Select(renderer => renderer.Bounds);
        if (banner.Transform is not Rectangle) return [];
        return banner.GetComponentsInChildren<Rectangle>()
            .Select(element => new Bounds(element.Rect.Center, element.Rect.Size).Transformed(element.LocalToWorld));
    }

    /// <summary>The box of a turned picture has empty corners; this brings it closer to the shape.</summary>
    private static Bounds CutCornersOnRotatedBounds(Bounds box, float degrees)
    {
        var turn = Mathf.PingPong(degrees, 90);
        // It is 0 at right angles, and greatest at 45 degrees: a sixth.
        var stretch = Mathf.PingPong(turn, 45) / 270;
        var x = box.extents.x;
        var y = box.extents.y;
        if (x > y) x *= Mathf.Lerp(1, x / y, stretch);
        else y *= Mathf.Lerp(1, y / x, stretch);
        return box with { extents = new(Mathf.Lerp(x, y, turn / 90), Mathf.Lerp(y, x, turn / 90), box.extents.z) };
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
