using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

// Marks along the chain. The front of the water can pass a mark in both directions.
public abstract partial class PipeChain
{
    /// <summary>
    /// The mark "350 half_full" raises an event. Between the marks "120 &gt;" and "300 &lt;", the water waits for the finger. A mark "&gt;"
    /// without a later "&lt;" has no effect.
    /// </summary>
    public string[]? ProgressEventsInfo;

    /// <summary>Named marks go to the state machines even when the bus has a listener for them.</summary>
    public bool forceBrodcastFSM = true;

    private readonly List<PipeMark> marks = [];
    private float previousProgress;

    /// <summary>The index of the first mark ahead of the front.</summary>
    private int nextMark;

    /// <summary>The marks are sorted by rising progress.</summary>
    public IReadOnlyList<PipeMark> ProgressEvents => marks;

    public float PrevEventProgress => GetProgressEvent(nextMark - 1)?.progress ?? -1;
    public float NextEventProgress => GetProgressEvent(nextMark)?.progress ?? float.MaxValue;

    public PipeMark? GetProgressEvent(int i) => i >= 0 && i < marks.Count ? marks[i] : null;

    public void ParseProgressEvents()
    {
        marks.Clear();
        nextMark = 0;
        foreach (var entry in ProgressEventsInfo ?? [])
        {
            var words = entry.Trim().Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length < 2 || !PipeMark.ParseNumber(words[0], out var progress)) continue;
            var text = words[1];
            var name = text.Replace("<", "").Replace(">", "");
            AddProgressEvent(progress, isOn: text.Contains('<'), isOff: text.Contains('>'), name);
        }
    }

    public void AddProgressEvent(float progress, bool isOn, bool isOff, string? name = null)
    {
        if (name == "") name = null;
        if (progress < 0) return;
        var switchesFlow = isOn != isOff;
        if (name == null && !switchesFlow) return;
        var mark = NewMark();
        mark.progress = progress;
        mark.isOn = isOn;
        mark.isOff = isOff;
        mark.name = name;
        marks.Insert(marks.FindLastIndex(other => other.progress <= progress) + 1, mark);
        // The front is already past the new mark, so the mark ahead of the front moves up by one place.
        if (progress < previousProgress) nextMark++;
    }

    /// <summary>Adds a mark that switches the flow of the water on or off.</summary>
    private void AddSwitch(float progress, bool on) => AddProgressEvent(progress, isOn: on, isOff: !on);

    public void ProcessEvent(int i, bool forward)
    {
        if (GetProgressEvent(i) is not { } mark) return;
        if (mark.name != null)
        {
            Deliver(mark);
            return;
        }
        if (EndsWaiting(mark, forward))
        {
            WaitsForFinger = false;
            return;
        }
        var end = NextSwitch(i, forward, endsWaiting: true);
        if (end != null) BeginManualFlow(mark.progress, end.progress);
    }

    /// <param name="expected_value">True finds the next start of the waiting for the finger, and false its next end.</param>
    public PipeMark? FindManualFlowEvent(int i, bool forward, bool expected_value) =>
        NextSwitch(i, forward, endsWaiting: !expected_value);

    protected abstract PipeMark NewMark();
    protected abstract void Deliver(PipeMark mark);

    /// <summary>
    /// Sends the mark to the message bus and, with <paramref name="toMachines"/>, its name to all state machines. An error in a listener
    /// does not stop the water.
    /// </summary>
    protected void Publish<TMark>(string key, TMark mark, bool toMachines) where TMark : PipeMark
    {
        var heard = Messenger.eventTable.ContainsKey(key);
        try { Messenger.Dispatch(key, mark); }
        catch (Exception e) { EngineConsole.Exception(e, this); }
        if (toMachines && (!heard || forceBrodcastFSM)) StateMachine.Broadcast(mark.name);
    }

    /// <summary>
    /// Returns the next mark without a name that ends the waiting for the finger or, if <paramref name="endsWaiting"/> is false, begins it.
    /// The search goes from mark i in the direction in which the water flows.
    /// </summary>
    private PipeMark? NextSwitch(int i, bool forward, bool endsWaiting)
    {
        var step = forward ? 1 : -1;
        for (var next = i + step; GetProgressEvent(next) is { } mark; next += step)
            if (mark.name == null && EndsWaiting(mark, forward) == endsWaiting) return mark;
        return null;
    }

    /// <summary>For water that flows back, the marks "on" and "off" change their roles.</summary>
    private static bool EndsWaiting(PipeMark mark, bool forward) => forward ? mark.isOn : mark.isOff;

    /// <summary>Handles the marks that the front has passed since the last frame.</summary>
    private void PassMarks()
    {
        if (PipeProgress > previousProgress)
        {
            while (GetProgressEvent(nextMark) is { } mark && PipeProgress > mark.progress)
            {
                ProcessEvent(nextMark, forward: true);
                nextMark++;
            }
        }
        else if (PipeProgress < previousProgress)
        {
            while (GetProgressEvent(nextMark - 1) is { } mark && PipeProgress < mark.progress)
            {
                nextMark--;
                ProcessEvent(nextMark, forward: false);
            }
        }
        previousProgress = PipeProgress;
    }
}
