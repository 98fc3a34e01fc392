using Kelvo.Engine;

namespace Kelvo.ToolKit.Constraints;

/// <summary>An imitator repeats its targets' local movement; a child moves as if it hung below them.</summary>
public enum RelationType { None = 0, Imitator = 1, Child = 2 }

/// <summary>
/// Poses its object as its rest pose plus a weighted blend of what its targets do. The scene stores how the object and its targets rest, or
/// code saves it.
/// </summary>
public sealed class FollowerConstraint : Script
{
    public RelationType RelationType;
    public bool UpdatePosition = true, UpdateRotation = true, UpdateScale = true;

    /// <summary>
    /// Counts the turns of the targets. A follower with a partial weight then keeps its direction when a target turns by more than 180
    /// degrees.
    /// </summary>
    public bool SmoothRotation = true;
    public float TotalWeight = 1, PositionWeight = 1, RotationWeight = 1, ScaleWeight = 1;
    public List<TargetInfo> TargetInfos = [];
    public Vector3 InitialPosition;
    public Quaternion InitialRotation = Quaternion.Identity;
    public Vector3 InitialScale = Vector3.One;

    // Cloning an object copies a private field only if the field is [Authored]. The clone goes on with the turns that were counted.
    [Authored] private List<PoseState> poseStates = [];

    public Transform CachedTransform => Transform;
    public Matrix4 InitialMatrix => Matrix4.TRS(InitialPosition, InitialRotation, InitialScale);
    public Matrix4 InitialMatrixWorld => Transform.Parent is { } parent ? parent.LocalToWorld * InitialMatrix : InitialMatrix;
    public bool IsDriven => TargetInfos.Count > 0 && RelationType != RelationType.None && (UpdatePosition || UpdateRotation || UpdateScale);

    /// <summary>True while the follower poses its object anew in every frame.</summary>
    private bool IsFollowing => IsDriven && IsActiveAndEnabled;

    internal LocalPose Initial => new(InitialPosition, InitialRotation, InitialScale);

    public void SavePose() => (InitialPosition, InitialRotation, InitialScale) = LocalPose.Of(Transform);

    /// <summary>Saves where a target rests now. Its turns count from there.</summary>
    public void SavePose(int index)
    {
        TargetInfos.ElementAtOrDefault(index)?.Save(Transform);
        ForgetTurns(index);
    }

    /// <summary>Goes back to the rest pose. An active follower then stays there, because it loses its weight.</summary>
    public void SnapPose()
    {
        Initial.ApplyTo(Transform);
        if (IsFollowing) TotalWeight = 0;
    }

    /// <summary>Attaches fully to one target. An imitator and its target first go back to their rest poses.</summary>
    public void SnapPose(int index)
    {
        if (RelationType == RelationType.None || TargetInfos.ElementAtOrDefault(index) is not { } info) return;
        if (RelationType == RelationType.Imitator && info.Target)
        {
            info.Saved.ApplyTo(info.Target);
            ForgetTurns(index);
        }
        var pose = RelationType == RelationType.Child ? info.GetChildPose(Transform.Parent) : Initial;
        pose.ApplyTo(Transform);
        if (!IsFollowing) return;
        TotalWeight = 1;
        PositionWeight = 1;
        RotationWeight = 1;
        ScaleWeight = 1;
        foreach (var other in TargetInfos) other.TotalWeight = 0;
        info.SetFullWeight();
    }

    protected override void OnFollow()
    {
        // The turns of the targets are counted even while the follower updates nothing.
        UpdateSmoothRotation();
        if (!IsDriven) return;
        var blend = new Accumulator(this);
        for (var i = 0; i < TargetInfos.Count; i++)
        {
            var info = TargetInfos[i];
            if (info.Target == Transform) continue;
            var hasInfluence = blend.SetWeights(info);
            if (!hasInfluence) continue;
            if (SmoothRotation) blend.Add(poseStates[i]);
            else blend.Add(info.GetRelativePose(this));
        }
        blend.Apply();
    }

    private void ForgetTurns(int index) => poseStates.ElementAtOrDefault(index)?.ForgetTurns();

    private void UpdateSmoothRotation()
    {
        var count = SmoothRotation ? TargetInfos.Count : 0;
        if (poseStates.Count > count) poseStates.RemoveRange(count, poseStates.Count - count);
        while (poseStates.Count < count) poseStates.Add(new());
        for (var i = 0; i < count; i++) poseStates[i].Update(TargetInfos[i].Target, RelationType, TargetInfos[i].GetRelativePose(this));
    }
}
