namespace Kelvo.ToolKit.Core;

public static partial class StringUtils
{
    /// <summary>Cuts the text into tokens. Tokens whose type is in <paramref name="skip"/> are left out.</summary>
    public static IEnumerable<Token> IterTokens(
        string? text, int pos = 0, IReadOnlyList<BlockToken>? block_toks = null, TokenType skip = TokenType.None)
    {
        if (string.IsNullOrEmpty(text) || pos < 0) yield break;
        while (pos < text.Length)
        {
            var token = Scan(text, pos, block_toks ?? []);
            pos = token.max;
            if ((token.type & skip) == 0) yield return token;
        }
    }

    /// <summary>The next token, or an empty one at the end.</summary>
    public static Token NextToken(IEnumerator<Token> tok_iter) => tok_iter.MoveNext() ? tok_iter.Current : default;

    private static Token Scan(string text, int pos, IReadOnlyList<BlockToken> blocks)
    {
        var c = text[pos];
        var next = pos + 1 < text.Length ? text[pos + 1] : '\0';
        if (IsLineBreak(c))
        {
            var isPair = IsLineBreak(next) && next != c;
            return Whole(TokenType.Newline, text, pos, isPair ? pos + 2 : pos + 1);
        }
        if (char.IsWhiteSpace(c))
            return Whole(TokenType.Whitespace, text, pos, EndOf(text, pos, ch => char.IsWhiteSpace(ch) && !IsLineBreak(ch)));
        if (char.IsLetter(c) || c == '_')
            return Whole(TokenType.Identifier, text, pos, EndOf(text, pos, ch => char.IsLetterOrDigit(ch) || ch == '_'));
        var isLeadingPoint = c == '.' && char.IsDigit(next);
        if (char.IsDigit(c) || isLeadingPoint)
            return Whole(TokenType.Number, text, pos, NumberEnd(text, pos + 1));
        foreach (var block in blocks)
            if (StartsAt(text, pos, block.start)) return ScanBlock(text, pos, block);
        return Whole(TokenType.Symbol, text, pos, pos + 1);
    }

    private static Token Whole(TokenType type, string text, int min, int max) =>
        new() { type = type, source = text, min = min, max = max, bodyMin = min, bodyMax = max };

    private static int EndOf(string text, int pos, Func<char, bool> belongs)
    {
        while (pos < text.Length && belongs(text[pos])) pos++;
        return pos;
    }

    private enum NumberState { Integer, Fraction, ExponentMark, Exponent, End }

    private static int NumberEnd(string text, int pos)
    {
        // A point at the start does not count, so ".5.3" is one number. Old texts may depend on that.
        for (var state = NumberState.Integer; pos < text.Length; pos++)
        {
            state = (state, text[pos]) switch
            {
                (NumberState.ExponentMark, '+' or '-') => NumberState.Exponent,
                (NumberState.ExponentMark, var c) when char.IsDigit(c) => NumberState.Exponent,
                (_, var c) when char.IsDigit(c) => state,
                (NumberState.Integer, '.') => NumberState.Fraction,
                (NumberState.Integer or NumberState.Fraction, 'e' or 'E') => NumberState.ExponentMark,
                _ => NumberState.End,
            };
            if (state == NumberState.End) break;
        }
        return pos;
    }

    private static Token ScanBlock(string text, int pos, BlockToken block)
    {
        var hasEndMark = !string.IsNullOrEmpty(block.end);
        // A string such as 'word' has the same mark on both sides, so its block can leave out the end mark.
        var closing = block.type == TokenType.String && !hasEndMark ? block.start : block.end;
        // Without an end mark, the block ends with its line at the latest.
        var endsWithLine = !hasEndMark;
        var start = pos;
        pos += block.start.Length;
        var token = new Token { type = block.type, source = text, min = start, bodyMin = pos };
        while (pos < text.Length)
        {
            // An escape is a whole sequence such as \", and not only the backslash.
            if (StartsAt(text, pos, block.escape)) pos += block.escape!.Length;
            else if (StartsAt(text, pos, block.escape2)) pos += block.escape2!.Length;
            else if (StartsAt(text, pos, closing)) return token with { bodyMax = pos, max = pos + closing!.Length };
            else if (endsWithLine && IsLineBreak(text[pos])) break;
            else pos++;
        }
        return token with { bodyMax = pos, max = pos };
    }

    private static bool IsLineBreak(char c) => c is '\r' or '\n';

    private static bool StartsAt(string text, int pos, string? part) =>
        !string.IsNullOrEmpty(part) && string.CompareOrdinal(text, pos, part, 0, part.Length) == 0;
}
