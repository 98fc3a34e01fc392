using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Where a transform is to go, below its parent.</summary>
public sealed class TransformationData(Transform transform, Vector3 targetScale, Vector3 targetPosition)
{
    public TransformationData(Transform transform) : this(transform, transform.LocalScale, transform.LocalPosition) { }

    public Transform Transform => transform;
    public Vector3 TargetScale { get; set; } = targetScale;
    public Vector3 TargetPosition { get; set; } = targetPosition;
}
