using System.Text.RegularExpressions;

namespace Kelvo.Engine;

/// <summary>Thrown when a script cannot go on. The message says why.</summary>
internal sealed class PlayFailure(string message) : Exception(message);

/// <summary>One command of a script.</summary>
internal sealed partial record PlayLine(string Place, string[] Words)
{
    /// <summary>The lines between "if", "repeat" or "each" and the "else" or "end" that belongs to it.</summary>
    public List<PlayLine> Body { get; } = [];

    /// <summary>The lines between "else" and "end".</summary>
    public List<PlayLine> Otherwise { get; } = [];

    public static List<PlayLine> Parse(string text, string file)
    {
        var written = text.Split('\n').Select((line, i) => new PlayLine($"{file}:{i + 1}", Split(line)));
        var lines = new Queue<PlayLine>(written.Where(line => line.Words.Length > 0));
        List<PlayLine> all = [];
        if (ReadBlock(lines, all) is { } stray) throw stray.Failure($"this \"{stray}\" belongs to nothing");
        return all;
    }

    public PlayFailure Failure(string why) => new($"{Place}: {why}");
    public override string ToString() => string.Join(' ', Words);

    /// <summary>Returns the "else" or "end" that closes the block, or null when the file ends first.</summary>
    private static PlayLine? ReadBlock(Queue<PlayLine> lines, List<PlayLine> into)
    {
        while (lines.TryDequeue(out var line))
        {
            if (line.Words is ["else" or "end"]) return line;
            into.Add(line);
            if (line.Words[0] is not ("if" or "repeat" or "each")) continue;
            var closing = ReadBlock(lines, line.Body);
            if (line.Words[0] == "if" && closing?.Words is ["else"]) closing = ReadBlock(lines, line.Otherwise);
            if (closing?.Words is not ["end"]) throw line.Failure("its \"end\" is missing");
        }
        return null;
    }

    private static string[] Split(string line) => [.. Word().Matches(line).Select(m => m.Value).TakeWhile(w => !w.StartsWith('#'))];

    /// <summary>Words are separated by spaces, except for spaces between quotation marks.</summary>
    [GeneratedRegex("(\"[^\"]*\"|[^\\s\"])+")]
    private static partial Regex Word();
}
