using System.Globalization;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Kelvo.Engine;

/// <summary>A fault in an authored file. The message begins with file and line.</summary>
public sealed class AuthoringException(string message) : Exception(message)
{
    /// <summary>Thrown when a file fails because another file is faulty. The fault of the other file has been reported already.</summary>
    internal static readonly AuthoringException AlreadyReported = new("another file is faulty");
}

/// <summary>
/// One value of an authored file, with its line. The value is a scalar with <see cref="Text"/>, a list with <see cref="Items"/>, or a map
/// with <see cref="Entries"/>.
/// </summary>
public sealed class YamlNode
{
    private const int DeepestNesting = 100, MostNodes = 500_000;

    private YamlNode(AssetFile file, Mark mark)
    {
        Source = file;
        Line = (int)mark.Line;
    }

    /// <summary>The file that contains the value.</summary>
    public AssetFile Source { get; }
    public int Line { get; }

    /// <summary>The text of a scalar. It is null for lists and maps.</summary>
    public string? Text { get; private init; }
    public bool Quoted { get; private init; }
    public IReadOnlyList<YamlNode> Items { get; private init; } = [];
    public IReadOnlyList<(YamlNode Key, YamlNode Value)> Entries { get; private init; } = [];
    public bool IsList { get; private init; }
    public bool IsMap { get; private init; }

    /// <summary>True when the file leaves the value out, as in <c>name:</c>.</summary>
    public bool IsEmpty => Text is "" && !Quoted;

    /// <summary>The value of a key, or null when the key is missing or the value is no map.</summary>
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
        RefuseBareColours(text, file);
        var parser = new Parser(new StringReader(text));
        try
        {
            parser.Consume<StreamStart>();
            if (parser.Accept<StreamEnd>(out var end)) return new(file, end.Start) { Text = "" };
            parser.Consume<DocumentStart>();
            var nodesLeft = MostNodes;
            var root = Read(parser, file, 0, ref nodesLeft);
            parser.Consume<DocumentEnd>();
            return parser.Accept<StreamEnd>(out _) ? root : throw root.Error("only one document a file");
        }
        catch (YamlException e)
        {
            // The parser stumbles over a tab only later, and then names the line where the whole map begins.
            throw LineIndentedByTab(text) is { } line
                ? new AuthoringException($"{file}:{line}: a line is indented by blanks, not by a tab")
                : new AuthoringException($"{file}:{e.Start.Line}: {e.Message}");
        }
        // The parser throws this when a line such as "name: Bo" follows while a bracket is still open.
        catch (InvalidOperationException)
        {
            throw new AuthoringException($"{file}:{parser.Current?.End.Line ?? 1}: a bracket is still open at the end of this line");
        }
    }

    /// <summary>The number of the first line with a tab before its text, or null.</summary>
    private static int? LineIndentedByTab(string text)
    {
        var number = 0;
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            number++;
            var indentation = line[..^line.TrimStart().Length];
            if (indentation.Contains('\t')) return number;
        }
        return null;
    }

    /// <summary>A colour without quotation marks would begin a comment and leave the value empty, so it is reported as an error.</summary>
    private static void RefuseBareColours(string text, AssetFile file)
    {
        var number = 0;
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            number++;
            var comment = CommentIn(line);
            if (comment < 0) continue;
            var before = line[..comment].Trim(' ');
            // A value is wanted after the dash of a list item, and after each of these signs.
            var isValueWanted = before is "-" || (before.Length > 0 && ":,[".Contains(before[^1]));
            if (!isValueWanted) continue;
            var colour = FirstWord(line[comment..]);
            if (!Color.TryParse(colour, out _)) continue;
            throw new AuthoringException($"{file}:{number}: # begins a comment; put the colour {colour} in quotation marks");
        }
    }

    /// <summary>The index of the first # outside quotation marks, or −1.</summary>
    private static int CommentIn(ReadOnlySpan<char> line)
    {
        var quoted = false;
        for (var i = 0; i < line.Length; i++)
        {
            if (line[i] == '"') quoted = !quoted;
            if (line[i] == '#' && !quoted) return i;
        }
        return -1;
    }

    private static string FirstWord(ReadOnlySpan<char> text)
    {
        var end = text.IndexOfAny(" ,]}");
        return (end < 0 ? text : text[..end]).ToString();
    }

    private static YamlNode Read(IParser parser, AssetFile file, int depth, ref int nodesLeft)
    {
        nodesLeft--;
        if (nodesLeft < 0) throw new AuthoringException($"{file}:{parser.Current?.Start.Line}: the file is too long");
        if (parser.TryConsume<Scalar>(out var scalar))
            return new(file, scalar.Start) { Text = scalar.Value, Quoted = scalar.Style != ScalarStyle.Plain };
        if (depth > DeepestNesting) throw new AuthoringException($"{file}:{parser.Current?.Start.Line}: nested too deeply");
        if (parser.TryConsume<SequenceStart>(out var list))
        {
            List<YamlNode> items = [];
            while (!parser.TryConsume<SequenceEnd>(out _)) items.Add(Read(parser, file, depth + 1, ref nodesLeft));
            return new(file, list.Start) { IsList = true, Items = items };
        }
        // What is no text, no list and no map is an alias.
        if (!parser.TryConsume<MappingStart>(out var map))
            throw new AuthoringException($"{file}:{parser.Current?.Start.Line}: anchors and aliases are not used here");
        List<(YamlNode, YamlNode)> entries = [];
        HashSet<string> keys = [];
        while (!parser.TryConsume<MappingEnd>(out _))
        {
            var key = Read(parser, file, depth + 1, ref nodesLeft);
            if (key.Text == null) throw key.Error("a key is a plain text");
            if (!keys.Add(key.Text)) throw key.Error($"\"{key.Text}\" stands here twice");
            var value = Read(parser, file, depth + 1, ref nodesLeft);
            // Between braces, "at: 0, -60" is read as "at: 0" and "-60" without a value.
            if (value.IsEmpty && IsNumber(key) && entries is [.., var (_, before)] && IsNumber(before))
                throw key.Error($"the brackets are missing: [{before}, {key}]");
            entries.Add((key, value));
        }
        return new(file, map.Start) { IsMap = true, Entries = entries };
    }

    private static bool IsNumber(YamlNode node) =>
        float.TryParse(node.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out _);
}
