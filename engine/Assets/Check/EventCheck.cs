using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Finds events that an action is told to send and that no state takes.</summary>
internal sealed class EventCheck
{
    private readonly ConcurrentBag<Graph> graphs = [];
    private readonly ConcurrentBag<YamlNode> sentAway = [];

    public void Add(Graph graph) => graphs.Add(graph);

    public void Add(Graph graph, MachineAction action, WrittenAction written)
    {
        if (action is Call call && RaisedBy(call, written) is { } raised) sentAway.Add(raised);
        var fields = action.GetType().GetFields();
        var target = fields.FirstOrDefault(f => f.FieldType == typeof(EventTarget))?.GetValue(action) as EventTarget;
        foreach (var (key, value) in written.Fields?.Entries ?? [])
        {
            if (value.Text is null or "" or "none" or GraphState.FinishedEvent or ['$', ..] || graph.Takes(value.Text)) continue;
            if (AuthoredType.Of(action.GetType()).Find(key.Text!)?.Store is not { } field || !IsEvent(field)) continue;
            var staysHere = target?.IsOwnMachine ?? !MayLeave(action, field);
            if (staysHere) Report(value, "no state of this graph");
            else sentAway.Add(value);
        }
    }

    /// <summary>Who receives an event from another machine is known only while the game runs, so any graph may be meant.</summary>
    public void Conclude()
    {
        foreach (var sent in sentAway.DistinctBy(node => (node.Place, node.Text)))
            if (!graphs.Any(graph => graph.Takes(sent.Text!))) Report(sent, "no state of any graph");
    }

    /// <summary>The event that a call raises on a machine; null for other calls, and where a variable holds the event.</summary>
    private static YamlNode? RaisedBy(Call call, WrittenAction written)
    {
        if (!call.call.EndsWith(nameof(StateMachine.RaiseEvent))) return null;
        return call.with is { Name: "", Boxed: string } ? written.Fields?["with"] : null;
    }

    private static void Report(YamlNode sent, string who) => AuthoredReader.Report(sent.Error($"{who} takes the event \"{sent}\""));

    /// <summary>Actions declare their events as texts that may be null; names of machines and other things are such texts too.</summary>
    private static bool IsEvent(FieldInfo field) => field.FieldType == typeof(string) && field.Name != "machine" && !Ends(field, "Name")
        && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable;

    /// <summary>The game's actions that send events to other machines say so in their names; the engine's have a target.</summary>
    private static bool MayLeave(MachineAction action, FieldInfo field)
    {
        if (action.GetType().Assembly == typeof(EventCheck).Assembly) return false;
        var words = $"{action.GetType().Name} {field.Name}".ToLowerInvariant();
        return words.Contains("send") || words.Contains("broadcast");
    }

    private static bool Ends(FieldInfo field, string end) => field.Name.EndsWith(end, StringComparison.OrdinalIgnoreCase);
}
