/*
 * Clones a prefab at a point in the world and has the engine destroy the clone after a delay, so
 * callers clean up nothing.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows a short burst of little stars.</summary>
public static class Sparkles
{
    public const string Template = "Prefabs/Games/Sparkles";

    private const float Seconds = 1.2f, InFront = 300;

    public static void At(SceneObject? target)
    {
        if (target) At(target.Transform.Position);
    }

    public static void At(Vector3 point)
    {
        if (Assets.Load<SceneObject>(Template) is not { } template) return;
        // A smaller z is nearer to the camera, so a point at z 0 gets its burst at z -300.
        var burst = EngineObject.Clone(template, point with { z = point.z - InFront }, template.Transform.Rotation);
        EngineObject.Destroy(burst, Seconds);
    }
}
