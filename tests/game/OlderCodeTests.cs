using System.Text.RegularExpressions;

namespace JollyDish.Tests;

/// <summary>Keeps the code that this game runs free of code that it never runs. What lies in "older" is for files from outside.</summary>
public partial class OlderCodeTests
{
    [Fact]
    public void A_class_that_no_authored_file_and_no_live_code_names_lies_with_the_older_code()
    {
        var classes = Directory.EnumerateFiles(SourceTree.Folder("src"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !SourceTree.IsBuilt(file)).SelectMany(ClassesIn).ToList();
        var named = Directory.EnumerateFiles(SourceTree.Folder("assets"), "*.yaml", SearchOption.AllDirectories)
            .SelectMany(file => WordsIn(YamlComment().Replace(File.ReadAllText(file), ""))).ToHashSet();

        // Each class that is reached names further ones, until there are no more.
        while (classes.RemoveAll(IsReached) > 0) { }

        bool IsReached(Class one)
        {
            if (!one.Begins && !one.Names.Overlaps(named)) return false;
            named.UnionWith(one.Words);
            return true;
        }

        var misplaced = classes.Where(one => !one.File.StartsWith("older/")).Select(one => $"{one.File}: {one.Names.First()}");
        Assert.True(!misplaced.Any(), $"Use it, delete it, or move it to src/older:\n{string.Join('\n', misplaced)}");
    }

    private static IEnumerable<Class> ClassesIn(string path)
    {
        var file = Path.GetRelativePath(SourceTree.Folder("src"), path).Replace('\\', '/');
        var code = Comment().Replace(File.ReadAllText(path), "");
        // The program starts in the files that lie beside the folders.
        var begins = !file.Contains('/');
        if (begins) return [new(file, [file], WordsIn(code), begins)];
        return Declaration().Split(code).Skip(1).Chunk(2).Select(parts => ClassFrom(file, parts[0], parts[1]));
    }

    private static Class ClassFrom(string file, string declaration, string body)
    {
        var name = declaration.Split(' ')[^1];
        var furtherNames = FurtherName().Matches(declaration).Select(match => match.Groups[1].Value);
        // Code names the methods of such a class, and not the class.
        var extensions = ExtensionMethod().Matches(body).Select(match => match.Groups[1].Value);
        // The testers' console finds its commands by their base class.
        var isCommand = body.Split('{')[0].Contains("Command");
        return new(file, [name, .. furtherNames, .. extensions], WordsIn(declaration + body), isCommand);
    }

    private static HashSet<string> WordsIn(string text) => [.. Word().Matches(text).Select(match => match.Value)];

    [GeneratedRegex(@"//.*")]
    private static partial Regex Comment();

    [GeneratedRegex(@"(?<=^|\s)#(?![0-9a-f]{6}).*", RegexOptions.Multiline)]
    private static partial Regex YamlComment();

    [GeneratedRegex(@"[^\W\d]\w*")]
    private static partial Regex Word();

    /// <summary>A declaration at the left margin, with its attributes.</summary>
    [GeneratedRegex(@"^((?:\[.*\]\s+)*(?:[a-z]+ )*(?:class|struct|interface|enum|record|delegate \S+) \w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    [GeneratedRegex(@"(?<=AlsoNamed\([^)]*)""(\w+)""")]
    private static partial Regex FurtherName();

    [GeneratedRegex(@"(\w+)(?:<[^>(]*>)?\(\s*this ")]
    private static partial Regex ExtensionMethod();

    /// <param name="Names">What other code or a file must write to reach the class.</param>
    /// <param name="Words">Everything that the class itself names.</param>
    /// <param name="Begins">Whether the program reaches it without naming it.</param>
    private sealed record Class(string File, HashSet<string> Names, HashSet<string> Words, bool Begins);
}
