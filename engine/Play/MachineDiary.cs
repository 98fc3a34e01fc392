namespace Kelvo.Engine;

/// <summary>
/// Remembers which states the machines have visited, and which events no state has taken. The report helps an author to find out why a game
/// does not go on.
/// </summary>
internal sealed class MachineDiary : IDisposable
{
    private const int EventsKept = 12, LongestValue = 80;

    private readonly HashSet<(StateMachine, string)> visited = [];
    private readonly List<(StateMachine Machine, string State, string Event, int Frame)> dropped = [];

    public MachineDiary()
    {
        StateMachine.Changing += Changing;
        StateMachine.Dropped += Dropped;
    }

    /// <summary>Prints one line for a change of state.</summary>
    public static void Trace(StateMachine machine, GraphState? from, GraphState to, string? cause)
    {
        var way = from == null ? "" : $"{from.Name} --{cause}--> ";
        Console.WriteLine($"{Seconds(Time.FrameCount)} {NameOf(machine)}: {way}{to.Name}");
    }

    public bool Visited(StateMachine machine, string state) => visited.Contains((machine, state));
    public void Forget() => visited.Clear();

    public string Report() => string.Join('\n',
    [
        $"After {Seconds(Time.FrameCount).Trim()}, in the scene {Scenes.Active}:",
        .. Search.Every<StateMachine>(includeInactive: false).Select(Describe),
        dropped.Count == 0 ? "Every event was taken by a state." : "The last events that no state took:",
        .. dropped.Select(d => $"{Seconds(d.Frame)} {d.Event} at {NameOf(d.Machine)} in {d.State}"),
    ]);

    public void Dispose()
    {
        StateMachine.Changing -= Changing;
        StateMachine.Dropped -= Dropped;
    }

    private void Changing(StateMachine machine, GraphState? from, GraphState to, string? cause) => visited.Add((machine, to.Name));

    /// <summary>
    /// Notes an event that the active state has not taken. When the event comes from outside and no state of the machine ever takes it, it
    /// is left out, because broadcasts and pointer events would fill the whole list.
    /// </summary>
    private void Dropped(StateMachine machine, string sentEvent, bool duringOwnStep)
    {
        var comesFromOutside = !duringOwnStep;
        if (comesFromOutside && !machine.Graph!.Takes(sentEvent)) return;
        dropped.RemoveAll(d => d.Machine == machine && d.Event == sentEvent);
        dropped.Add((machine, machine.ActiveState, sentEvent, Time.FrameCount));
        if (dropped.Count > EventsKept) dropped.RemoveAt(0);
    }

    private static string Describe(StateMachine machine)
    {
        var waiting = machine.AllActions.Where(a => a is { Entered: true, Finished: false }).Select(a => a.GetType().Name).ToArray();
        var variables = machine.Variables.Select(v => $"  ${v.Name}={Short(PlayValues.Text(v.Boxed))}");
        var state = machine.ActiveState is { Length: > 0 } active ? active : "(off)";
        var waits = waiting.Length > 0 ? $", waits for {string.Join(", ", waiting)}" : "";
        return $"  {NameOf(machine)}: {state}{waits}{string.Concat(variables)}";
    }

    private static string NameOf(StateMachine machine)
    {
        var path = machine.SceneObject.Name;
        // The parents of a destroyed machine are no longer known.
        var parent = machine ? machine.Transform.Parent : null;
        for (; parent != null; parent = parent.Parent) path = $"{parent.Name}/{path}";
        return machine.Name == StateMachine.UsualName ? path : $"{path} ({machine.Name})";
    }

    private static string Short(string text) => text.Length > LongestValue ? text[..LongestValue] + "…" : text;
    private static string Seconds(int frame) => FormattableString.Invariant($"{frame * Time.FrameLength,7:0.00} s");
}
