using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// Lines of text with small fields inside. A field consists of a start mark, a tag that ends in "=", data, and an end mark.
/// In files a field is written as the word <c>@Name</c>, which stands for the listed object of that name:
/// <c>{ objects: [/Food/Carrot], text: "anim JUMP @Carrot" }</c>.
/// </summary>
public sealed class TextWithFields : IAuthored
{
    // Stored scripts use these two characters. In ASCII their meanings are the other way round.
    public const char META_START = '\u0003', META_END = '\u0002';
    public const string TAG_FOLD = "#fold=", TAG_OBJECT = "&object=", TAG_CURVE = "&curve=", TAG_COLOR = "&color=", TAG_TOGGLE = "&toggle=",
        TAG_PERCENTAGE = "&percentage=";

    public string[] lines = [];

    // The data of a field is an index into one of these lists.
    public EngineObject?[] objects = [];
    public Curve[] curves = [];
    public Color[] colors = [];
    public bool[] toggles = [];
    public float[] percentages = [];

    public static bool IsMeta(string text) => text is [META_START, .., META_END];
    public static string MakeMeta(string text) => META_START + text + META_END;
    public static bool IsTag(string text, string tag) => IsMeta(text) && text.AsSpan(1).StartsWith(tag, StringComparison.Ordinal);

    /// <summary>
    /// Returns the tag of a field, and shortens the text to the field's data. A text without "=" is no field and gives null.
    /// </summary>
    public static string? TagAndData(ref string s)
    {
        // The first character of a field is the start mark.
        var end = s.Length > 1 ? s.IndexOf('=', 1) : -1;
        if (end < 0) return null;
        var tag = s[1..(end + 1)];
        var dataAndEndMark = s[(end + 1)..];
        // The text of a broken field can already end with the "=".
        s = dataAndEndMark == "" ? "" : dataAndEndMark[..^1];
        return tag;
    }

    public static string? GetMetaData(string s) => TagAndData(ref s) == null ? null : s;

    /// <summary>Splits a line into fields and characters. Accents stay with the character before them.</summary>
    public static IEnumerable<string> ParseElements(string? line)
    {
        if (string.IsNullOrEmpty(line)) yield break;
        // The places where characters start, and the end of the line.
        int[] starts = [.. TextElements(line), line.Length];
        var k = 0;
        while (k < starts.Length - 1)
        {
            var next = line[starts[k]] == META_START ? EndOfField(line, starts, k) : k + 1;
            yield return line[starts[k]..starts[next]];
            k = next;
        }
    }

    void IAuthored.ReadFrom(YamlNode node, AuthoredReader reader)
    {
        // A text without objects stands alone. With objects, the text is an entry of a map.
        var text = node;
        List<string> names = [];
        if (node.IsMap)
        {
            reader.FillFields(this, node, except: "text");
            var paths = node["objects"]?.Items ?? [];
            names.AddRange(paths.Select(path => path.Text?.Split('/')[^1] ?? ""));
            text = node["text"];
        }
        if (text?.Text is not { } script) return;
        var written = script.Split('\n').Select(line => line.TrimEnd('\r'));
        lines = [.. written.Select(line => WithFields(line, names, text))];
    }

    private static string WithFields(string line, List<string> names, YamlNode place) =>
        string.Join(' ', line.Split(' ').Select(word => WithField(word, line, names, place)));

    private static string WithField(string word, string line, List<string> names, YamlNode place)
    {
        var content = word.TrimStart('\t');
        if (content is not ['@', _, ..]) return word;
        var index = names.IndexOf(content[1..]);
        if (index < 0) throw place.Error($"\"{line.Trim()}\": no object \"{content[1..]}\" is listed");
        if (names.LastIndexOf(content[1..]) != index) throw place.Error($"several listed objects are called \"{content[1..]}\"");
        var indentation = word[..^content.Length];
        return indentation + MakeMeta(TAG_OBJECT + index);
    }

    /// <summary>
    /// Old scripts expect that if there are several end marks before the next start mark, the field ends at the last of them. Without an
    /// end mark, the field is only its start mark.
    /// </summary>
    private static int EndOfField(string line, int[] starts, int k)
    {
        var end = k + 1;
        for (var j = k + 1; j < starts.Length - 1 && line[starts[j]] != META_START; j++)
            if (line[starts[j]] == META_END) end = j + 1;
        return end;
    }

    private static IEnumerable<int> TextElements(string line)
    {
        var i = 0;
        while (i < line.Length)
        {
            yield return i;
            i += Width(line, i);
            while (i < line.Length && IsMark(line, i)) i += Width(line, i);
        }
    }

    private static int Width(string line, int i) => char.IsSurrogatePair(line, i) ? 2 : 1;

    private static bool IsMark(string line, int i) =>
        CharUnicodeInfo.GetUnicodeCategory(line, i) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark
            or UnicodeCategory.EnclosingMark;
}
