using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public interface IAspectRatioPreset
{
    PresetData UiPresetsData { get; }
    void Setup(AspectRatioType type);
    void Save(AspectRatioType type);
}

/// <summary>
/// Stores where its object stands on each shape of screen, and moves the object there. An <see cref="AspectRatioPresetsAggregator"/> on a
/// parent object calls <see cref="Setup"/>.
/// </summary>
public sealed class AspectRatioPreset : Script, IAspectRatioPreset
{
    public PresetData UiPresetsData { get; set; } = [];
    public bool IgnorePosition, IgnoreRotation, IgnoreScale;

    private AspectRatioType appliedAspect;

    [Inject(Optional = true)] private IAspectsRangesData? aspectsRangesData;

    /// <summary>The shape for which the object was last placed.</summary>
    public AspectRatioType AppliedAspect => appliedAspect;

    // An object gets its injected fields when it is first active, but it can be set up earlier.
    private IAspectsRangesData? Ranges => aspectsRangesData ??= Context.TryResolve<IAspectsRangesData>();

    public void Setup(AspectRatioType type) => ApplyPreset(UiPresetsData.ContainsKey(type) ? type : GetClosestAspect(type));

    public void ApplyPreset(AspectRatioType type)
    {
        if (!UiPresetsData.ContainsKey(type)) return;
        // Only before the first change does the object still have its own values. The presets keep them, also in a copy of the object.
        UiPresetsData.FillGaps(Transform);
        var place = UiPresetsData[type];
        if (!IgnorePosition && place.Position is { } position) Transform.LocalPosition = position;
        if (!IgnoreRotation && place.Rotation is { } rotation) Transform.LocalEulerAngles = rotation;
        if (!IgnoreScale && place.Scale is { } scale) Transform.FitScale(scale);
        appliedAspect = type;
    }

    /// <summary>Stores the object's present position, rotation and scale for this shape of screen.</summary>
    public void Save(AspectRatioType type) => UiPresetsData[type] = Transform;

    public AspectRatioType GetClosestAspect(AspectRatioType target)
    {
        if (Ranges is not { } ranges) return AspectRatioType.AspectDefault;
        if (ranges.PhonesGroup.Contains(target)) return PickClosestAvailableFromTop(ranges.PhonesGroup, target);
        return PickClosestAvailableFromTop(ranges.TabletsGroup, target);
    }

    /// <summary>Goes through the group backwards from the target, and gives the first shape for which this preset stores a place.</summary>
    public AspectRatioType PickClosestAvailableFromTop(List<AspectRatioType> group, AspectRatioType target)
    {
        for (var i = group.IndexOf(target) - 1; i >= 0; i--)
            if (UiPresetsData.ContainsKey(group[i])) return group[i];
        return AspectRatioType.AspectDefault;
    }
}
