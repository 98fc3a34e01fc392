namespace Kelvo.Engine;

/// <summary>Where on the screen an object is.</summary>
internal static class Pixels
{
    /// <summary>The middle of what the object shows, else its own place, as the main camera sees it.</summary>
    public static Vector2 Of(SceneObject o)
    {
        var place = o.GetComponent<Renderer>() is { } shown ? shown.Bounds.center : o.Transform.Position;
        return Camera.Main is { } camera ? camera.WorldToScreen(place) : place;
    }
}
