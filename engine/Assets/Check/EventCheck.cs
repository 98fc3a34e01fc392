using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Finds events that actions send and that no state takes.</summary>
internal sealed class EventCheck
{
    private readonly ConcurrentBag<Graph> graphs = [];

    /// <summary>The events that are sent to other state machines.</summary>
    private readonly ConcurrentBag<YamlNode> sentAway = [];

    public void Add(Graph graph) => graphs.Add(graph);

    public void Add(Graph graph, MachineAction action, WrittenAction written)
    {
        if (action is Call call && RaisedBy(call, written) is { } raised) sentAway.Add(raised);
        var fields = action.GetType().GetFields();
        var target = fields.FirstOrDefault(f => f.FieldType == typeof(EventTarget))?.GetValue(action) as EventTarget;
        foreach (var (key, value) in written.Fields?.Entries ?? [])
        {
            // "none" is no event, and the event in a variable such as "$next" is not known here. No state has to take FINISHED.
            if (value.Text is null or "" or "none" or GraphState.FinishedEvent or ['$', ..]) continue;
            if (graph.Takes(value.Text)) continue;
            var field = AuthoredType.Of(action.GetType()).Find(key.Text!)?.Store;
            if (field == null || !IsEvent(field)) continue;
            // An EventTarget tells where the event goes. Without one, a word such as "send" in a name tells that it may go elsewhere.
            var staysHere = target?.IsOwnMachine ?? !MayLeave(action, field);
            if (staysHere) Report(value, "no state of this graph");
            else sentAway.Add(value);
        }
    }

    /// <summary>
    /// Checks the events for other machines. The receiver is known only while the game runs, so it is enough that any graph takes the
    /// event.
    /// </summary>
    public void Conclude()
    {
        // Machines with the same graph have added the same events.
        foreach (var sent in sentAway.DistinctBy(node => (node.Place, node.Text)))
            if (!graphs.Any(graph => graph.Takes(sent.Text!))) Report(sent, "no state of any graph");
    }

    /// <summary>Returns the event that a call raises on a machine. Returns null for all other calls.</summary>
    private static YamlNode? RaisedBy(Call call, WrittenAction written)
    {
        if (!call.call.EndsWith(nameof(StateMachine.RaiseEvent))) return null;
        // The event in a variable is not known here.
        if (call.with.IsNamed || call.with.Boxed is not string) return null;
        return written.Fields?["with"];
    }

    private static void Report(YamlNode sent, string who) => AuthoredReader.Report(sent.Error($"{who} takes the event \"{sent}\""));

    /// <summary>
    /// Actions declare events as fields of the type <c>string?</c>. Names of machines and other things have this type too.
    /// </summary>
    private static bool IsEvent(FieldInfo field)
    {
        var isOtherName = field.Name == "machine" || field.Name.EndsWith("Name", StringComparison.OrdinalIgnoreCase);
        if (field.FieldType != typeof(string) || isOtherName) return false;
        return new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable;
    }

    /// <summary>
    /// True when the event may go to another machine. Such actions of the game have "send" or "broadcast" in their names. Actions of the
    /// engine have an <see cref="EventTarget"/> instead.
    /// </summary>
    private static bool MayLeave(MachineAction action, FieldInfo field)
    {
        if (action.GetType().Assembly == typeof(EventCheck).Assembly) return false;
        var words = $"{action.GetType().Name} {field.Name}".ToLowerInvariant();
        return words.Contains("send") || words.Contains("broadcast");
    }
}
