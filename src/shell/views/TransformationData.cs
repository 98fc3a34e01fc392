using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>A transform, with the local position and scale that <see cref="Apply"/> gives it.</summary>
public sealed class TransformationData
{
    public Transform? Transform;

    /// <summary>Without a scale or a position, the transform keeps its own.</summary>
    public Vector3? TargetScale, TargetPosition;

    public TransformationData() { }

    /// <summary>Stores the present position and scale of the transform. A button that still grows counts with its full scale.</summary>
    public TransformationData(Transform transform)
        : this(transform, transform.FullScale(), transform.LocalPosition) { }

    public TransformationData(Transform transform, Vector3 targetScale, Vector3 targetPosition)
    {
        Transform = transform;
        TargetScale = targetScale;
        TargetPosition = targetPosition;
    }

    public void Apply()
    {
        if (!Transform) return;
        Transform.LocalScale = TargetScale ?? Transform.LocalScale;
        Transform.LocalPosition = TargetPosition ?? Transform.LocalPosition;
    }
}
