using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Kelvo.Style;

/// <summary>Rewrites files where a rule can be met without judgement.</summary>
internal static class Mending
{
    private const int MostPasses = 12;

    public static void Run(string[] files)
    {
        // The files of a partial class share the name before the first dot, and they share its private fields.
        var classes = files.GroupBy(path => (Path.GetDirectoryName(path), Path.GetFileName(path).Split('.')[0]));
        var clean = new CleanFiles();
        Parallel.ForEach(classes.Where(paths => !paths.All(path => clean.Has(File.ReadAllText(path)))), paths =>
        {
            var roots = paths.Select(path => Rules.Parse(File.ReadAllText(path))).ToList();
            // A file with a syntax error or a merge conflict would be laid out wrongly.
            if (roots.Exists(root => root.GetDiagnostics().Any(found => found.Severity == DiagnosticSeverity.Error))) return;
            var names = NewFieldNames(roots);
            foreach (var (path, root) in paths.Zip(roots))
            {
                var text = LayOut(Rename(root, names));
                if (text != root.ToFullString()) File.WriteAllText(path, text);
            }
        });
    }

    private static string LayOut(SyntaxNode root)
    {
        root = Splitting.Split(root);
        for (var pass = 0; pass < MostPasses; pass++)
        {
            root = Rules.Parse(Rules.Format(root));
            var changes = Rules.LongLines(root).SelectMany(line => new LongLine(root, line).Wrap()).ToList();
            if (changes.Count == 0) break;
            root = Rules.Parse(root.SyntaxTree.GetText().WithChanges(changes).ToString());
        }
        return Rules.Format(root);
    }

    /// <summary>Only names that these files do not use yet, so that no name comes to mean something else.</summary>
    private static Dictionary<string, string> NewFieldNames(List<SyntaxNode> roots)
    {
        var taken = roots.SelectMany(root => root.DescendantTokens()).Select(token => token.ValueText).ToHashSet();
        return roots.SelectMany(Rules.MisnamedFields).Select(token => token.ValueText).Distinct()
            .Select(old => (old, name: CamelCase(old)))
            .Where(pair => SyntaxFacts.IsValidIdentifier(pair.name) && SyntaxFacts.GetKeywordKind(pair.name) == SyntaxKind.None)
            .Where(pair => taken.Add(pair.name)).ToDictionary();
    }

    private static SyntaxNode Rename(SyntaxNode root, Dictionary<string, string> names) => root.ReplaceTokens(
        root.DescendantTokens(descendIntoTrivia: true)
            .Where(token => token.IsKind(SyntaxKind.IdentifierToken) && names.ContainsKey(token.Text)),
        (token, _) => SyntaxFactory.Identifier(token.LeadingTrivia, names[token.Text], token.TrailingTrivia));

    private static string CamelCase(string name) => string.Concat(
        name[(name.StartsWith("m_") ? 2 : 0)..].Split('_', StringSplitOptions.RemoveEmptyEntries)
            .Select(word => word.Any(char.IsLower) ? word : word.ToLowerInvariant())
            .Select((word, index) => (index == 0 ? char.ToLowerInvariant(word[0]) : char.ToUpperInvariant(word[0])) + word[1..]));
}
