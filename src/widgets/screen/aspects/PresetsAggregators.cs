using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Reaches all presets on its object and below; they are looked up once.</summary>
public abstract class PresetsAggregator<T> : Script where T : class
{
    /// <summary>The aggregator then sets its presets up by itself.</summary>
    public bool AutoSetup;

    private T[]? presets;

    protected void ForEach<TArgument>(TArgument argument, Action<T, TArgument> action)
    {
        presets ??= GetComponentsInChildren<T>(includeInactive: true);
        foreach (var preset in presets)
            if (preset is not EngineObject { Alive: false }) action(preset, argument);
    }
}

/// <summary>Puts what lies below where the screen's shape wants it, also when the window changes.</summary>
public sealed class AspectRatioPresetsAggregator : PresetsAggregator<IAspectRatioPreset>
{
    [Inject(Optional = true)] private IAspectRatioCalculator? aspectRatioCalculator;
    private bool followsScreen;

    public AspectRatioType Aspect
    {
        get
        {
            aspectRatioCalculator ??= Context.TryResolve<IAspectRatioCalculator>();
            return aspectRatioCalculator?.GetAspectRatio() ?? AspectRatioType.AspectDefault;
        }
    }

    /// <summary>Sets up for the screen as it is, from now on.</summary>
    public void Setup()
    {
        Setup(Aspect);
        followsScreen = true;
    }

    /// <summary>Sets up for this shape, whatever the window does.</summary>
    public void Setup(AspectRatioType type)
    {
        followsScreen = false;
        ForEach(type, static (preset, type) => preset.Setup(type));
    }

    public void Save(AspectRatioType type) => ForEach(type, static (preset, type) => preset.Save(type));

    protected override void OnWake()
    {
        Screen.Resized += Follow;
        if (AutoSetup) Setup();
    }

    protected override void OnDestroy() => Screen.Resized -= Follow;

    private void Follow()
    {
        if (followsScreen) Setup();
    }
}

/// <summary>Keeps the presets below in step with what is shown.</summary>
public sealed class ActiveStateTransformPresetsAggregator : PresetsAggregator<ActiveStateTransformPreset>
{
    public void Setup() => ForEach(0, static (preset, _) => preset.Setup());

    protected override void OnUpdate()
    {
        if (AutoSetup) Setup();
    }
}
