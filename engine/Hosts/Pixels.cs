namespace Kelvo.Engine;

/// <summary>Where on the screen an object is.</summary>
internal static class Pixels
{
    public static Vector2 Of(SceneObject o)
    {
        var camera = Search.ByTag("MainCamera")?.Transform;
        var local = camera == null ? o.Transform.Position : camera.InverseTransformPoint(o.Transform.Position);
        var scale = Screen.Height / 1536f;
        return new Vector2(Screen.Width / 2f + local.x * scale, Screen.Height / 2f + local.y * scale);
    }
}
