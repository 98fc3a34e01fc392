using System.Collections;
using System.Globalization;
using System.IO.Enumeration;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Kelvo.Engine;

/// <summary>Reads what a word of a script names, such as <c>Game$foods[0]/Plate.Picture.part</c>. It never changes the game.</summary>
internal sealed partial class PlayValues(Random chance)
{
    /// <summary>The script's own variables.</summary>
    public Dictionary<string, object?> Own { get; } = [];

    /// <summary>
    /// A plain word is returned as text, even when an object has that name. Anything that is read from a missing object is null.
    /// </summary>
    public object? Read(string word)
    {
        if (Number(word) is { } number) return number;
        var match = Notation().Match(word);
        if (!match.Success) throw new PlayFailure($"{word} cannot be read");
        var value = Start(match.Groups["start"].Value);
        foreach (Capture step in match.Groups["step"].Captures)
            value = Alive(value) is { } owner ? Follow(owner, step.Value) : null;
        return Alive(value);
    }

    public float ReadNumber(string word) => Read(word) switch
    {
        (int or float or double) and var number => Convert.ToSingle(number),
        var other => Number(Text(other)) ?? throw new PlayFailure($"{word} is no number"),
    };

    /// <summary>A single value is returned as a list with one item.</summary>
    public object?[] ReadList(string word) => Read(word) is { } value ? Items(value) ?? [value] : [];

    /// <summary>Returns an object itself, the object of a component, or the active object that has the given name.</summary>
    public static SceneObject? ObjectOf(object? value) => Alive(value) switch
    {
        SceneObject o => o,
        Component c => c.SceneObject,
        // The paths of several objects can end with "A/B". An object whose whole path is "A/B" comes first.
        string name => Search.Find(name) ?? Matching(name).FirstOrDefault(),
        _ => null,
    };

    /// <summary>Returns null when the value is no list.</summary>
    public static object?[]? Items(object? value) => value is IEnumerable list and not string ? [.. list.Cast<object?>()] : null;

    public static float? Number(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;

    public static string Text(object? value) => Alive(value) switch
    {
        null => "none",
        bool flag => flag ? "true" : "false",
        Component c => c.SceneObject.Name,
        _ when Items(value) is { } items => $"[{string.Join(", ", items.Select(Text))}]",
        _ => Variable.TextOf(value),
    };

    private object? Start(string word)
    {
        var name = word.Replace("\"", "");
        if (word.StartsWith("$$", StringComparison.Ordinal))
        {
            var shared = Globals.Find(name[2..]) ?? throw new PlayFailure($"there is no global variable {name}");
            return shared.Boxed;
        }
        if (word.StartsWith('$'))
            return Own.TryGetValue(name[1..], out var own) ? own : throw new PlayFailure($"the script has not set {name}");
        if (name.Split("::") is [var type, var member]) return Static(type, member);
        return name.Contains('*') ? Matching(name).ToArray() : name;
    }

    private object? Follow(object owner, string step)
    {
        // The word between the brackets keeps its quotation marks, because Item reads it like any other word.
        if (step.StartsWith('[')) return Item(owner, step[1..^1]);
        return Follow(owner, step[0], step[1..].Replace("\"", ""));
    }

    private object? Follow(object owner, char sign, string name) => sign switch
    {
        '$' => ObjectOf(owner) is { } o ? VariableOn(o, name) : null,
        '/' when name.Contains('*') => ObjectOf(owner) is { } parent ? ChildrenLike(parent, name) : null,
        '/' when name == "parent" => ObjectOf(owner)?.Transform.Parent?.SceneObject,
        '/' => ObjectOf(owner)?.Transform.Find(name)?.SceneObject,
        '.' when name == "count" && Items(owner) is { } items => items.Length,
        // The word Plate in Plate.Picture is still a text here. It names an object.
        '.' when owner is string => ObjectOf(owner) is { } holder ? Member(holder, name) : null,
        _ => Member(owner, name),
    };

    /// <summary>Returns the active children whose names match the pattern.</summary>
    private static SceneObject[] ChildrenLike(SceneObject parent, string pattern)
    {
        var active = parent.Transform.Children.Select(c => c.SceneObject).Where(c => c.ActiveInHierarchy);
        return [.. active.Where(c => FileSystemName.MatchesSimpleExpression(pattern, c.Name, ignoreCase: false))];
    }

    private object? Item(object owner, string key)
    {
        if (owner is IDictionary map)
        {
            var found = map.Keys.Cast<object>().FirstOrDefault(k => Text(k) == Text(Read(key)));
            return found == null ? null : map[found];
        }
        // A script can spell a word: $word[0] is its first letter.
        var items = owner is string text ? [.. text.Select(letter => $"{letter}")] : Items(owner);
        if (items == null) throw new PlayFailure($"{Text(owner)} is no list");
        var index = key == "any" ? chance.Next(items.Length) : (int)ReadNumber(key);
        // A negative index counts from the end.
        if (index < 0) index += items.Length;
        return items.ElementAtOrDefault(index);
    }

    private static object? VariableOn(SceneObject o, string name)
    {
        var variable = o.GetComponents<StateMachine>().Select(m => m.Find(name)).FirstOrDefault(v => v != null);
        if (variable == null) throw new PlayFailure($"{o.Name} has no variable \"{name}\"");
        return variable.Boxed;
    }

    /// <summary>
    /// Reads a member of an object or component. An object's member can also be an action of its machines, because many actions keep in
    /// their fields what the game has chosen.
    /// </summary>
    private static object? Member(object owner, string name)
    {
        var actions = (owner as SceneObject)?.GetComponents<StateMachine>().SelectMany(m => m.AllActions) ?? [];
        // Several actions may have this name. An action that is running comes first, and then the action that was visited most often.
        var action = actions.Where(a => a.GetType().Name == name).MaxBy(a => (a.Entered, a.Visit));
        var value = action ?? Members.Get(owner, name);
        return value switch { Variable variable => variable.Boxed, OwnerVar own => own.Value, _ => value };
    }

    private static object? Static(string type, string name)
    {
        const BindingFlags all = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;
        return TypeRegistry.Class(type)?.GetMember(name, all).FirstOrDefault() switch
        {
            FieldInfo field => field.GetValue(null),
            PropertyInfo property => property.GetValue(null),
            _ => throw new PlayFailure($"there is no {type}::{name}"),
        };
    }

    /// <summary>
    /// Finds the active objects whose path ends with the pattern. A star in the pattern stands for any letters of one name.
    /// </summary>
    private static IEnumerable<SceneObject> Matching(string pattern)
    {
        var names = pattern.Trim('/').Split('/');
        return Search.All<Transform>().Where(Fits).Select(t => t.SceneObject);

        bool Fits(Transform? t)
        {
            for (var i = names.Length - 1; i >= 0; i--)
            {
                if (t == null || !FileSystemName.MatchesSimpleExpression(names[i], t.Name, ignoreCase: false)) return false;
                t = t.Parent;
            }
            return true;
        }
    }

    private static object? Alive(object? value) => value is EngineObject { Alive: false } ? null : value;

    /// <summary>
    /// A start, followed by any number of steps. A name in quotation marks may contain any characters. Other names at the start may contain
    /// slashes, so <c>Table/Plate</c> is one name, and not a name with a step.
    /// </summary>
    [GeneratedRegex("""
        ^(?<start>
            \$\w+                               # a variable of the script: $food
            | (\$\$)? ("[^"]*" | [^"$.\[])+     # a global variable, an object or a word: $$coins Table/Plate
        )
        (?<step>
            [$./] ("[^"]*" | [^"$./\[\]])+      # a variable, a member or a child: $size .Picture /Lid
            | \[ ([^\[\]] | \[[^\]]*\])+ \]    # an item: [0] or [$places[0]]
        )*$
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Notation();
}
