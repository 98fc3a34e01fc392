/*
 * Finds tuple assignments that do not need to be simultaneous and rewrites them, so that (a, b) =
 * (1, 2) becomes a = 1; b = 2;. Crowded picks the assignments and also serves Rules.Check. Split
 * takes them apart into Parts, has InSafeOrder arrange these and lets Change fit the statements
 * into the surrounding syntax. The result is not laid out; Mending formats it afterwards.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Text;

namespace Kelvo.Style;

/// <summary>Writes an assignment of several values at once as one statement for each value.</summary>
internal static class Splitting
{
    /// <summary>
    /// The syntax is kept to find out which part reads which target; Text is the finished
    /// statement.
    /// </summary>
    private sealed record Part(ExpressionSyntax Target, ExpressionSyntax Value, string Text);

    /// <summary>Assignments that are no swap or rotation; only those need all values at once.</summary>
    public static IEnumerable<AssignmentExpressionSyntax> Crowded(SyntaxNode root) =>
        root.DescendantNodes().OfType<AssignmentExpressionSyntax>().Where(IsCrowded);

    public static SyntaxNode Split(SyntaxNode root)
    {
        // Change gives null where a rewrite is not possible, and OfType drops those. Such
        // assignments stay as they are and are still reported by Rules.Check.
        var changes = Crowded(root).Select(Change).OfType<TextChange>().ToList();
        if (changes.Count == 0) return root;
        return Rules.Parse(root.SyntaxTree.GetText().WithChanges(changes).ToString());
    }

    private static bool IsCrowded(AssignmentExpressionSyntax assignment)
    {
        if (assignment is not { RawKind: (int)SyntaxKind.SimpleAssignmentExpression, Right: TupleExpressionSyntax values }) return false;
        // Newly declared variables have no old values that could be swapped.
        if (assignment.Left is DeclarationExpressionSyntax) return true;
        if (assignment.Left is not TupleExpressionSyntax targets) return false;
        var names = targets.Arguments.Select(target => target.Expression.ToString()).ToHashSet();
        // A swap or rotation uses nothing but its own targets as values, perhaps negated: (x, y) =
        // (-y, x) passes, while (a, b) = (b, a + b) is crowded because a + b is no target.
        return !values.Arguments.All(value => names.Contains(value.Expression.ToString().TrimStart('-')));
    }

    private static TextChange? Change(AssignmentExpressionSyntax assignment)
    {
        var parts = InSafeOrder(Parts(assignment));
        if (parts == null) return null;
        var lines = string.Join('\n', parts.Select(part => part.Text));
        var block = $"\n{{\n{lines}\n}}";
        // Inside a block or switch section the statements can simply follow each other; as the
        // body of an if or a loop they need braces. An expression body is replaced up to the end
        // of its member, which takes the semicolon along. Top-level statements are left alone.
        return assignment.Parent switch
        {
            ExpressionStatementSyntax { Parent: BlockSyntax or SwitchSectionSyntax } statement => new(statement.Span, lines),
            ExpressionStatementSyntax { Parent: not GlobalStatementSyntax } statement => new(statement.Span, block),
            ArrowExpressionClauseSyntax arrow => new(TextSpan.FromBounds(EndBefore(arrow), arrow.Parent!.Span.End), block),
            LambdaExpressionSyntax => new(assignment.Span, block.Replace("\n", "\n" + IndentOf(assignment))),
            _ => null,
        };
    }

    /// <summary>The formatter leaves the block of a lambda in the column where it finds it.</summary>
    private static string IndentOf(SyntaxNode node)
    {
        var line = node.SyntaxTree.GetText().Lines.GetLineFromPosition(node.SpanStart).ToString();
        return line[..^line.TrimStart().Length];
    }

    /// <summary>
    /// Starting at the end of the previous token also removes the white space or line break before
    /// the arrow.
    /// </summary>
    private static int EndBefore(SyntaxNode node) => node.GetFirstToken().GetPreviousToken().Span.End;

    private static List<Part> Parts(AssignmentExpressionSyntax assignment)
    {
        var values = ((TupleExpressionSyntax)assignment.Right).Arguments.Select(value => value.Expression);
        if (assignment.Left is TupleExpressionSyntax targets)
            return [.. targets.Arguments.Zip(values, (target, value) => ToPart(target.Expression, value, ""))];

        var declared = (DeclarationExpressionSyntax)assignment.Left;
        var names = ((ParenthesizedVariableDesignationSyntax)declared.Designation).Variables;
        // The declared type is repeated for each name, so var (a, b) = (1, 2) gives var a = 1; and
        // var b = 2;.
        return [.. names.Zip(values, (name, value) => ToPart(SyntaxFactory.ParseExpression(name.ToString()), value, $"{declared.Type} "))];
    }

    private static Part ToPart(ExpressionSyntax target, ExpressionSyntax value, string type) =>
        new(target, value, $"{type}{target} = {value};");

    /// <summary>A value is read before its source is overwritten. Null when no order can do that.</summary>
    private static List<Part>? InSafeOrder(List<Part> parts)
    {
        List<Part> ordered = [];
        while (parts.Count > 0)
        {
            // Takes the first part whose target no other remaining part reads. For (a, b) = (1, a)
            // that is b = a, and then a = 1. For (a, b) = (b, a + b) each part reads the other's
            // target, so there is no order. The list passed in is used up.
            var next = parts.Find(part => !parts.Exists(other => other != part && Reads(other, part.Target)));
            if (next == null) return null;
            ordered.Add(next);
            parts.Remove(next);
        }
        return ordered;
    }

    private static bool Reads(Part part, ExpressionSyntax target)
    {
        // The object and the index of a target are read as well: in (i, list[i]) = (1, 2) the
        // element must be written before i changes. The target as a whole is not a read.
        // Expressions are compared by their text.
        var owner = part.Target is MemberAccessExpressionSyntax or ElementAccessExpressionSyntax ? part.Target.ChildNodes() : [];
        return owner.Append(part.Value).SelectMany(node => node.DescendantNodesAndSelf()).Any(node => node.ToString() == target.ToString());
    }
}
