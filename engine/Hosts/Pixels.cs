namespace Kelvo.Engine;

/// <summary>Finds out where on the screen an object is.</summary>
internal static class Pixels
{
    private const int Steps = 6;

    /// <summary>
    /// Points inside a box that reaches from −1 to 1, the middle first. The extra half step keeps the outermost points off the box's edge.
    /// </summary>
    private static readonly Vector2[] Grid =
    [
        .. from x in Enumerable.Range(-Steps, 2 * Steps + 1)
           from y in Enumerable.Range(-Steps, 2 * Steps + 1)
           orderby x * x + y * y
           select new Vector2(x, y) / (Steps + 0.5f),
    ];

    /// <summary>Returns the pixel at the middle of the object's renderer. Without a renderer, the object's position counts.</summary>
    public static Vector2 Of(SceneObject o)
    {
        var middle = o.GetComponent<Renderer>()?.Bounds.center;
        return Of(o, middle ?? o.Transform.Position);
    }

    /// <summary>
    /// Returns the pixel at which the camera that shows the object sees a point of the world. Without any camera, one unit of the world is
    /// one pixel.
    /// </summary>
    public static Vector2 Of(SceneObject o, Vector3 place) => EyeOf(o) is { } camera ? camera.WorldToScreen(place) : place;

    /// <summary>
    /// Returns the box of the object's collider. Without a collider it is the box of the renderer, and without a renderer an empty box at
    /// the object's position.
    /// </summary>
    public static Bounds Area(SceneObject o)
    {
        if (o.GetComponent<TouchArea>() is { Enabled: true } area) return BoxOf(area);
        return o.GetComponent<Renderer>()?.Bounds ?? new(o.Transform.Position, Vector3.Zero);
    }

    /// <summary>
    /// Returns a pixel of the window where a press hits the collider of the object or of a descendant. Returns null when no such pixel
    /// is found.
    /// </summary>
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
        // Renderer.Canvas is only up to date after the renderers have been ordered.
        RendererList.Order();
        if (o.GetComponent<Renderer>()?.Canvas?.Eye is { } eye) return eye;
        if (Camera.Main is { } main && Sees(main)) return main;
        // The last camera draws over all others.
        return Camera.All.LastOrDefault(Sees) ?? Camera.Main;

        bool Sees(Camera camera) => !camera.TargetTexture && Layers.IsIn(camera.CullingMask, o.Layer);
    }
}
