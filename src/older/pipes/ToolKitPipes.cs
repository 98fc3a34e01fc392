using Kelvo.ToolKit;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.Legacy.ToolKit;

public sealed class Pipe : OlderPipe
{
    protected override bool LogsLinks => false;
}

/// <summary>A chain of pipes. When the water passes a mark, only the message bus is told, and not the state machines.</summary>
public sealed class PipeSystem : PipeChain
{
    public const string progressEventType = nameof(PipeSystem) + "_" + nameof(ProgressEvent);

    protected override PipeMark NewMark() => new ProgressEvent();

    protected override void Deliver(PipeMark mark) => Publish(progressEventType, (ProgressEvent)mark, toMachines: false);

    public sealed class ProgressEvent : PipeMark;
}

public class PipeSystemFlowListener : FlowListener<PipeSystem.ProgressEvent>;

/// <summary>Plays the animation and the sound for the direction of the water.</summary>
public sealed class PipeSystemAnimListener : PipeSystemFlowListener
{
    /// <summary>A direction without an entry in <see cref="foneAnim"/> uses the entry of <see cref="FlowDirection.None"/>.</summary>
    public bool foneAnimFuzzyLogic = true;
    public Dictionary<FlowDirection, AnimClipItemData?> foneAnim = [];

    protected override void DoOutProgressEvent(PipeSystem.ProgressEvent evt)
    {
        Play(foneAnim, evt, noneIsDefault: foneAnimFuzzyLogic);
        Retire();
    }
}

/// <summary>Enables the chain on its own object.</summary>
public sealed class PipeSystemSubListener : PipeSystemFlowListener
{
    private PipeSystem? subSystem;

    protected override void OnStart() => subSystem = GetComponent<PipeSystem>();

    protected override void DoOutProgressEvent(PipeSystem.ProgressEvent evt)
    {
        if (!subSystem) return;
        subSystem.Enabled = true;
        Retire();
    }
}

public sealed class PipeCreator : KeypointGatherer;
