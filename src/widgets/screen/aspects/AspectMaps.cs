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

public sealed class PresetData : SerializableDictionaryBase<AspectRatioType, TransformWrapper>
{
    /// <summary>
    /// Fills in the object's own values where one shape has a value and another leaves it out. What all shapes leave out stays empty, so
    /// that other code can move, turn or scale the object.
    /// </summary>
    public void FillGaps(TransformWrapper own)
    {
        var hasPosition = Values.Any(place => place?.Position != null);
        var hasRotation = Values.Any(place => place?.Rotation != null);
        var hasScale = Values.Any(place => place?.Scale != null);
        foreach (var shape in Keys.ToArray())
        {
            // A shape that a file names without any value is loaded as null.
            var place = this[shape] ??= new();
            if (hasPosition) place.Position ??= own.Position;
            if (hasRotation) place.Rotation ??= own.Rotation;
            if (hasScale) place.Scale ??= own.Scale;
        }
    }
}

public sealed class AspectBasedOffset : SerializableDictionaryBase<AspectRatioType, float>;
