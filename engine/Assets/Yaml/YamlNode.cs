using System.Text.RegularExpressions;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Kelvo.Engine;

/// <summary>A fault in an authored file; the message begins with file and line.</summary>
public sealed class AuthoringException(string message) : Exception(message)
{
    /// <summary>Thrown for a fault that only follows from one already reported.</summary>
    internal static readonly AuthoringException Told = new("another file is faulty");
}

/// <summary>
/// One value of an authored file, which knows its place: a scalar with <see cref="Text"/>, a list with <see cref="Items"/> or a map with
/// <see cref="Entries"/>.
/// </summary>
public sealed partial class YamlNode
{
    private const int DeepestNesting = 100;

    private YamlNode(AssetFile file, Mark mark)
    {
        Source = file;
        Line = (int)mark.Line;
    }

    /// <summary>The file that it stands in; assets that it names are looked up from there.</summary>
    public AssetFile Source { get; }
    public int Line { get; }

    /// <summary>Null on lists and maps.</summary>
    public string? Text { get; private init; }
    public bool Quoted { get; private init; }
    public IReadOnlyList<YamlNode> Items { get; private init; } = [];
    public IReadOnlyList<(YamlNode Key, YamlNode Value)> Entries { get; private init; } = [];
    public bool IsList { get; private init; }
    public bool IsMap { get; private init; }

    /// <summary>Nothing after the colon.</summary>
    public bool IsEmpty => Text is "" && !Quoted;

    /// <summary>The value of a key; null on anything but maps.</summary>
    public YamlNode? this[string key]
    {
        get
        {
            foreach (var (k, value) in Entries)
                if (k.Text == key) return value;
            return null;
        }
    }

    /// <summary>File and line.</summary>
    public string Place => $"{Source}:{Line}";

    public AuthoringException Error(string message) => new($"{Place}: {message}");
    public override string ToString() => Text ?? (IsList ? $"list of {Items.Count}" : $"map of {Entries.Count}");

    public static YamlNode Parse(string text, AssetFile file)
    {
        if (BareColour().Match(text) is { Success: true } colour)
        {
            var line = text.AsSpan(0, colour.Index).Count('\n') + 1;
            throw new AuthoringException($"{file}:{line}: a colour stands in quotation marks; {colour.Value} begins a comment");
        }
        var parser = new Parser(new StringReader(text));
        try
        {
            parser.Consume<StreamStart>();
            if (parser.Accept<StreamEnd>(out var end)) return new(file, end.Start) { Text = "" };
            parser.Consume<DocumentStart>();
            var root = Read(parser, file, 0);
            parser.Consume<DocumentEnd>();
            return parser.Accept<StreamEnd>(out _) ? root : throw root.Error("only one document a file");
        }
        catch (YamlException e)
        {
            throw new AuthoringException($"{file}:{e.Start.Line}: {e.Message}");
        }
        // The parser runs off the end of a list or map that is never closed.
        catch (InvalidOperationException)
        {
            throw new AuthoringException($"{file}:{parser.Current?.End.Line ?? 1}: a bracket from here on is not closed");
        }
    }

    [GeneratedRegex("""#[0-9a-fA-F]{6}(?<=^([^#"\n]|"[^"\n]*")*[:,\[] *#.{6})""", RegexOptions.Multiline)]
    private static partial Regex BareColour();

    private static YamlNode Read(IParser parser, AssetFile file, int depth)
    {
        if (parser.TryConsume<Scalar>(out var scalar))
            return new(file, scalar.Start) { Text = scalar.Value, Quoted = scalar.Style != ScalarStyle.Plain };
        if (depth > DeepestNesting) throw new AuthoringException($"{file}:{parser.Current?.Start.Line}: nested too deeply");
        if (parser.TryConsume<SequenceStart>(out var list))
        {
            List<YamlNode> items = [];
            while (!parser.TryConsume<SequenceEnd>(out _)) items.Add(Read(parser, file, depth + 1));
            return new(file, list.Start) { IsList = true, Items = items };
        }
        if (!parser.TryConsume<MappingStart>(out var map))
            throw new AuthoringException($"{file}:{parser.Current?.Start.Line}: anchors and aliases are not used here");
        List<(YamlNode, YamlNode)> entries = [];
        HashSet<string> keys = [];
        while (!parser.TryConsume<MappingEnd>(out _))
        {
            var key = Read(parser, file, depth + 1);
            if (key.Text == null) throw key.Error("a key is a plain text");
            if (!keys.Add(key.Text)) throw key.Error($"\"{key.Text}\" stands here twice");
            entries.Add((key, Read(parser, file, depth + 1)));
        }
        return new(file, map.Start) { IsMap = true, Entries = entries };
    }
}
