namespace Kelvo.Engine;

/// <summary>Where on the screen an object is.</summary>
internal static class Pixels
{
    /// <summary>The middle of what the object shows, else its own place, as its canvas or the main camera shows it.</summary>
    public static Vector2 Of(SceneObject o)
    {
        var shown = o.GetComponent<Renderer>();
        var place = shown ? shown.Bounds.center : o.Transform.Position;
        RendererList.Order();
        return (shown?.Canvas?.Eye ?? Camera.Main) is { } camera ? camera.WorldToScreen(place) : place;
    }
}
