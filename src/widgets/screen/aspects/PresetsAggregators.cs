using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Finds all presets on its object and below it, so that they can be set up together. The search happens only once.</summary>
public abstract class PresetsAggregator<T> : Script where T : class
{
    /// <summary>If true, the aggregator sets up its presets by itself. If false, other code calls Setup.</summary>
    public bool AutoSetup;

    private T[]? presets;

    protected void ForEach(Action<T> action)
    {
        presets ??= GetComponentsInChildren<T>(includeInactive: true);
        foreach (var preset in presets)
        {
            var isDestroyed = preset is EngineObject { Alive: false };
            if (!isDestroyed) action(preset);
        }
    }
}

/// <summary>Places the objects below it for the shape of the screen.</summary>
public sealed class AspectRatioPresetsAggregator : PresetsAggregator<IAspectRatioPreset>
{
    [Inject(Optional = true)] private IAspectRatioCalculator? aspectRatioCalculator;
    private bool followsScreen;

    public AspectRatioType Aspect
    {
        get
        {
            // An object gets its injected fields when it is first active, but other code can call Setup earlier.
            aspectRatioCalculator ??= Context.TryResolve<IAspectRatioCalculator>();
            return aspectRatioCalculator?.GetAspectRatio() ?? AspectRatioType.AspectDefault;
        }
    }

    /// <summary>Sets up the presets for the present shape of the screen, and again whenever the window changes.</summary>
    public void Setup()
    {
        followsScreen = true;
        Place(Aspect);
    }

    /// <summary>Sets up the presets for the given shape. They stay like this when the window changes.</summary>
    public void Setup(AspectRatioType type)
    {
        followsScreen = false;
        Place(type);
    }

    public void Save(AspectRatioType type) => ForEach(preset => preset.Save(type));

    protected override void OnWake()
    {
        Screen.Resized += Follow;
        // Other code may have called Setup while the object was still hidden, and the window may have changed since then.
        if (AutoSetup || followsScreen) Setup();
    }

    protected override void OnDestroy() => Screen.Resized -= Follow;

    private void Place(AspectRatioType type) => ForEach(preset => preset.Setup(type));

    private void Follow()
    {
        if (followsScreen) Setup();
    }
}
