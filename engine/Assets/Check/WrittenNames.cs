using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>
/// Checks names of sounds, clips and scenes in files. The game looks up such a name only when it needs it, so a wrong name would be noticed
/// late. <see cref="Rule"/> tells which fields hold names.
/// </summary>
public static class WrittenNames
{
    /// <summary>A <see cref="Rule"/> for this field checks the events in graphs, such as "TAP" in <c>on: { TAP: Won }</c>.</summary>
    public const string GraphEvents = "Graph.on";

    /// <summary>
    /// A <see cref="Rule"/> for this field checks the lists of texts in variables. It cannot know what a list is for. So it reports the
    /// names that break the rule only where most names of the list keep it.
    /// </summary>
    public const string TextLists = "ArrayVar.value";

    private static readonly ConcurrentDictionary<string, Func<string, string?>> Rules = new(StringComparer.OrdinalIgnoreCase);
    private static readonly ConcurrentQueue<(YamlNode Name, Func<string, string?> Fault)> Written = [];
    private static readonly ConcurrentQueue<IReadOnlyList<YamlNode>> WrittenLists = [];
    private static readonly ConcurrentDictionary<string, bool> StateNames = [];

    static WrittenNames()
    {
        Rule(name => IsAnimation(name) ? null : $"there is no clip \"{name}\"", "PlayAnimation.animation");
        Rule(name => Scenes.Exists(name) ? null : $"there is no scene \"{name}\"", "LoadScene.scene");
    }

    /// <summary>
    /// Sets how the names in some fields are checked. In a list every item is a name, and in a record the field "text" is the name.
    /// </summary>
    /// <param name="fault">What is wrong with a name, or null.</param>
    /// <param name="fields">"Class.field", which holds for derived classes too, or "*.field" for every class.</param>
    public static void Rule(Func<string, string?> fault, params string[] fields)
    {
        foreach (var field in fields) Rules[field] = fault;
    }

    /// <summary>True when a clip's file has this name, or when a file gives it to a state of an Animation or an AnimatorPlan.</summary>
    public static bool IsAnimation(string name) =>
        StateNames.ContainsKey(name) || Assets.Resources.Files.Any(f => f.Extension == ".clip.yaml" && f.Name == name);

    /// <summary>True when the path of a sound is this text or ends with it.</summary>
    public static bool IsSound(string pathEnd) => Assets.Resources.Files.Any(f => f.Extension == ".ogg"
        && $"/{f.Path}".EndsWith($"/{pathEnd.TrimStart('/')}", StringComparison.OrdinalIgnoreCase));

    /// <summary>True when the name of a sound, without its folders, contains this text.</summary>
    public static bool IsPartOfSound(string text) =>
        Assets.Resources.Files.Any(f => f.Extension == ".ogg" && f.Name.Contains(text, StringComparison.Ordinal));

    /// <summary>Readers call this for each field that they read. The names in it are checked after all files have been read.</summary>
    internal static void NoteForCheck(Type owner, string field, YamlNode value)
    {
        if (!AuthoredCheck.Running) return;
        if (HasStatesAsKeys(owner, field))
            foreach (var (state, _) in value.Entries) StateNames[state.Text!] = true;
        if (RuleFor(owner, field) is not { } rule) return;
        var names = value.IsList ? value.Items : [value["text"] ?? value];
        foreach (var name in names)
        {
            // "none" is no name, and the name in a variable such as "$next" is not known here.
            if (name.Text is null or "" or "none" or ['$', ..]) continue;
            Written.Enqueue((name, rule));
        }
    }

    /// <summary>Variables call this for each list of texts that a file gives them.</summary>
    internal static void NoteListForCheck(YamlNode list)
    {
        if (AuthoredCheck.Running) WrittenLists.Enqueue(list.Items);
    }

    private static bool HasStatesAsKeys(Type owner, string field)
    {
        if (owner == typeof(Animation)) return field == nameof(Animation.Clips);
        return owner == typeof(AnimatorPlan) && field == nameof(AnimatorPlan.States);
    }

    internal static void Check()
    {
        while (Written.TryDequeue(out var written))
            if (written.Fault(written.Name.Text!) is { } fault) AuthoredReader.Report(written.Name.Error(fault));
        while (WrittenLists.TryDequeue(out var list)) CheckList(list);
        StateNames.Clear();
    }

    private static void CheckList(IReadOnlyList<YamlNode> names)
    {
        if (Rules.GetValueOrDefault(TextLists) is not { } rule) return;
        var faults = names.Select(name => (name, text: rule(name.Text ?? ""))).Where(fault => fault.text != null).ToArray();
        var mostAreRight = faults.Length * 2 < names.Count;
        if (!mostAreRight) return;
        foreach (var (name, text) in faults) AuthoredReader.Report(name.Error(text!));
    }

    private static Func<string, string?>? RuleFor(Type? owner, string field) =>
        owner == null
            ? Rules.GetValueOrDefault($"*.{field}")
            : Rules.GetValueOrDefault($"{owner.Name}.{field}") ?? RuleFor(owner.BaseType, field);
}
