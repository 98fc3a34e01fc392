namespace Kelvo.Engine;

/// <summary>Turns the words after "wait", "expect", "if", "until" and "where" into a test.</summary>
internal sealed class PlayConditions(PlayValues values, MachineDiary diary)
{
    private readonly HashSet<string> heard = [];

    /// <summary>Notes the sounds that are playing, for the condition "heard". The script calls this once in every frame.</summary>
    public void Listen() => SoundMix.AddNamesTo(heard);

    public void Forget() => heard.Clear();

    public Func<bool> Of(string[] words)
    {
        // In "a and b or c", the words "a and b" belong together. So the words are first split at "or".
        if (Sides(words, "or") is (var either, var other)) return () => either() || other();
        if (Sides(words, "and") is (var first, var second)) return () => first() && second();
        return words switch
        {
            ["no", _, ..] => Not(Of(words[1..])),
            ["scene", var name] => () => Scenes.Active?.Name == Text(name),
            ["hear", var clip] => () => SoundMix.Plays(Text(clip)),
            ["heard", var clip] => () => heard.Contains(Text(clip)),
            ["touchable", var thing] => () => Object(thing) is { } o && Pixels.Uncovered(o) != null,
            ["still", var thing] => Still(thing),
            ["shown"] => () => ShownMove.IsNew,
            [var thing, "in", var states] => () => IsIn(thing, states),
            [var thing, "was", var states] => () => WasIn(thing, states),
            [var list, "has", var item] => () => values.ReadList(list).Any(one => Compare(one, values.Read(item)) == 0),
            [var a, "near", var b] => Near(a, b, units: "100"),
            [var a, "near", var b, var units] => Near(a, b, units),
            [var a, var sign, var b] when Relation(sign) is { } holds => () => holds(Compare(values.Read(a), values.Read(b))),
            [var one] => () => IsThere(one),
            _ => throw new PlayFailure($"this is no condition: {string.Join(' ', words)}"),
        };
    }

    private (Func<bool>, Func<bool>)? Sides(string[] words, string joint)
    {
        var at = Array.IndexOf(words, joint);
        return at < 0 ? null : (Of(words[..at]), Of(words[(at + 1)..]));
    }

    private static Func<bool> Not(Func<bool> test) => () => !test();
    private string Text(string word) => PlayValues.Text(values.Read(word));
    private SceneObject? Object(string word) => PlayValues.ObjectOf(values.Read(word));
    private static string[] Names(string states) => states.Replace("\"", "").Split('|');

    private bool IsThere(string word)
    {
        var value = values.Read(word);
        // A plain word such as Ball or "Red Ball" is read as its own text. It names an object.
        var isName = value is string { Length: > 0 } text && text == word.Replace("\"", "");
        if (isName) value = PlayValues.ObjectOf(value);
        return value switch
        {
            null or false or "" or 0 or 0L or 0f or 0.0 => false,
            SceneObject o => o.ActiveInHierarchy,
            _ when PlayValues.Items(value) is { } items => items.Length > 0,
            _ => true,
        };
    }

    private bool IsIn(string thing, string states)
    {
        var names = Names(states);
        return Machines(thing, states).Any(machine => names.Contains(machine.ActiveState));
    }

    private bool WasIn(string thing, string states)
    {
        var names = Names(states);
        return Machines(thing, states).Any(machine => names.Any(state => diary.Visited(machine, state)));
    }

    /// <summary>A misspelt state fails at once. Otherwise the condition "no Game in Typo" would always be true.</summary>
    private StateMachine[] Machines(string thing, string states)
    {
        if (Object(thing) is not { } o) return [];
        var machines = o.GetComponents<StateMachine>().ToArray();
        foreach (var state in Names(states))
            if (machines.All(m => m.Graph?.Find(state) == null)) throw new PlayFailure($"{o.Name} has no state \"{state}\"");
        return machines;
    }

    private Func<bool> Near(string a, string b, string units)
    {
        var hasPoint = a.StartsWith('@') || b.StartsWith('@');
        if (hasPoint) throw new PlayFailure("\"near\" takes two objects, no point");
        return () => Object(a) is { } one && Object(b) is { } other
            && Vector2.Distance(one.Transform.Position, other.Transform.Position) <= values.ReadNumber(units);
    }

    /// <summary>The test is true when the object has not moved since the frame in which the test was last run.</summary>
    private Func<bool> Still(string thing)
    {
        // The word may name another object in each round of a loop, so every object has an entry of its own.
        Dictionary<SceneObject, (int Frame, Vector3 At)> before = [];
        return () =>
        {
            if (Object(thing) is not { } o) return false;
            var at = o.Transform.Position;
            // The object may still move in this frame, so a second test in the same frame tells nothing.
            var rests = before.TryGetValue(o, out var last) && last.Frame < Time.FrameCount && Vector3.Distance(last.At, at) < 0.01f;
            before[o] = (Time.FrameCount, at);
            return rests;
        };
    }

    /// <summary>Returns null for different values that have no order, such as two objects. Of all signs, only "!=" then holds.</summary>
    private static int? Compare(object? a, object? b) => (a, b) switch
    {
        (SceneObject or Component, SceneObject or Component) => PlayValues.ObjectOf(a) == PlayValues.ObjectOf(b) ? 0 : null,
        // A missing value is neither less nor greater than another one.
        (null, not null) or (not null, null) when PlayValues.Text(a) != PlayValues.Text(b) => null,
        _ => Arithmetic.Compare(PlayValues.Text(a), PlayValues.Text(b), tolerance: 0.0001f),
    };

    private static Func<int?, bool>? Relation(string sign) => sign switch
    {
        "=" => order => order == 0,
        "!=" => order => order != 0,
        "<" => order => order < 0,
        ">" => order => order > 0,
        "<=" => order => order <= 0,
        ">=" => order => order >= 0,
        _ => null,
    };
}
