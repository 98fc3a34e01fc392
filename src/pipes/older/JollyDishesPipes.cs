using Kelvo.ToolKit.Pipes;

namespace JollyDishes;

public sealed class Pipe : OlderPipe;

/// <summary>Runs from its first frame. Its named marks go to the bus and to the state machines.</summary>
public sealed class PipeSystem : PipeChain
{
    public const string progressEventType = nameof(PipeSystem) + "_" + nameof(ProgressEvent);

    protected override PipeMark NewMark() => new ProgressEvent();

    protected override void Deliver(PipeMark mark) => Publish(progressEventType, (ProgressEvent)mark, toMachines: true);

    public sealed class ProgressEvent : PipeMark;
}

public sealed class PipeSystemFlowListener : FlowListener<PipeSystem.ProgressEvent>;
public sealed class PipeSystemAnimListener : AnimatingListener<PipeSystem.ProgressEvent>;
public sealed class PipeSystemSubListener : StartingListener<PipeSystem.ProgressEvent, PipeSystem>;
public sealed class PipeCreator : KeypointGatherer;
