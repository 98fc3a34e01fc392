using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The position, rotation and scale of an object, relative to its parent. For what is left out, the object keeps its own value.
/// </summary>
public sealed class TransformWrapper
{
    public Vector3? Position, Rotation, Scale;

    public TransformWrapper() { }

    public TransformWrapper(Vector3 position, Vector3 rotation, Vector3 scale)
    {
        Position = position;
        Rotation = rotation;
        Scale = scale;
    }

    public static implicit operator TransformWrapper(Transform t) => new(t.LocalPosition, t.LocalEulerAngles, t.LocalScale);
}

public sealed class PresetData : SerializableDictionaryBase<AspectRatioType, TransformWrapper>;

public sealed class AspectBasedOffset : SerializableDictionaryBase<AspectRatioType, float>;
