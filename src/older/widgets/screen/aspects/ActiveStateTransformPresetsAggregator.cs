namespace Kelvo.ToolKit.Widgets;

/// <summary>With AutoSetup, the presets are set up in every frame, because objects can become active or inactive at any time.</summary>
public sealed class ActiveStateTransformPresetsAggregator : PresetsAggregator<ActiveStateTransformPreset>
{
    public void Setup() => ForEach(static preset => preset.Setup());

    protected override void OnUpdate()
    {
        if (AutoSetup) Setup();
    }
}
