namespace Kelvo.Engine;

/// <summary>Finds out where on the screen an object is.</summary>
internal static class Pixels
{
    private const int Steps = 6;

    /// <summary>Points inside a box that reaches from −1 to 1, the middle first.</summary>
    private static readonly Vector2[] Grid =
    [
        .. from x in Enumerable.Range(-Steps, 2 * Steps + 1)
           from y in Enumerable.Range(-Steps, 2 * Steps + 1)
           orderby x * x + y * y
           select new Vector2(x, y) / (Steps + 0.5f),
    ];

    /// <summary>The middle of what the object shows, else its own place, as its canvas or the main camera shows it.</summary>
    public static Vector2 Of(SceneObject o)
    {
        var middle = o.GetComponent<Renderer>()?.Bounds.center;
        return Of(o, middle ?? o.Transform.Position);
    }

    /// <summary>A point of the world, as the camera that shows the object sees it.</summary>
    public static Vector2 Of(SceneObject o, Vector3 place) => EyeOf(o) is { } camera ? camera.WorldToScreen(place) : place;

    /// <summary>The box of the object's collider, else of what it shows, else its place alone.</summary>
    public static Bounds Area(SceneObject o)
    {
        if (o.GetComponent<TouchArea>() is { Enabled: true } area) return BoxOf(area);
        return o.GetComponent<Renderer>()?.Bounds ?? new(o.Transform.Position, Vector3.Zero);
    }

    /// <summary>A pixel in the window where a press meets the object's collider, else a descendant's; null when there is none.</summary>
    public static Vector2? Uncovered(SceneObject o)
    {
        if (EyeOf(o) is not { } camera) return null;
        foreach (var area in o.GetComponentsInChildren<TouchArea>().Where(a => a.Enabled))
        {
            var box = BoxOf(area);
            foreach (var point in Grid)
            {
                Vector2 pixel = camera.WorldToScreen(box.center + new Vector3(box.extents.x * point.x, box.extents.y * point.y));
                if (InWindow(pixel) && Meets(camera, pixel, area)) return pixel;
            }
        }
        return null;
    }

    public static bool InWindow(Vector2 pixel) => pixel.x >= 0 && pixel.y >= 0 && pixel.x <= Screen.Width && pixel.y <= Screen.Height;

    private static bool Meets(Camera camera, Vector2 pixel, TouchArea area) =>
        Physics.Raycast(camera.ScreenRay(pixel), out var hit, layers: camera.CullingMask) && hit.SceneObject == area.SceneObject;

    private static Bounds BoxOf(TouchArea area) => area is Collider collider ? collider.Bounds : ((Collider2D)area).Bounds;

    private static Camera? EyeOf(SceneObject o)
    {
        // Ordering the renderers also tells each one its canvas.
        RendererList.Order();
        if (o.GetComponent<Renderer>()?.Canvas?.Eye is { } eye) return eye;
        if (Camera.Main is { } main && Sees(main)) return main;
        return Camera.All.LastOrDefault(Sees) ?? Camera.Main;

        bool Sees(Camera camera) => !camera.TargetTexture && (camera.CullingMask & (1 << o.Layer)) != 0;
    }
}
