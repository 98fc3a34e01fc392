using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// While <see cref="connectPosition"/> or <see cref="connectRotation"/> is set, each change of the distance or of the path places the
/// object on the path. When both are off again, the object goes back to where it was before.
/// </summary>
public sealed class AnimatePath : Script
{
    public BezierPath?[] pathComponents = [];
    public PathEnd endOfPathMode;
    public int pathIndex;

    /// <summary>The distance in world units, or in percent of the length with <see cref="normalize"/>.</summary>
    public float targetDistance;

    /// <summary>The degrees that are added to the direction of travel.</summary>
    public float defaultAngle;
    public bool connectPosition, connectRotation, normalize;

    /// <summary>Has no effect, but old scenes set it.</summary>
    public float pathLength;
    public Vector3 unconnectedPosition;
    public Quaternion unconnectedRotation;

    /// <summary>
    /// The distance and the path for which the object was placed last. Both are 0 at first, so an object with distance 0 on the first path
    /// is not placed until one of them changes.
    /// </summary>
    private float lastDistance;
    private int lastIndex;
    private bool lastFrameConnect;

    public bool Connect => connectPosition || connectRotation;

    protected override void OnLateUpdate()
    {
        if (Connect)
        {
            if (pathIndex < 0 || pathIndex >= pathComponents.Length) return;
            if (!lastFrameConnect)
            {
                unconnectedPosition = Transform.LocalPosition;
                unconnectedRotation = Transform.LocalRotation;
            }

            // Connecting alone does not move the object, for old scenes. The distance or the path must have changed too.
            var changed = pathIndex != lastIndex || !Mathf.Approximately(targetDistance, lastDistance);
            if (changed && pathComponents[pathIndex] is { Alive: true } path) PlaceOn(path);
        }
        else if (lastFrameConnect)
        {
            Transform.LocalPosition = unconnectedPosition;
            Transform.LocalRotation = unconnectedRotation;
        }
        lastFrameConnect = Connect;
    }

    private void PlaceOn(BezierPath path)
    {
        lastDistance = targetDistance;
        lastIndex = pathIndex;
        var distance = normalize ? targetDistance / 100 * path.Length : targetDistance;
        if (connectPosition) Transform.Position = path.PointAtDistance(distance, endOfPathMode) with { z = Transform.Position.z };
        if (!connectRotation) return;
        var heading = path.RotationAtDistance(distance, endOfPathMode) * Vector3.Forward;
        Transform.Rotation = Quaternion.Euler(0, 0, defaultAngle + Vector2.Heading(heading));
    }
}
