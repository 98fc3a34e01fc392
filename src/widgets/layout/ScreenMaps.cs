using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Holds a value for each shape of screen. A shape without a value of its own gets the value for AspectOthers.</summary>
public abstract class ScreenMap<T> : SerializableDictionaryBase<VornAppAspectRatio, T>
{
    public T? For(VornAppAspectRatio screen) =>
        TryGetValue(screen, out var own) ? own : this.GetValueOrDefault(VornAppAspectRatio.AspectOthers);

    /// <summary>
    /// Makes the map if it is null. If the map has no value for AspectOthers, adds <paramref name="others"/> as this value.
    /// </summary>
    public static TMap WithOthers<TMap>(ref TMap? map, T others) where TMap : ScreenMap<T>, new()
    {
        map ??= [];
        map.TryAdd(VornAppAspectRatio.AspectOthers, others);
        return map;
    }
}

public sealed class VornAppAspectRatioAndVector3Dictionary : ScreenMap<Vector3>;

public sealed class VornAppAspectRatioAndBoundsDictionary : ScreenMap<Bounds>;

public sealed class VornAppAspectRatioAndFloatDictionary : ScreenMap<float>;
