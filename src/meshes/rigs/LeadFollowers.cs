using Kelvo.Engine;
using Kelvo.ToolKit.Constraints;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A copy repeats the lead's local movement; a child moves in the world as if it hung below the lead.</summary>
public enum ConnectionType { None = 0, CopyMovement = 1, ConnectAsChild = 2 }

/// <summary>A lead, and the world and local matrices of lead and follower at rest.</summary>
public sealed class FollowData
{
    public Transform? leadTransform;
    public Matrix4 leadMatrixDefault, myMatrixDefault, leadLocalMatrixDefault, myLocalMatrixDefault;

    /// <summary>A matrix that was never set is all zeros, but the matrix of an object has a 1 in its last cell.</summary>
    internal bool IsSaved => myMatrixDefault.m33 != 0;

    internal void Save(Transform follower)
    {
        if (!leadTransform) return;
        leadMatrixDefault = WorldMatrix(leadTransform);
        myMatrixDefault = WorldMatrix(follower);
        leadLocalMatrixDefault = LocalPose.Of(leadTransform).Matrix;
        myLocalMatrixDefault = LocalPose.Of(follower).Matrix;
    }

    /// <summary>Below a panel that has yet to grow from scale 0, this is the matrix that the object will have in the grown panel.</summary>
    private static Matrix4 WorldMatrix(Transform t) => LocalPose.FullSizeMatrix(t.Parent) * LocalPose.Of(t).Matrix;
}

/// <summary>
/// Copies the movement of one lead, each channel by its weight. If a scene does not store where the object and its lead rest, they count as
/// resting when the object wakes, before any state machine moves something.
/// <para>
/// The result is only exact if the rig rests with all scales at 1, and with the lead turned about one axis at most, for old scenes.
/// </para>
/// </summary>
public abstract class LeadFollower : Script
{
    public ConnectionType connectionType;

    // With these first values, a follower copies only the scale of its lead.
    public float positionFollowWeight, rotationFollowWeight;
    public float scaleFollowWeight = 1;

    private protected abstract FollowData? Data { get; }
    private protected abstract FollowData[] Leads { get; }

    protected override void OnWake() => SaveMissing();

    // Code can set a lead only after it has added the component, which is after OnWake.
    protected override void OnStart() => SaveMissing();

    protected override void OnFollow()
    {
        if (Data is not { IsSaved: true } rest || rest.leadTransform is not { Alive: true } lead) return;
        var isChildOfLead = connectionType == ConnectionType.ConnectAsChild;
        if (isChildOfLead) ConnectAsParent(rest, lead.LocalToWorld);
        else if (connectionType == ConnectionType.CopyMovement) ConnectAsCopy(rest, LocalPose.Of(lead).Matrix);
    }

    private void SaveMissing()
    {
        foreach (var data in Leads)
            if (!data.IsSaved) data.Save(Transform);
    }

    private void ConnectAsCopy(FollowData rest, Matrix4 lead)
    {
        var way = lead.Position - rest.leadLocalMatrixDefault.Position;
        Transform.LocalPosition = rest.myLocalMatrixDefault.Position + way * positionFollowWeight;
        // Old rigs expect that CopyScale compares the local scale of the lead with the world scale that the lead had at rest.
        CopyScale(rest, lead);
        Transform.LocalRotation = Turned(rest.myLocalMatrixDefault, rest.leadLocalMatrixDefault, lead);
    }

    /// <summary>Moves the follower as if the lead were its parent.</summary>
    private void ConnectAsParent(FollowData rest, Matrix4 lead)
    {
        var home = rest.myMatrixDefault.Position;
        var turnBack = Quaternion.Euler(-ExtractRotation(rest.leadMatrixDefault));
        var offset = turnBack * (home - rest.leadMatrixDefault.Position);
        Transform.Position = Vector3.LerpUnclamped(home, lead.MultiplyPoint3x4(offset), positionFollowWeight);
        CopyScale(rest, lead);
        Transform.Rotation = Turned(rest.myMatrixDefault, rest.leadMatrixDefault, lead);
    }

    private void CopyScale(FollowData rest, in Matrix4 lead)
    {
        var scaleAtRest = ExtractScale(rest.myMatrixDefault);
        var growthOfLead = ExtractScale(lead).Div(ExtractScale(rest.leadMatrixDefault));
        var parentScale = Transform.Parent?.WorldScale ?? Vector3.One;
        var grownScale = scaleAtRest.Mul(growthOfLead).Div(parentScale);
        if (!LocalPose.IsFinite(grownScale)) return;
        // Old rigs expect that a partial weight mixes a world scale with a local scale.
        Transform.LocalScale = Vector3.LerpUnclamped(scaleAtRest, grownScale, scaleFollowWeight);
    }

    // With a partial weight the follower jumps when the lead passes 0 degrees, because the angles then change by 360.
    private Quaternion Turned(in Matrix4 own, in Matrix4 leadAtRest, in Matrix4 lead) =>
        Quaternion.Euler(ExtractRotation(own) + (ExtractRotation(lead) - ExtractRotation(leadAtRest)) * rotationFollowWeight);

    private static Vector3 ExtractRotation(in Matrix4 m) => Quaternion.LookRotation(LocalPose.ForwardOf(m), m.GetColumn(1)).EulerAngles;
    private static Vector3 ExtractScale(in Matrix4 m) => new(m.GetColumn(0).Magnitude, m.GetColumn(1).Magnitude, m.GetColumn(2).Magnitude);
}

public sealed class Follower : LeadFollower
{
    private readonly FollowData data = new();

    [Authored] public Transform? leadTransform { get => data.leadTransform; set => data.leadTransform = value; }
    [Authored] public Matrix4 leadMatrixDefault { get => data.leadMatrixDefault; set => data.leadMatrixDefault = value; }
    [Authored] public Matrix4 myMatrixDefault { get => data.myMatrixDefault; set => data.myMatrixDefault = value; }
    [Authored] public Matrix4 leadLocalMatrixDefault { get => data.leadLocalMatrixDefault; set => data.leadLocalMatrixDefault = value; }
    [Authored] public Matrix4 myLocalMatrixDefault { get => data.myLocalMatrixDefault; set => data.myLocalMatrixDefault = value; }

    private protected override FollowData Data => data;
    private protected override FollowData[] Leads => [data];

    public void SavePositions() => data.Save(Transform);
}
