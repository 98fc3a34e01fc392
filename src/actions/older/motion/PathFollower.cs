using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Takes some objects aboard once it is enabled, and drives along the scene's path; disabling hands its children to another parent.
/// </summary>
public sealed class PathFollower : Script
{
    private const float BoardingSeconds = 1;

    public Transform? parent;
    public Transform?[] children = [];

    /// <summary>The way from where each passenger stands to its seat, in the world.</summary>
    public Vector3 fierPos = new(-822, 60, 0);
    public PathEnd endOfPathInstruction;
    public float speed = 5;

    private BezierPath? path;
    private float travelled;

    protected override void OnWake()
    {
        path = Search.First<BezierPath>();
        Enabled = false;
    }

    protected override void OnEnable()
    {
        travelled = 0;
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
        Transform.Position = path.PointAtDistance(travelled, endOfPathInstruction);
        Transform.Rotation = path.RotationAtDistance(travelled, endOfPathInstruction);
    }

    protected override void OnDisable()
    {
        Tweens.Stop(this);

        // An object that is being destroyed takes its children with it.
        if (SceneObject.IsMarked) return;
        foreach (var child in Transform.Children)
        {
            // A destroyed parent counts as none.
            child.SetParent(parent ? parent : null);
            child.LocalPosition = Vector3.Zero;
            child.LocalRotation = Quaternion.Identity;
        }
    }
}
