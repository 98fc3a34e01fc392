using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Kelvo.Engine;

/// <summary>
/// Reads the variables in the fields of actions. A field is written as a plain value, as <c>$name</c> for a variable of the machine, as
/// <c>$$name</c> for a global variable, or as <c>none</c>.
/// </summary>
internal static partial class VariableNotation
{
    private const string ArrayOf = "array of ";

    [ModuleInitializer]
    internal static void Register()
    {
        ValueReaders.Register(t => t.IsAssignableTo(typeof(Variable)), ReadField);
        ValueReaders.Register(ReadOwner);
        ValueReaders.Register(ReadTarget);
    }

    /// <summary>Reads the declaration of a variable. The kind is written beside the value, or is seen from the value.</summary>
    public static Variable Declare(string name, YamlNode node, AuthoredReader reader)
    {
        var variable = node switch
        {
            { IsMap: true } => OfKind(node, reader),
            { IsList: true } => throw node.Error("a list says its kind: { kind: array of text, value: [a, b] }"),
            { Quoted: true } => new Var<string>(node.Text!),
            _ => OfUnquoted(node.Text!),
        };
        variable.Name = name;
        return variable;
    }

    private static Variable OfUnquoted(string text)
    {
        if (text is "true" or "false") return new Var<bool>(text == "true");
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole)) return new Var<int>(whole);
        // Only a text such as 0.5 is a fraction. A word such as NaN or 1e3 stays a text, although float.Parse would accept it.
        var isFraction = Fraction().IsMatch(text);
        return isFraction ? new Var<float>(float.Parse(text, CultureInfo.InvariantCulture)) : new Var<string>(text);
    }

    /// <summary>Reads a new value for a variable that was declared elsewhere, and keeps the declared kind.</summary>
    public static Variable Override(Variable declared, YamlNode node, AuthoredReader reader)
    {
        var variable = declared is ArrayVar
            ? ReadArray(node, declared.GetType(), reader)
            : Variable.Of(declared.Kind, reader.Read(node, declared.Kind));
        variable.Name = declared.Name;
        return variable;
    }

    private static Variable ReadArray(YamlNode node, Type type, AuthoredReader reader)
    {
        if (node.IsEmpty) return EmptyArray(type);
        return IsWordNone(node) ? None(type) : ArrayOfItems(node, type, reader);
    }

    private static Variable ArrayOfItems(YamlNode node, Type type, AuthoredReader reader)
    {
        if (type == typeof(ArrayVar<string>)) WrittenNames.NoteListForCheck(node);
        return (Variable)Activator.CreateInstance(type, [reader.Read(node, ElementOf(type).MakeArrayType())])!;
    }

    private static Variable OfKind(YamlNode node, AuthoredReader reader)
    {
        var kind = node["kind"] ?? throw node.Error("\"kind\" is missing: { kind: object }");
        foreach (var (key, _) in node.Entries)
            if (key.Text is not ("kind" or "value")) throw key.Error($"a variable has a kind and a value, no \"{key}\"");
        var value = node["value"];
        if (ArrayVariableOf(kind.Text ?? "") is { } array) return value == null ? EmptyArray(array) : ReadArray(value, array, reader);
        var type = TypeOf(kind.Text ?? "") ?? throw kind.Error($"there is no kind \"{kind}\"");
        return Variable.Of(type, value is null or { IsEmpty: true } ? null : reader.Read(value, type));
    }

    private static bool IsWordNone(YamlNode node) => node is { Text: "none", Quoted: false };

    /// <summary>Makes a variable that is bound to nothing.</summary>
    private static Variable None(Type type) => type == typeof(Variable) ? Variable.Nothing : (Variable)Activator.CreateInstance(type)!;

    private static Variable EmptyArray(Type type)
    {
        // An array variable that is made without a list is bound to nothing, and a graph could not add elements to it.
        var noElements = Array.CreateInstance(ElementOf(type), 0);
        return (Variable)Activator.CreateInstance(type, [noElements])!;
    }

    /// <summary>Returns the class for variables of this kind, or null when the kind is no array.</summary>
    private static Type? ArrayVariableOf(string kind)
    {
        if (kind == "array") return typeof(ArrayVar);
        if (!kind.StartsWith(ArrayOf, StringComparison.Ordinal)) return null;
        return TypeOf(kind[ArrayOf.Length..]) is { } element ? typeof(ArrayVar<>).MakeGenericType(element) : null;
    }

    /// <summary>Returns the type of the values of this kind, or null when the kind is unknown.</summary>
    private static Type? TypeOf(string kind) => kind switch
    {
        "int" => typeof(int),
        "float" => typeof(float),
        "bool" or "flag" => typeof(bool),
        "text" or "string" => typeof(string),
        "vector" or "vector3" => typeof(Vector3),
        "vector2" => typeof(Vector2),
        "colour" or "color" => typeof(Color),
        "quaternion" => typeof(Quaternion),
        "object" => typeof(SceneObject),
        "any" => typeof(object),
        _ => TypeRegistry.Find(kind, typeof(EngineObject)) ?? TypeRegistry.Find(kind, typeof(Enum)),
    };

    private static object? ReadField(YamlNode node, Type type, AuthoredReader reader)
    {
        if (node.IsEmpty || IsWordNone(node)) return None(type);
        if (node is { Text: ['$', ..], Quoted: false }) return FindNamed(node, type, reader);
        if (type == typeof(Variable))
        {
            if (AuthoredCheck.Running && IsVariableWithoutMark(node, reader)) throw node.Error($"the variable is written ${node}");
            return OfSameKind(reader.Read(node, typeof(object)));
        }
        if (type.IsAssignableTo(typeof(ArrayVar))) return ArrayOfItems(node, type, reader);
        var kind = type.GetGenericArguments()[0];
        return Variable.Of(kind, reader.Read(node, kind));
    }

    private static bool IsVariableWithoutMark(YamlNode node, AuthoredReader reader) =>
        node is { Text: { } word, Quoted: false } && reader.Variables?.ContainsKey(word) == true;

    private static Variable OfSameKind(object? value) => value switch
    {
        IList list => new ArrayVar(list.Cast<object?>()),
        // The reader gives null for the path of an object that it does not find.
        null => Variable.Of(typeof(SceneObject), null),
        _ => Variable.Of(value.GetType(), value),
    };

    private static Variable FindNamed(YamlNode node, Type type, AuthoredReader reader)
    {
        var global = node.Text!.StartsWith("$$", StringComparison.Ordinal);
        var name = node.Text[(global ? 2 : 1)..];
        var found = global ? Globals.Find(name) : reader.Variables?.GetValueOrDefault(name);
        var wanted = global ? "global variable" : "variable";
        if (found == null) throw node.Error($"there is no {wanted} \"{name}\"");
        if (!type.IsInstanceOfType(found)) throw node.Error($"\"{name}\" is {Describe(found.GetType())}, and {Describe(type)} is wanted");
        return found;
    }

    private static string Describe(Type variable)
    {
        if (variable == typeof(ArrayVar)) return "an array";
        if (variable.IsAssignableTo(typeof(ArrayVar))) return $"an array of {ElementOf(variable).Name}";
        return $"of the kind {variable.GetGenericArguments()[0].Name}";
    }

    internal static Type ElementOf(Type array) => array.IsGenericType ? array.GetGenericArguments()[0] : typeof(object);

    private static OwnerVar ReadOwner(YamlNode node, AuthoredReader reader) =>
        node.IsEmpty || node is { Text: "self", Quoted: false } ? new() : new(reader.Read<Var<SceneObject?>>(node)!);

    /// <summary>A target is written as <c>self</c>, an object, <c>{ on: object, machine: name }</c> or <c>all</c>.</summary>
    private static EventTarget ReadTarget(YamlNode node, AuthoredReader reader)
    {
        if (node is { Text: "all", Quoted: false }) return EventTarget.All;
        if (!node.IsMap) return new() { Object = ReadOwner(node, reader) };
        foreach (var (key, _) in node.Entries)
            if (key.Text is not ("on" or "machine")) throw key.Error($"a target has \"on\" and \"machine\", no \"{key}\"");
        return new() { Object = node["on"] is { } on ? ReadOwner(on, reader) : new(), Machine = node["machine"]?.Text };
    }

    [GeneratedRegex(@"^[+-]?\d+\.\d+$")]
    private static partial Regex Fraction();
}
