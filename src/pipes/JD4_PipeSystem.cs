using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

/// <summary>A target that the child taps to start the next chain. The chain before the target makes it ready for the tap.</summary>
public interface IPipeTapTarget
{
    void ActivateCollider();
}

/// <summary>
/// The pipe chain of the station games. Its water flows only while the chain is activated. A full chain can activate the next chain.
/// </summary>
public sealed class JD4_PipeSystem : PipeChain
{
    public const string progressEventType = nameof(JD4_PipeSystem) + "_" + nameof(ProgressEvent);

    /// <summary>A chain that is not activated empties at once. But up to this progress, the little water in the chain stays.</summary>
    private const float NearlyEmpty = 3;

    public bool activateNextPS;

    /// <summary>The object of the next chain or of an <see cref="IPipeTapTarget"/>.</summary>
    public SceneObject? NextPS;

    /// <summary>Stops the water for good when the chain is full.</summary>
    public bool deactivateSelf;

    /// <summary>While this is false, the chain empties.</summary>
    public bool activated;

    /// <summary>How far the colours of the water are shifted in hue, saturation and value.</summary>
    public float hueValue, saturationValue, valueValue;

    /// <summary>The speed of the activated chain. Emptying the chain sets FlowSpeed to 0, so the speed is kept here.</summary>
    private float keptSpeed;

    /// <summary>The chains that the direct children of an object carry, in their order.</summary>
    public static JD4_PipeSystem[] OnChildrenOf(SceneObject? parent)
    {
        if (parent is null) return [];
        return [.. parent.Transform.Children.Select(child => child.GetComponent<JD4_PipeSystem>()).OfType<JD4_PipeSystem>()];
    }

    public override void UpdateFlow()
    {
        base.UpdateFlow();
        if (PipeProgress < TotalLength) return;
        if (activateNextPS && NextPS) HandOver(NextPS);
        if (deactivateSelf) StopFlow = true;
    }

    public override void UpdateWaterFrames()
    {
        if (WaterTexPath != LoadedPath) LoadWater();
        base.UpdateWaterFrames();
    }

    protected override void OnStart()
    {
        keptSpeed = FlowSpeed;
        base.OnStart();
    }

    protected override void OnUpdate()
    {
        if (activated) FlowSpeed = keptSpeed;
        else if (PipeProgress > NearlyEmpty) Empty();
        else return;
        base.OnUpdate();
    }

    protected override void Paint(SplinePipe pipe) =>
        pipe.SetWaterParams(current_tex, WaterTexScale, WaterColorTint, hueValue, saturationValue, valueValue);

    protected override PipeMark NewMark() => new ProgressEvent();

    protected override void Deliver(PipeMark mark) => Publish(progressEventType, (ProgressEvent)mark, toMachines: true);

    private void Empty()
    {
        // OnUpdate sets FlowSpeed to keptSpeed, and this method sets it to 0. Only a script sets other speeds.
        var wasSetByScript = FlowSpeed != 0 && FlowSpeed != keptSpeed;
        if (wasSetByScript) keptSpeed = FlowSpeed;
        FlowSpeed = 0;
        PipeProgress = 0;
    }

    private static void HandOver(SceneObject next)
    {
        next.SetActive(true);
        next.GetComponent<IPipeTapTarget>()?.ActivateCollider();
        if (next.GetComponent<JD4_PipeSystem>() is { } chain) chain.activated = true;
    }

    public sealed class ProgressEvent : PipeMark;
}
