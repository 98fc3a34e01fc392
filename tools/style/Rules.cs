/*
 * Decides from the syntax tree alone what counts as a style fault in a C# text. Check parses the
 * text and reports differences from the formatter's layout, long lines, misnamed private fields
 * and crowded assignments. Mending uses the same Parse, Format, LongLines and MisnamedFields, so a
 * change to one of them alters both what is reported and what is rewritten.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Formatting;
using Microsoft.CodeAnalysis.Text;

namespace Kelvo.Style;

/// <summary>
/// Line counts from zero, as Roslyn does; the program adds 1 when it prints.
/// </summary>
internal readonly record struct Fault(int Line, string Message);

/// <summary>What every C# file keeps to. The syntax alone decides, so nothing has to be compiled.</summary>
internal static class Rules
{
    public const int Width = 140;

    /// <summary>
    /// The formatter needs a workspace. Files are handled in parallel, and Lazy creates one for all
    /// of them at first use.
    /// </summary>
    private static readonly Lazy<AdhocWorkspace> Workspace = new();

    /// <summary>
    /// Syntax errors do not throw; they are kept as diagnostics in the tree, which Mending looks at
    /// before it rewrites anything.
    /// </summary>
    public static SyntaxNode Parse(string text) => CSharpSyntaxTree.ParseText(text, new(LanguageVersion.Preview)).GetRoot();

    public static IEnumerable<Fault> Check(string text)
    {
        var root = Parse(text);
        var formatted = Format(root);
        // The line breaks in the common prefix give the zero-based line of the first difference:
        // if the first two lines agree and the third differs, the count is 2. Later differences
        // are not reported separately.
        if (formatted != text) yield return new(text.AsSpan(0, text.AsSpan().CommonPrefixLength(formatted)).Count('\n'), "Not formatted.");
        foreach (var line in LongLines(root)) yield return new(line.LineNumber, $"Longer than {Width} characters.");
        // Underscores are refused in constants too: a private const MAX_SIZE is reported and
        // MaxSize is not.
        foreach (var name in MisnamedFields(root))
            yield return new(LineOf(name), $"Private field {name} must be camelCase without underscore, or [Authored].");
        foreach (var assignment in Splitting.Crowded(root))
            yield return new(LineOf(assignment.OperatorToken), "Several values are assigned at once; only a swap needs that.");
    }

    /// <summary>The compiler's standard layout, with Unix line ends.</summary>
    public static string Format(SyntaxNode root) =>
        Formatter.Format(root, Workspace.Value).ToFullString().Replace("\r\n", "\n").TrimEnd() + "\n";

    /// <summary>Lines of raw and verbatim texts are left alone, since wrapping would change the text.</summary>
    public static IEnumerable<TextLine> LongLines(SyntaxNode root) => root.SyntaxTree.GetText().Lines.Where(line =>
        line.Span.Length > Width && !root.DescendantNodes(line.Span).Any(node => IsRawText(node) && node.Span.OverlapsWith(line.Span)));

    /// <summary>
    /// Dollar signs are dropped first so that interpolated forms are recognised as well. An
    /// ordinary empty text has just two quotes and does not match the three of a raw one.
    /// </summary>
    private static bool IsRawText(SyntaxNode node) =>
        node is LiteralExpressionSyntax or InterpolatedStringExpressionSyntax
        && node.GetFirstToken().Text.TrimStart('$') is ['@', ..] or ['"', '"', '"', ..];

    /// <summary>Constants and static read-only fields may begin with a capital. Names that files use are free.</summary>
    public static IEnumerable<SyntaxToken> MisnamedFields(SyntaxNode root) =>
        from field in root.DescendantNodes(node => node is not BlockSyntax).OfType<FieldDeclarationSyntax>()
        where field.Has(SyntaxKind.PrivateKeyword) && !field.Has(SyntaxKind.ProtectedKeyword) && !IsNamedInFiles(field)
        let constant = field.Has(SyntaxKind.ConstKeyword) || field.Has(SyntaxKind.StaticKeyword) && field.Has(SyntaxKind.ReadOnlyKeyword)
        from variable in field.Declaration.Variables
        let name = variable.Identifier.ValueText
        where name.Contains('_') || !constant && char.IsUpper(name[0])
        select variable.Identifier;

    /// <summary>
    /// The attribute may stand on the field or on its type. Without compilation its name can only
    /// be compared as it is written.
    /// </summary>
    private static bool IsNamedInFiles(FieldDeclarationSyntax field) =>
        field.AttributeLists.Concat(((TypeDeclarationSyntax)field.Parent!).AttributeLists).SelectMany(list => list.Attributes)
            .Any(attribute => attribute.Name.ToString() is "Authored" or "Serializable");

    private static bool Has(this FieldDeclarationSyntax field, SyntaxKind modifier) => field.Modifiers.Any(modifier);
    private static int LineOf(SyntaxToken token) => token.GetLocation().GetLineSpan().StartLinePosition.Line;
}
