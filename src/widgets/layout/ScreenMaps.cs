using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>A value for each screen class; AspectOthers serves those without one.</summary>
public abstract class ScreenMap<T> : SerializableDictionaryBase<VornAppAspectRatio, T>
{
    public T? For(VornAppAspectRatio screen) =>
        TryGetValue(screen, out var own) ? own : this.GetValueOrDefault(VornAppAspectRatio.AspectOthers);

    /// <summary>The map itself, made when missing, with a value for other screens.</summary>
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
