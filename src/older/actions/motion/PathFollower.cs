using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// When this script is enabled, its object takes passengers aboard and drives along the scene's path. When the script is disabled, all
/// passengers go to the pivot of another parent.
/// </summary>
public sealed class PathFollower : Script
{
    private const float BoardingSeconds = 1;

    /// <summary>The parent of the passengers after the ride.</summary>
    public Transform? parent;

    /// <summary>The passengers.</summary>
    public Transform?[] children = [];

    /// <summary>The distance in the world from each passenger's place to its seat.</summary>
    public Vector3 fierPos = new(-822, 60, 0);
    public PathEnd endOfPathInstruction;
    public float speed = 5;

    private BezierPath? path;
    private float travelled;

    /// <summary>Where the latest ride began and where it ended.</summary>
    private (Vector3 place, Quaternion rotation)? platform, terminus;

    /// <summary>Where this object stands in its parent's space.</summary>
    private (Vector3 place, Quaternion rotation) Stand
    {
        get => (Transform.LocalPosition, Transform.LocalRotation);
        set => (Transform.LocalPosition, Transform.LocalRotation) = value;
    }

    protected override void OnWake()
    {
        path = Search.First<BezierPath>();

        // The ride begins only when other code enables this script.
        Enabled = false;
    }

    protected override void OnEnable()
    {
        travelled = 0;

        // A ride begins where the one before began. Otherwise, the seats would be left behind by the length of the ride before. If other
        // code has moved this object since then, the ride begins at the new place.
        if (platform is { } start && Stand == terminus) Stand = start;
        platform = Stand;
        if (path) FaceAlong(path);
        foreach (var child in children)
        {
            if (!child) continue;
            child.SetParent(Transform);
            child.MoveLocalTo(Transform.InverseTransformPoint(child.Position + fierPos), BoardingSeconds).With(Ease.Linear).As(this);
        }
    }

    protected override void OnFixedUpdate()
    {
        if (!path) return;
        travelled += speed * Time.Delta;
        Transform.CarryTo(path.PointAtDistance(travelled, endOfPathInstruction));
        Transform.Rotation = path.RotationAtDistance(travelled, endOfPathInstruction);
    }

    protected override void OnDisable()
    {
        Tweens.Stop(this);
        terminus = Stand;

        // If this object is being destroyed, the passengers are destroyed too and need no new parent.
        if (SceneObject.IsMarked) return;

        // All children go to the new parent, even those that are no passengers.
        foreach (var child in Transform.Children)
        {
            // If the new parent has been destroyed, the passengers become roots of the scene.
            child.SetParent(parent ? parent : null);
            child.LocalPosition = Vector3.Zero;
            child.LocalRotation = Quaternion.Identity;
        }
    }

    /// <summary>
    /// If the path leads to the right or left, turns to that side before anyone boards. Otherwise, the first step along the path would turn
    /// the passengers too, and the camera would see only their edges.
    /// </summary>
    private void FaceAlong(BezierPath way)
    {
        var ahead = way.RotationAtDistance(0, endOfPathInstruction) * Vector3.Forward;
        if (MathF.Abs(ahead.z) > 0.001f) return;
        // A path that begins straight up or down counts as leading to the right.
        var side = ahead.x < -0.01f ? -1 : 1;
        Transform.Rotation = Quaternion.LookRotation(new Vector3(side, 0), new Vector3(0, side));
    }
}
