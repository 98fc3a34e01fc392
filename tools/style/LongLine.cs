/*
 * Turns one line that is longer than Rules.Width into text changes that shorten it. Wrap first
 * deals with comments; for code, Choices proposes breaks for each syntax node on the line,
 * IsUsable drops the impossible ones, Cost ranks the rest and Change turns the winner into edits.
 * If no break is usable, SplitText cuts a quoted text in two. The caller applies the changes,
 * parses and formats again, and makes a new LongLine for whatever is still too long, so the object
 * describes one state of the text only.
 */
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Text;

namespace Kelvo.Style;

/// <summary>Wraps one line once, at the outermost place of its syntax; what is still too long is wrapped in the next pass.</summary>
internal sealed class LongLine(SyntaxNode root, TextLine line)
{
    private const int Step = 4;

    private readonly string text = line.ToString();
    /// <summary>
    /// Also the index of the first visible character in text, which is why columns are compared
    /// with it.
    /// </summary>
    private readonly int indent = line.ToString().TakeWhile(char.IsWhiteSpace).Count();

    /// <summary>A token that begins a new line, and that line's indentation.</summary>
    private readonly record struct Break(SyntaxToken Before, int Indent);

    /// <summary>One way to wrap; the lowest cost wins.</summary>
    private sealed record Choice(double Cost, params Break[] Breaks);

    /// <summary>
    /// Expects a line that is longer than Rules.Width. The result is empty when nothing on the line
    /// can be wrapped.
    /// </summary>
    public IEnumerable<TextChange> Wrap()
    {
        if (text.AsSpan(indent).StartsWith("//")) return [WrapParagraph()];
        // Nodes that merely touch the line are included, so their tokens may lie on other lines;
        // IsUsable sorts those out. An interpolated string is listed but not entered, so no break
        // lands inside its holes, yet SplitText still gets to see it.
        var nodes = root.DescendantNodes(line.Span, node => node is not InterpolatedStringExpressionSyntax).ToList();
        var last = root.FindToken(line.End - 1);
        // A comment behind the code moves to lines of its own above it, and the code is judged
        // again in the next pass. Without such a comment FirstOrDefault gives an empty trivia,
        // hence the test of the length.
        if (last.TrailingTrivia.FirstOrDefault(trivia => trivia.IsKind(SyntaxKind.SingleLineCommentTrivia)) is { Span.Length: > 0 } comment)
            return [new(line.Span, $"{WrapComment(comment.ToString())}\n{text[..(comment.SpanStart - line.Start)].TrimEnd()}")];

        var choices =
            from node in nodes
            from choice in Choices(node)
            where IsUsable(choice)
            select choice with { Cost = Cost(node, choice) };
        // Null when there is no usable choice, which leads to SplitText.
        var best = choices.MinBy(choice => choice.Cost);
        return best?.Breaks.Select(Change) ?? nodes.SelectMany(SplitText).Take(1);
    }

    /// <summary>
    /// The numbers are base costs to which Cost adds the nesting depth. With -9 a body or clause
    /// moves to its own line before anything inside it is broken, while 9 makes type arguments and
    /// index brackets a late resort. Right-hand sides and lambda bodies move only if they then fit,
    /// since otherwise a break further inside is needed anyway.
    /// </summary>
    private IEnumerable<Choice> Choices(SyntaxNode node) => node switch
    {
        ArrowExpressionClauseSyntax arrow => [Before(arrow.Expression, node.Parent!, node.Parent is AccessorDeclarationSyntax ? 1 : -9)],
        SwitchSectionSyntax { Statements: [var first, ..] } => [Before(first, node, -9)],
        IfStatementSyntax { Statement: not BlockSyntax } branch => [Before(branch.Statement, node, -9)],
        ElseClauseSyntax { Statement: not (BlockSyntax or IfStatementSyntax) } branch => [Before(branch.Statement, node, 0)],
        CommonForEachStatementSyntax { Statement: not BlockSyntax } loop => [Before(loop.Statement, node, -9)],
        ForStatementSyntax { Statement: not BlockSyntax } loop => [Before(loop.Statement, node, -9)],
        WhileStatementSyntax { Statement: not BlockSyntax } loop => [Before(loop.Statement, node, -9)],
        SwitchExpressionArmSyntax arm => [Before(arm.Expression, node, -2)],
        LambdaExpressionSyntax { ExpressionBody: { } body } => [IfRestFits(Before(body, node, -2))],
        EqualsValueClauseSyntax { Parent: not ParameterSyntax } value => [IfRestFits(Before(value.Value, node.Parent!, 2))],
        AssignmentExpressionSyntax assignment => [IfRestFits(Before(assignment.Right, node, 2))],
        BaseListSyntax { Parent: EnumDeclarationSyntax } => [],
        BaseListSyntax or ConstructorInitializerSyntax or TypeParameterConstraintClauseSyntax => [Before(node, node.Parent!, -9)],
        ConditionalExpressionSyntax choice => Conditional(choice),
        BinaryExpressionSyntax binary when !binary.IsKind(SyntaxKind.AsExpression) => [Before(binary.OperatorToken, node, 0)],
        BinaryPatternSyntax pattern => [Before(pattern.OperatorToken, node, 1)],
        MemberAccessExpressionSyntax { Expression: InvocationExpressionSyntax, Parent: InvocationExpressionSyntax } call =>
            [Before(call.OperatorToken, node, -0.5)],
        SwitchExpressionSyntax choice => Opened(choice.OpenBraceToken, choice.CloseBraceToken, choice.Arms),
        BlockSyntax block => Opened(block.OpenBraceToken, block.CloseBraceToken, block.Statements),
        AccessorListSyntax list => Opened(list.OpenBraceToken, list.CloseBraceToken, list.Accessors),
        EnumDeclarationSyntax list => Listed(list.OpenBraceToken, list.CloseBraceToken, list.Members),
        InitializerExpressionSyntax list => Listed(list.OpenBraceToken, list.CloseBraceToken, list.Expressions),
        AnonymousObjectCreationExpressionSyntax list => Listed(list.OpenBraceToken, list.CloseBraceToken, list.Initializers),
        CollectionExpressionSyntax { Parent: EqualsValueClauseSyntax or ArrowExpressionClauseSyntax or ReturnStatementSyntax } list =>
            Listed(list.OpenBracketToken, list.CloseBracketToken, list.Elements),
        ArgumentListSyntax { Arguments: [var first, ..] } => [.. AfterCommas(node), IfRestFits(Before(first, node, 1))],
        AttributeArgumentListSyntax { Arguments: [var first, ..] } => [.. AfterCommas(node), IfRestFits(Before(first, node, 1))],
        _ => AfterCommas(node),
    };

    private IEnumerable<Choice> Conditional(ConditionalExpressionSyntax node)
    {
        // A chain reads like "if, else if": each line begins with a colon and holds one case.
        var yes = new Break(node.QuestionToken, IndentFor(node));
        // Breaks are listed in text order, because Cost and IsUsable look at the first and
        // RestFits at the last.
        var no = new Break(node.ColonToken, IndentFor(node));
        var chain = node.WhenFalse is ConditionalExpressionSyntax || node.Parent is ConditionalExpressionSyntax;
        // When the colon is on another line, IsUsable rejects the first choice and the break
        // before the question mark remains. In a chain that break costs 4 more, so the colon is
        // preferred.
        if (chain || !line.Span.Contains(node.ColonToken.Span)) return [new(0, no with { Indent = ChainIndent(node) }), new(4, yes)];
        return [new(0, yes, no)];
    }

    /// <summary>
    /// A line that already begins with a colon is a link of the chain, so the next link stays level
    /// with it.
    /// </summary>
    private int ChainIndent(SyntaxNode node) => text[indent] == ':' ? indent : IndentFor(node);

    /// <summary>
    /// One choice for each comma of the node itself, not of nested nodes. The column part of Cost
    /// fills the line: with commas at columns 80 and 120 that are otherwise equal, -0.12 beats
    /// -0.08 and the later one wins.
    /// </summary>
    private IEnumerable<Choice> AfterCommas(SyntaxNode node) =>
        node.ChildTokens().Where(token => token.IsKind(SyntaxKind.CommaToken))
            .Select(comma => Before(comma.GetNextToken(), node, node is TypeArgumentListSyntax or BracketedArgumentListSyntax ? 9 : 0));

    /// <summary>
    /// Only the first item gets a break of its own; the others follow it on the same line and are
    /// wrapped after commas in a later pass if they are still too long. If the brackets are already
    /// on different lines, commas are the only places left.
    /// </summary>
    private IEnumerable<Choice> Listed(SyntaxToken open, SyntaxToken close, IReadOnlyList<SyntaxNode> items) =>
        line.Span.Contains(open.Span) && line.Span.Contains(close.Span) ? Opened(open, close, items.Take(1)) : AfterCommas(open.Parent!);

    /// <summary>The brackets get lines of their own, and so does each of <paramref name="items"/>.</summary>
    private IEnumerable<Choice> Opened(SyntaxToken open, SyntaxToken close, IEnumerable<SyntaxNode> items)
    {
        Break[] inner = [.. items.Select(item => new Break(item.GetFirstToken(), indent + Step)), new(close, indent)];
        // An opening bracket that already begins the line gets no break, because IsUsable would
        // reject the whole choice for it.
        return [new(1, Column(open) == indent ? inner : [new(open, indent), .. inner])];
    }

    private Choice Before(SyntaxNode next, SyntaxNode owner, double cost) => Before(next.GetFirstToken(), owner, cost);
    private Choice Before(SyntaxToken next, SyntaxNode owner, double cost) => new(cost, new Break(next, IndentFor(owner)));

    /// <summary>Otherwise a choice without breaks, which is never usable.</summary>
    private Choice IfRestFits(Choice choice) => RestFits(choice) ? choice : new(0);

    /// <summary>One step deeper than the line on which the owner begins; the items of a list in brackets stay level.</summary>
    private int IndentFor(SyntaxNode owner)
    {
        // The owner may begin on an earlier line. If it begins there at indent 8 and this line is
        // at 12, the result is max(12, 8 + 4) = 12, so continued items stay level; if it begins on
        // this line, the result is one step more than this line.
        var first = line.Text!.Lines.GetLineFromPosition(owner.SpanStart);
        var itsIndent = first.ToString().TakeWhile(char.IsWhiteSpace).Count();
        return first == line ? indent + Step : Math.Max(indent, itsIndent + Step);
    }

    /// <summary>
    /// An index into text. For a token on another line it is negative or not less than the length
    /// of text, and IsUsable relies on that.
    /// </summary>
    private int Column(SyntaxToken token) => token.SpanStart - line.Start;
    /// <summary>
    /// Measures what follows the last break once it has moved. With 150 characters, a break at
    /// column 60 and a new indent of 8, that is 8 + 150 - 60 = 98, which fits. A choice without
    /// breaks must not get here.
    /// </summary>
    private bool RestFits(Choice choice) => choice.Breaks[^1].Indent + text.Length - Column(choice.Breaks[^1].Before) <= Rules.Width;

    /// <summary>
    /// The limit is Width + 1 because the space before the break is trimmed: a token at column 141
    /// leaves 140 characters. A break at the indent itself would shorten nothing and would return
    /// in each pass.
    /// </summary>
    private bool IsUsable(Choice choice) =>
        choice.Breaks is [var first, ..] && Column(first.Before) <= Rules.Width + 1
        && choice.Breaks.All(one => Column(one.Before) > indent && Column(one.Before) < text.Length);

    /// <summary>Outer places are cheap, and so are those that leave nothing more to wrap; among equals the later one wins.</summary>
    private double Cost(SyntaxNode node, Choice choice) =>
        choice.Cost + node.Ancestors().Count(outer => !ContinuesChain(outer)) + (RestFits(choice) ? 0 : 1.5)
        - Column(choice.Breaks[0].Before) / 1000.0;

    /// <summary>
    /// In a.B().C().D() the earlier calls are nested deeper in the syntax. Leaving the links out of
    /// the depth puts the breaks before .C and .D on a par, so fit and column decide between them.
    /// </summary>
    private static bool ContinuesChain(SyntaxNode node) =>
        node is MemberAccessExpressionSyntax or InvocationExpressionSyntax { Parent: MemberAccessExpressionSyntax };

    /// <summary>
    /// Replaces just the white space before the token, so no trailing spaces remain and the breaks
    /// of one choice do not overlap.
    /// </summary>
    private TextChange Change(Break at) => new(
        TextSpan.FromBounds(line.Start + text[..Column(at.Before)].TrimEnd().Length, at.Before.SpanStart),
        "\n" + new string(' ', at.Indent));

    /// <summary>The last resort: a quoted text becomes the sum of two, cut after a space.</summary>
    private IEnumerable<TextChange> SplitText(SyntaxNode node)
    {
        // If a member of the text is used, it would belong to the second half alone after a split.
        // Texts in constant patterns stay whole too.
        if (node.Parent is MemberAccessExpressionSyntax or ConstantPatternSyntax) return [];
        // Takes ordinary quoted texts; empty, verbatim and raw ones match neither case. Of an
        // interpolated string only the literal parts are searched, so a cut cannot fall inside a
        // hole.
        var (spans, quote) = node switch
        {
            LiteralExpressionSyntax { Token.Text: ['"', not '"', .., '"'] } => ([node.Span], "\""),
            InterpolatedStringExpressionSyntax { StringStartToken.Text: "$\"" } whole =>
                (whole.Contents.OfType<InterpolatedStringTextSyntax>().Select(part => part.Span), "$\""),
            _ => (Enumerable.Empty<TextSpan>(), ""),
        };
        // Inserts at the last space that fits: "red green" becomes "red " and, on the next line, +
        // "green". The second half begins with the same kind of quote, so its holes still work.
        return spans.SelectMany(span => Enumerable.Range(span.Start, span.Length)).Where(IsSpaceThatFits)
            .TakeLast(1).Select(at => new TextChange(new(at + 1, 0), $"\"\n{new string(' ', indent + Step)}+ {quote}"));

        bool IsSpaceThatFits(int at)
        {
            var column = at - line.Start;
            // The closing quote needs one more column, so the space may stand at column 138 at
            // most. A space right before the final quote is refused, since the second half would
            // be empty. The index is valid because the line is longer than Width.
            return column >= 0 && column < Rules.Width - 1 && at < node.Span.End - 2 && text[column] == ' ';
        }
    }

    /// <summary>Words that do not fit go to the start of the next line, if the same paragraph goes on there.</summary>
    private TextChange WrapParagraph()
    {
        var comment = text[indent..];
        var mark = comment.StartsWith("///") ? "/// " : "// ";
        var lines = line.Text!.Lines;
        // The minimum keeps the index in range on the last line of the file.
        var next = lines[Math.Min(line.LineNumber + 1, lines.Count - 1)];
        var nextText = next.ToString().Trim();
        // The next line must have the same comment mark and begin with a letter or digit, so a tag
        // or bullet starts afresh. The text is trimmed and the mark ends in a space, so a
        // character after the mark exists.
        var goesOn = nextText.StartsWith(mark) && char.IsLetterOrDigit(nextText[mark.Length]);
        // A next line that is too long itself is wrapped in this pass too, and two changes must not overlap.
        if (!goesOn || next.Span.Length > Rules.Width) return new(line.Span, WrapComment(comment));
        return new(TextSpan.FromBounds(line.Start, next.End), WrapComment($"{comment} {nextText[mark.Length..]}"));
    }

    private string WrapComment(string comment)
    {
        const string Open = "<summary>", Close = "</summary>";
        var mark = comment.StartsWith("///") ? "///" : "//";
        var margin = $"{text[..indent]}{mark}";
        var body = comment[mark.Length..].Trim();
        // A summary that opens and closes on this line gets its tags on separate lines.
        var summary = body.StartsWith(Open) && body.EndsWith(Close);
        List<string> lines = [margin];
        // A tag counts as part of a word even with spaces in it, so an element with attributes is
        // not torn apart.
        foreach (var word in Regex.Matches(summary ? body[Open.Length..^Close.Length] : body, @"(<\w[^<>]*>|\S)+").Select(m => m.Value))
        {
            // A word too long for any line still goes behind an empty margin, which avoids a blank
            // comment line. At 134 characters a word of 5 letters gives 140 and stays, while one
            // of 6 moves on.
            if (lines[^1] != margin && lines[^1].Length + 1 + word.Length > Rules.Width) lines.Add(margin);
            lines[^1] += " " + word;
        }
        return string.Join('\n', summary ? [$"{margin} {Open}", .. lines, $"{margin} {Close}"] : lines);
    }
}
