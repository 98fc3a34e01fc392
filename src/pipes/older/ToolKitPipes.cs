/*
 * Ties the shared pipe code to one edition: its chain creates marks of its own ProgressEvent type
 * and publishes them, and the listeners take that same type.
 */
using Kelvo.ToolKit.Pipes;

namespace Kelvo.Legacy.ToolKit;

public sealed class Pipe : OlderPipe
{
    protected override bool LogsLinks => false;
}

/// <summary>Runs from its first frame. Its named marks go to the bus only.</summary>
public sealed class PipeSystem : PipeChain
{
    /// <summary>
    /// Comes to "PipeSystem_ProgressEvent", which must equal the Key in FlowListener, or the
    /// listeners hear nothing.
    /// </summary>
    public const string progressEventType = nameof(PipeSystem) + "_" + nameof(ProgressEvent);

    protected override PipeMark NewMark() => new ProgressEvent();

    protected override void Deliver(PipeMark mark) => Publish(progressEventType, (ProgressEvent)mark, toMachines: false);

    public sealed class ProgressEvent : PipeMark;
}

public sealed class PipeSystemFlowListener : FlowListener<PipeSystem.ProgressEvent>;
public sealed class PipeSystemAnimListener : AnimatingListener<PipeSystem.ProgressEvent>;
public sealed class PipeSystemSubListener : StartingListener<PipeSystem.ProgressEvent, PipeSystem>;
public sealed class PipeCreator : KeypointGatherer;
