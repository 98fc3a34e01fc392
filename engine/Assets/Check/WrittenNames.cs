using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>
/// Texts that name something which is looked up only while the game runs: a sound, a clip, a scene. The game says which fields hold
/// such names, and the check of all files asks about every one that is written.
/// </summary>
public static class WrittenNames
{
    /// <summary>Stands for a field: the events of transitions.</summary>
    public const string Transitions = "Graph.on";

    private static readonly ConcurrentDictionary<string, Func<string, string?>> Rules = new(StringComparer.OrdinalIgnoreCase);
    private static readonly ConcurrentQueue<(YamlNode Name, Func<string, string?> Fault)> Written = [];
    private static readonly ConcurrentDictionary<string, bool> StateNames = [];

    static WrittenNames()
    {
        Rule(name => IsAnimation(name) ? null : $"there is no clip \"{name}\"", "PlayAnimation.animation");
        Rule(name => Scenes.Exists(name) ? null : $"there is no scene \"{name}\"", "LoadScene.scene");
    }

    /// <summary>Each item of a list is asked about, and of a record its field "text".</summary>
    /// <param name="fault">What is wrong with a name, or null.</param>
    /// <param name="fields">"Class.field", which holds for derived classes too, or "*.field" for every class.</param>
    public static void Rule(Func<string, string?> fault, params string[] fields)
    {
        foreach (var field in fields) Rules[field] = fault;
    }

    /// <summary>A clip's file has that name, or some file plays a clip under it.</summary>
    public static bool IsAnimation(string name) =>
        StateNames.ContainsKey(name) || Assets.Resources.Files.Any(f => f.Extension == ".clip.yaml" && f.Name == name);

    /// <summary>Some sound's path is this one or ends with it.</summary>
    public static bool IsSound(string pathEnd) => Assets.Resources.Files.Any(f => f.Extension == ".ogg"
        && $"/{f.Path}".EndsWith($"/{pathEnd.TrimStart('/')}", StringComparison.OrdinalIgnoreCase));

    internal static void Note(Type owner, string field, YamlNode value)
    {
        if (!AuthoredCheck.Running) return;
        // Both hold a map from the names of their states.
        if (owner == typeof(Animation) || owner == typeof(AnimatorPlan))
            foreach (var (state, _) in value.Entries) StateNames[state.Text!] = true;
        if (RuleFor(owner, field) is not { } rule) return;
        var names = value.IsList ? value.Items : [value["text"] ?? value];
        foreach (var name in names)
        {
            // "none" names nothing, and what a variable holds is not known here.
            if (name.Text is null or "" or "none" or ['$', ..]) continue;
            Written.Enqueue((name, rule));
        }
    }

    internal static void Check()
    {
        while (Written.TryDequeue(out var written))
            if (written.Fault(written.Name.Text!) is { } fault) AuthoredReader.Report(written.Name.Error(fault));
        StateNames.Clear();
    }

    private static Func<string, string?>? RuleFor(Type? owner, string field) =>
        owner == null
            ? Rules.GetValueOrDefault($"*.{field}")
            : Rules.GetValueOrDefault($"{owner.Name}.{field}") ?? RuleFor(owner.BaseType, field);
}
