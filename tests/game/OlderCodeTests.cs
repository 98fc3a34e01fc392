using System.Reflection;
using System.Text.RegularExpressions;
using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>Keeps the code that this game runs free of code that it never runs. What lies in "older" is for files from outside.</summary>
public partial class OlderCodeTests
{
    private readonly HashSet<Type> reached = [];

    [Fact]
    public void A_class_that_no_authored_file_and_no_live_code_names_lies_with_the_older_code()
    {
        var files = Directory.EnumerateFiles(SourceTree.Folder("assets"), "*.yaml", SearchOption.AllDirectories);
        var texts = files.Select(file => Comment().Replace(File.ReadAllText(file), ""));
        var named = texts.SelectMany(text => Word().Matches(text)).Select(word => word.Value).ToHashSet();
        var live = GameTypes.All.Where(type => !GameTypes.FileOf(type).StartsWith("older/")).ToList();
        foreach (var type in live)
            if (BeginsTheGame(type) || NamesOf(type).Any(named.Contains)) Reach(type);

        var misplaced = live.Where(type => !reached.Contains(type) && !HasConstants(type))
            .Select(type => $"{GameTypes.FileOf(type)}: {type.Name}");
        Assert.True(!misplaced.Any(), $"Use it, delete it, or move it to src/older:\n{string.Join('\n', misplaced)}");
    }

    private void Reach(Type type)
    {
        if (!reached.Add(type)) return;
        foreach (var used in GameTypes.UsedBy(type)) Reach(used);
    }

    /// <summary>The program starts in the files that lie beside the folders. The testers' console finds its commands by itself.</summary>
    private static bool BeginsTheGame(Type type) => !GameTypes.FileOf(type).Contains('/') || type.IsSubclassOf(typeof(ConsoleCommand));

    private static string[] NamesOf(Type type) => [type.Name, .. type.GetCustomAttribute<AlsoNamedAttribute>()?.Names ?? []];

    /// <summary>The compiler copies a constant to where it is used, so nothing tells whether such a class is reached.</summary>
    private static bool HasConstants(Type type) => !type.IsEnum && type.GetFields().Any(field => field.IsLiteral);

    [GeneratedRegex(@"(?<=^|\s)#.*", RegexOptions.Multiline)]
    private static partial Regex Comment();

    [GeneratedRegex(@"[^\W\d]\w*")]
    private static partial Regex Word();
}
